/*
 * Defines the numbers for game mode, difficulty, gameplay type and vehicle, and declares for each
 * enum the Describe overload that lists its names.
 */
#pragma once

#include "engine/object/EnumNames.h"

// Saved files contain these numbers, so they mustn't change.

enum class GameMode
{
    None = -1,
    Marvoss = 82,
};
void Describe(engine::Names<GameMode>& names);

enum class GameDifficulty
{
    // Being 0, this is also what a value-initialised difficulty holds.
    Normal = 0,
    Kids = 1,
    Fun = 2,
    Baby = 3,
};
void Describe(engine::Names<GameDifficulty>& names);

enum class GameplayType
{
    SinglePlayer = 0,
    AsyncMultiplayer = 1,
    AsyncMultiplayerTournament = 2,
};
void Describe(engine::Names<GameplayType>& names);

enum class VehicleType
{
    // Has to be set explicitly: a value-initialised VehicleType is 0, which is neither None nor a
    // vehicle.
    None = -1,
    Six_Wheeler = 115,
    Ambulance = 116,
    Marvoss = 117,
    ClassicAmerican = 118,
    FireTruck = 119,
    Binoculars = 120,
    Quad = 121,
    RIB = 122,
    MotorBoat = 123,
    Hovercraft = 124,
    MarvossBoat = 125,
    CrossMotorbike = 126,
    Quad_Stretchers = 127,
    BigFiretruck = 128,
    Predator = 129,
    Princes = 130,
    MotorBoat_Towing = 131,
    MarvossBoat_Towing = 132,
    Quad_Stretchers_Loaded = 133,
};
void Describe(engine::Names<VehicleType>& names);
