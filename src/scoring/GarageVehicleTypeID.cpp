/*
 * Registers the component and describes its vehicle type as a field.
 */
#include "GarageVehicleTypeID.h"

namespace Trevalo
{
namespace
{
const engine::Registered<GarageVehicleTypeID> registered;
}

void GarageVehicleTypeID::Describe(engine::Fields<GarageVehicleTypeID>& fields) { fields.Add<&GarageVehicleTypeID::vehicleType>(); }
}
