#pragma once

#include "engine/object/Component.h"
#include "engine/scene/Layers.h"

namespace engine
{
/// Moves something that walks: along what is in its way, and never through it. It is a ball as far as others are concerned.
class CharacterMover : public Component
{
public:
    float radius = 0.4f;
    float height = 0.9f; ///< of the ball's centre above the object
    LayerMask obstacles = allLayers;

    static void Describe(Fields<CharacterMover>& fields);

    /// True when something was in the way.
    bool Move(const Vector3& way);
};
}
