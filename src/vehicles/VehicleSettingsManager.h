#pragma once

#include "VehicleSettings.h"
#include "engine/object/World.h"

#include <memory>

namespace Trevalo
{
/// Holds the settings of the vehicle that is played. So far nothing loads them.
class VehicleSettingsManager
{
public:
    std::shared_ptr<VehicleSettingsData> CurrentVehicleSettings; ///< none before the first level

    static VehicleSettingsManager& Instance() { return engine::World::Current().Get<VehicleSettingsManager>(); }
};
}
