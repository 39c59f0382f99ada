#pragma once

#include "Waypoint.h"

namespace Trevalo
{
/// So far only how it is looked at while the bus stands there.
class BusStop : public Waypoints::Waypoint
{
public:
    engine::Handle<engine::SceneObject> CamPos; ///< what the camera aims at
    float busOutsideCameraYaw = 0;              ///< degrees
    float busOutsideCameraPich = 0;
    float busOutsideCameraDistance = 0;
};
}
