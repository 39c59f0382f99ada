#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// So far only how it is looked at while the bus stands there.
class BusStop : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> CamPos; ///< what the camera aims at
    float busOutsideCameraYaw = 0;              ///< degrees
    float busOutsideCameraPich = 0;
    float busOutsideCameraDistance = 0;
};
}
