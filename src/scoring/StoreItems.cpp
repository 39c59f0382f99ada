/*
 * Gives store and game items their names and translates between vehicles and the items that unlock
 * them. Both directions read the same map in IAPStoreData, so one entry there serves both.
 */
#include "StoreItems.h"

#include "IAPStoreData.h"

namespace Trevalo::Scoring
{
void Describe(engine::Names<StoreItemID>& names)
{
    using enum StoreItemID;
    names.Add<unlock_RIB, unlock_Marvoss, unlock_Ambulance, unlock_MotorBoat, unlock_Quad, unlock_MarvossBoat, unlock_Six_Wheeler,
              unlock_FireTruck, unlock_Hovercraft, unlock_CrossMotorbike, unlock_Quad_Stretchers, unlock_BigFiretruck, unlock_Predator,
              unlock_Princes>();
}

void Describe(engine::Names<GameItemID>& names) { names.Add<GameItemID::continue_level>(); }

std::optional<StoreItemID> ItemOf(VehicleType vehicle)
{
    const auto& items = IAPStoreData::Instance().vehiclesToIAPsMap;
    const auto found = items.find(vehicle);
    return found == items.end() ? std::nullopt : std::optional(found->second);
}

std::optional<VehicleType> VehicleOf(StoreItemID item)
{
    // The map is keyed by vehicle, so the way back is a search through its entries; the first
    // match wins.
    for (const auto& [vehicle, its] : IAPStoreData::Instance().vehiclesToIAPsMap)
        if (its == item)
            return vehicle;
    return std::nullopt;
}
}
