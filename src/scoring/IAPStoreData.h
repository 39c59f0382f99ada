#pragma once

#include "StoreItems.h"

#include <map>
#include <string>
#include <vector>

namespace Trevalo::Scoring
{
/// What can be had in the store for how many coins, and the order of the vehicles: each one has five levels of every mode.
/// Vehicles are listed in content/vehicles/fleet.json.
struct IAPStoreData
{
    static constexpr int levelsPerVehicle = 5;
    static constexpr int continueLevelCost = 1;

    std::vector<VehicleType> IAPvehicleTypesOrder;
    std::map<VehicleType, StoreItemID> vehiclesToIAPsMap; ///< the first vehicle is the player's from the start
    std::map<StoreItemID, int> iapCurrencyCost;
    std::map<VehicleType, std::string> vehicleNames; ///< which content/texts.json has in English

    IAPStoreData();
    static const IAPStoreData& Instance();

    /// None for vehicles without levels of their own.
    std::optional<int> IndexOf(VehicleType vehicle) const;
};
}
