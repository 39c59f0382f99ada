#pragma once

#include "engine/object/SceneObject.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
/// Of the children, each named like a vehicle type, only that vehicle's stays visible.
inline void ShowPictureOf(VehicleType vehicle, const engine::SceneObject& parent)
{
    for (const engine::Handle<engine::SceneObject>& picture : parent.Children())
        picture->SetActive(picture->Name() == engine::NameOf(vehicle));
}
}
