/*
 * Builds the store's tables from the list of vehicles, once, when the object is created. The order
 * in that list matters: a vehicle's position decides which levels belong to it.
 */
#include "IAPStoreData.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Scoring
{
IAPStoreData::IAPStoreData()
{
    const std::shared_ptr<std::string> text = Resources().Load<std::string>("vehicles/fleet");
    // Without the file, the list is empty and so are the tables.
    const Json fleet = text ? Json::Parse(*text) : Json();
    for (const Json& vehicle : fleet.AllItems())
    {
        const std::optional<VehicleType> type = Parse<VehicleType>(vehicle["type"].Text());
        const std::optional<StoreItemID> item = Parse<StoreItemID>(vehicle["item"].Text());
        // A vehicle may lack an item, but one that names an unknown item is left out altogether,
        // and the vehicles after it move up one place.
        if (!type || (!item && !vehicle["item"].IsMissing()))
        {
            Log().Error("vehicles/fleet.json: there is no such type or item: " + vehicle.Write());
            continue;
        }
        IAPvehicleTypesOrder.push_back(*type);
        vehicleNames[*type] = vehicle["name"].Text();
        // A vehicle without an item keeps its place and name, but gets no price.
        if (!item)
            continue;
        vehiclesToIAPsMap[*type] = *item;
        iapCurrencyCost[*item] = vehicle["price"].Int();
    }
}

const IAPStoreData& IAPStoreData::Instance() { return World::Current().Get<IAPStoreData>(); }

std::optional<int> IAPStoreData::IndexOf(VehicleType vehicle) const
{
    const auto found = std::ranges::find(IAPvehicleTypesOrder, vehicle);
    return found == IAPvehicleTypesOrder.end() ? std::nullopt : std::optional(int(found - IAPvehicleTypesOrder.begin()));
}
}
