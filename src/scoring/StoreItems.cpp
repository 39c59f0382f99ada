#include "StoreItems.h"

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

std::optional<StoreItemID> ItemOf(VehicleType vehicle) { return engine::Parse<StoreItemID>("unlock_" + engine::NameOf(vehicle)); }

std::optional<VehicleType> VehicleOf(StoreItemID item)
{
    return engine::Parse<VehicleType>(engine::NameOf(item).substr(std::string_view("unlock_").size()));
}
}
