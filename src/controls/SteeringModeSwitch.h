#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class ObserverCollider;
enum class FlightSimulatorTypes;

/// The two buttons that choose how closely an aircraft's controls follow a real one's. The choice is kept.
class SteeringModeSwitch : public engine::Component
{
public:
    engine::Handle<ObserverCollider> ocCas2;
    engine::Handle<ObserverCollider> ocPro;
    engine::Handle<engine::SceneObject> proModeON;
    engine::Handle<engine::SceneObject> proModeOFF;
    engine::Handle<engine::SceneObject> casual_2_ModeON;
    engine::Handle<engine::SceneObject> casual_2_ModeOFF;

    static void Describe(engine::Fields<SteeringModeSwitch>& fields);

protected:
    void OnStart() override;

private:
    void Apply(FlightSimulatorTypes mode);
};
}
