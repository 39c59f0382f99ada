#pragma once

#include "core/game/GameTypes.h"

#include <array>
#include <optional>

namespace Trevalo::Scoring
{
/// What can be had in the store, and the order of the vehicles: each one has five levels of every mode.
struct IAPStoreData
{
    static constexpr int levelsPerVehicle = 5;
    static constexpr std::array IAPvehicleTypesOrder{
        VehicleType::ClassicAmerican, VehicleType::RIB, VehicleType::Marvoss, VehicleType::Ambulance, VehicleType::MotorBoat,
        VehicleType::Quad, VehicleType::MarvossBoat, VehicleType::Six_Wheeler, VehicleType::FireTruck, VehicleType::Hovercraft,
        VehicleType::CrossMotorbike, VehicleType::Quad_Stretchers, VehicleType::BigFiretruck, VehicleType::Predator,
        VehicleType::Princes};

    /// None for vehicles without levels of their own.
    static std::optional<int> IndexOf(VehicleType vehicle)
    {
        for (int i = 0; i < int(IAPvehicleTypesOrder.size()); ++i)
            if (IAPvehicleTypesOrder[i] == vehicle)
                return i;
        return std::nullopt;
    }
};
}
