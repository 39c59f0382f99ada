#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
/// Says which vehicle a button or an element of a list stands for.
class GarageVehicleTypeID : public engine::Component
{
public:
    VehicleType vehicleType = VehicleType::None;

    static void Describe(engine::Fields<GarageVehicleTypeID>& fields);
};
}
