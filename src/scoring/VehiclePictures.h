#pragma once

#include "engine/object/SceneObject.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
/// Shows only the child that is named like the vehicle type.
inline void ShowPictureOf(VehicleType vehicle, const engine::SceneObject& parent)
{
    for (const engine::Handle<engine::SceneObject>& picture : parent.Children())
        picture->SetActive(picture->Name() == engine::NameOf(vehicle));
}
}
