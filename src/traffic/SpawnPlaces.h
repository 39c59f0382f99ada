#pragma once

#include "engine/math/Vector3.h"
#include "engine/scene/Layers.h"

namespace engine
{
class SceneObject;
}

/// Tests whether a place around the player is fit for something to appear or vanish.
namespace Trevalo::SpawnPlaces
{
struct Ring
{
    float inner = 100;
    float width = 50;

    bool IsInDisc(const engine::Vector3& point, const engine::Vector3& centre) const;
    bool IsInRing(const engine::Vector3& point, const engine::Vector3& centre) const;
};

/// Within `sideways` metres to the object's sides, and `along` metres before and behind it.
bool IsBeside(const engine::Vector3& point, const engine::SceneObject& object, float sideways, float along);
/// In the player's view, however far away.
bool IsInPicture(const engine::Vector3& point);
/// Nothing solid stands within this radius.
bool IsFree(const engine::Vector3& point, float radius, engine::LayerMask layers);
}
