#include "StoreItems.h"

namespace Trevalo::Scoring
{
void Describe(engine::Names<StoreItemID>& names)
{
    using enum StoreItemID;
    names.Add("unlock_RIB", unlock_RIB).Add("unlock_Marvoss", unlock_Marvoss).Add("unlock_Ambulance", unlock_Ambulance);
    names.Add("unlock_MotorBoat", unlock_MotorBoat).Add("unlock_Quad", unlock_Quad).Add("unlock_MarvossBoat", unlock_MarvossBoat);
    names.Add("unlock_Six_Wheeler", unlock_Six_Wheeler).Add("unlock_FireTruck", unlock_FireTruck);
    names.Add("unlock_Hovercraft", unlock_Hovercraft).Add("unlock_CrossMotorbike", unlock_CrossMotorbike);
    names.Add("unlock_Quad_Stretchers", unlock_Quad_Stretchers).Add("unlock_BigFiretruck", unlock_BigFiretruck);
    names.Add("unlock_Predator", unlock_Predator).Add("unlock_Princes", unlock_Princes);
}

void Describe(engine::Names<GameItemID>& names) { names.Add<GameItemID::continue_level>(); }

std::optional<StoreItemID> ItemOf(VehicleType vehicle) { return engine::Parse<StoreItemID>("unlock_" + engine::NameOf(vehicle)); }

std::optional<VehicleType> VehicleOf(StoreItemID item)
{
    return engine::Parse<VehicleType>(engine::NameOf(item).substr(std::string_view("unlock_").size()));
}
}
