#pragma once

#include "engine/object/EnumNames.h"

namespace Trevalo
{
/// Kinds of tyres, of cars and motorbikes. The names are those of the setup texts.
enum class Tires
{
    competition_front,
    competition_rear,
    supersport_front,
    supersport_rear,
    sport_front,
    sport_rear,
    touring_front,
    touring_rear,
    offroad_front,
    offroad_rear,
    truck_front,
    truck_rear,
    superbike_front,
    superbike_rear,
    dirtbike_front,
    dirtbike_rear,
};
void Describe(engine::Names<Tires>& names);

enum class WheelPos
{
    FRONT_LEFT,
    FRONT_RIGHT,
    REAR_LEFT,
    REAR_RIGHT,
};
void Describe(engine::Names<WheelPos>& names);

enum class SurfaceType
{
    track,
    grass,
    sand,
    offroad,
    oil,
};
void Describe(engine::Names<SurfaceType>& names);
}
