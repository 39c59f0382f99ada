#pragma once

#include "StoreItems.h"

#include <map>
#include <string>
#include <vector>

namespace Trevalo::Scoring
{
/// The store's items and their prices in coins, and the order of the vehicles, each of which has five levels in every mode.
/// The vehicles come from content/vehicles/fleet.json.
struct IAPStoreData
{
    static constexpr int levelsPerVehicle = 5;
    static constexpr int continueLevelCost = 1;

    std::vector<VehicleType> IAPvehicleTypesOrder;
    std::map<VehicleType, StoreItemID> vehiclesToIAPsMap; ///< without the first vehicle, which the player owns from the start
    std::map<StoreItemID, int> iapCurrencyCost;
    std::map<VehicleType, std::string> vehicleNames; ///< Chinese; content/texts.json has the English ones

    IAPStoreData();
    static const IAPStoreData& Instance();

    /// None for vehicles without levels of their own.
    std::optional<int> IndexOf(VehicleType vehicle) const;
};
}
