#pragma once

#include "StoreItems.h"

#include <array>

namespace Trevalo::Scoring
{
/// What can be had in the store for how many coins, and the order of the vehicles: each one has five levels of every mode.
struct IAPStoreData
{
    static constexpr int levelsPerVehicle = 5;
    static constexpr std::array IAPvehicleTypesOrder{
        VehicleType::ClassicAmerican, VehicleType::RIB, VehicleType::Marvoss, VehicleType::Ambulance, VehicleType::MotorBoat,
        VehicleType::Quad, VehicleType::MarvossBoat, VehicleType::Six_Wheeler, VehicleType::FireTruck, VehicleType::Hovercraft,
        VehicleType::CrossMotorbike, VehicleType::Quad_Stretchers, VehicleType::BigFiretruck, VehicleType::Predator,
        VehicleType::Princes};

    /// One for each StoreItemID, in the order of the vehicles.
    static constexpr std::array<int, 14> iapCurrencyCost{500,   800,   2800,  4000,  5200,  8700,  15000,
                                                         25000, 30000, 25000, 30000, 46000, 57000, 75000};
    static constexpr int continueLevelCost = 1;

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
