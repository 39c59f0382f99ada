#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// How closely the controls follow a real aircraft's.
enum class FlightSimulatorTypes
{
    casual1 = 0,
    casual2 = 1,
    pro = 2,
};

/// Runs the aircraft of a level. So far no level has one.
class FlightManager : public engine::Component
{
public:
    FlightSimulatorTypes flightSimulatorType = FlightSimulatorTypes::casual2;
    float airplane_speedRelativeToMax = 0; ///< 0 to 1

    engine::Event<bool> BreakButtonPressedEvent;      ///< touched, or let go
    engine::Event<float, bool> SetThrottleValEvent; ///< and whether it starts in the air

    static engine::Handle<FlightManager> Instance() { return engine::World::Current().Find<FlightManager>(); }
};
}
