/*
 * Lists the enumerators of the three enums for the engine's name tables.
 */
#include "Tires.h"

namespace Trevalo
{
void Describe(engine::Names<Tires>& names)
{
    using enum Tires;
    // The list is kept by hand: a new kind needs an entry here and a row at the same position in
    // the table of tyres.
    names.Add<competition_front, competition_rear, supersport_front, supersport_rear, sport_front, sport_rear, touring_front, touring_rear,
              offroad_front, offroad_rear, truck_front, truck_rear, superbike_front, superbike_rear, dirtbike_front, dirtbike_rear>();
}

void Describe(engine::Names<WheelPos>& names)
{
    using enum WheelPos;
    names.Add<FRONT_LEFT, FRONT_RIGHT, REAR_LEFT, REAR_RIGHT>();
}

void Describe(engine::Names<SurfaceType>& names)
{
    using enum SurfaceType;
    names.Add<track, grass, sand, offroad, oil>();
}
}
