#pragma once

#include "engine/math/Bounds.h"
#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo::Levels
{
/// The road. Its height is the ground level for the objects of a level.
class Road : public engine::Component
{
public:
    static engine::Handle<Road> Instance() { return engine::World::Current().Find<Road>(); }
};

/// Puts an object onto the road, for a level editor. Does nothing during play.
class MovementHelper : public engine::Component
{
public:
    engine::Vector3 rendererAnchorOffset;
    float gridSizeLocal = 0.01f;

    static void Describe(engine::Fields<MovementHelper>& fields);

    static float Round(float value, float step); ///< rounds halves to even; 0 for a step of 0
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
