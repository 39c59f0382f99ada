#pragma once

#include "mission/GameTypes.h"

#include <optional>

namespace Trevalo::Scoring
{
/// Items that the player buys once and keeps: every vehicle but the first.
enum class StoreItemID
{
    unlock_RIB,
    unlock_Marvoss,
    unlock_Ambulance,
    unlock_MotorBoat,
    unlock_Quad,
    unlock_MarvossBoat,
    unlock_Six_Wheeler,
    unlock_FireTruck,
    unlock_Hovercraft,
    unlock_CrossMotorbike,
    unlock_Quad_Stretchers,
    unlock_BigFiretruck,
    unlock_Predator,
    unlock_Princes,
};
void Describe(engine::Names<StoreItemID>& names);

/// Items that are used up, and of which the player can have several.
enum class GameItemID
{
    continue_level = 1, ///< lets the player go on after a crash or when the time is up
};
void Describe(engine::Names<GameItemID>& names);

/// None for vehicles that are free or not for sale.
std::optional<StoreItemID> ItemOf(VehicleType vehicle);
std::optional<VehicleType> VehicleOf(StoreItemID item);
}
