#pragma once

#include "VehicleSettings.h"
#include "engine/object/World.h"

#include <memory>

namespace Trevalo
{
/// Holds the settings of the vehicle that is played. So far nothing loads them, and all are as made.
class VehicleSettingsManager
{
public:
    std::shared_ptr<VehicleSettingsData> CurrentVehicleSettings = std::make_shared<VehicleSettingsData>();

    static VehicleSettingsManager& Instance() { return engine::World::Current().Get<VehicleSettingsManager>(); }
};
}
