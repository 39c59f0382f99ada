#pragma once

#include "core/game/GameTypes.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// What the garage remembers. So far: the vehicle that was last driven.
struct GarageConfig
{
    VehicleType CurrentVehicleType = VehicleType::ClassicAmerican;
};

class GarageConfigDataManager
{
public:
    static GarageConfigDataManager& Instance() { return engine::World::Current().Get<GarageConfigDataManager>(); }

    GarageConfig Config;
};
}
