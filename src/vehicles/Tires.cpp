#include "Tires.h"

namespace Trevalo
{
void Describe(engine::Names<Tires>& names)
{
    using enum Tires;
    names.Add("competition_front", competition_front).Add("competition_rear", competition_rear);
    names.Add("supersport_front", supersport_front).Add("supersport_rear", supersport_rear);
    names.Add("sport_front", sport_front).Add("sport_rear", sport_rear);
    names.Add("touring_front", touring_front).Add("touring_rear", touring_rear);
    names.Add("offroad_front", offroad_front).Add("offroad_rear", offroad_rear);
    names.Add("truck_front", truck_front).Add("truck_rear", truck_rear);
    names.Add("superbike_front", superbike_front).Add("superbike_rear", superbike_rear);
    names.Add("dirtbike_front", dirtbike_front).Add("dirtbike_rear", dirtbike_rear);
}

void Describe(engine::Names<WheelPos>& names)
{
    using enum WheelPos;
    names.Add("FRONT_LEFT", FRONT_LEFT).Add("FRONT_RIGHT", FRONT_RIGHT);
    names.Add("REAR_LEFT", REAR_LEFT).Add("REAR_RIGHT", REAR_RIGHT);
}

void Describe(engine::Names<SurfaceType>& names)
{
    using enum SurfaceType;
    names.Add("track", track).Add("grass", grass).Add("sand", sand).Add("offroad", offroad).Add("oil", oil);
}
}
