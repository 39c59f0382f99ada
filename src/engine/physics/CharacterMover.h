#pragma once

#include "engine/object/Component.h"
#include "engine/scene/Layers.h"

namespace engine
{
/// Moves a walking character, which slides along obstacles and never passes through them. It collides as a sphere.
class CharacterMover : public Component
{
public:
    float radius = 0.4f;
    float height = 0.9f; ///< of the sphere's centre above the object
    LayerMask obstacles = allLayers;

    static void Describe(Fields<CharacterMover>& fields);

    /// True when something was in the way.
    bool Move(const Vector3& way);
};
}
