/*
 * Gives the engine the names of the enumerators of four enums, through one Describe overload for
 * each.
 */
#include "GameTypes.h"

// None (−1) has no name, so IsDefined is false for it.

void Describe(engine::Names<GameMode>& names) { names.Add<GameMode::Marvoss>(); }

void Describe(engine::Names<GameDifficulty>& names)
{
    names.Add<GameDifficulty::Normal, GameDifficulty::Kids, GameDifficulty::Fun, GameDifficulty::Baby>();
}

void Describe(engine::Names<GameplayType>& names)
{
    names.Add<GameplayType::SinglePlayer, GameplayType::AsyncMultiplayer, GameplayType::AsyncMultiplayerTournament>();
}

void Describe(engine::Names<VehicleType>& names)
{
    using enum VehicleType;
    // Covers 115 to 133 without a gap, 19 names. A vehicle added to the enum needs an entry here
    // too, or it stays as nameless as None.
    names.Add<Six_Wheeler, Ambulance, Marvoss, ClassicAmerican, FireTruck, Binoculars, Quad, RIB, MotorBoat, Hovercraft, MarvossBoat,
              CrossMotorbike, Quad_Stretchers, BigFiretruck, Predator, Princes, MotorBoat_Towing, MarvossBoat_Towing,
              Quad_Stretchers_Loaded>();
}
