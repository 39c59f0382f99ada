#pragma once

#include "engine/math/Bounds.h"
#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo::Levels
{
/// Its height is that of the ground on which a level's things stand.
class Road : public engine::Component
{
public:
    static engine::Handle<Road> Instance() { return engine::World::Current().Find<Road>(); }
};

/// Puts a thing onto the road, for the tool that makes levels. While playing it does nothing.
class MovementHelper : public engine::Component
{
public:
    engine::Vector3 rendererAnchorOffset;
    float gridSizeLocal = 0.01f;

    static void Describe(engine::Fields<MovementHelper>& fields);

    static float Round(float value, float step); ///< halves go to the even neighbour; 0 for a step of 0
    float GridSize() const { return gridSizeLocal; }
    float RotationY() const { return Object().LocalEulerAngles().y; }
    void Snap();
    virtual float CalculateGroundOffset();
};

class FixedHeightMovementHelper : public MovementHelper
{
};

class ChildColliderMovementHelper : public MovementHelper
{
public:
    float CalculateGroundOffset() override;
};

class ColliderMovementHelper : public MovementHelper
{
public:
    float CalculateGroundOffset() override;
};

class ColliderSphereMovementHelper : public MovementHelper
{
public:
    float CalculateGroundOffset() override;
};

class ChildRendererMovementHelper : public MovementHelper
{
public:
    float CalculateGroundOffset() override;

private:
    engine::Bounds CalculateBounds() const;
};
}
