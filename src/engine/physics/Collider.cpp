/*
 * Ties a collider to the physics solver: enabling creates a Fixture, disabling drops it, and
 * changes in between only mark it for reshaping.
 */
#include "Collider.h"

#include "Physics.h"
#include "RigidBody.h"
#include "SurfaceMaterial.h"
#include "engine/object/World.h"
#include "engine/physics/bullet/Fixture.h"
#include "engine/physics/bullet/Solver.h"

namespace engine
{
Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::Describe(Fields<Collider>& fields)
{
    fields.Add("isTrigger", &Collider::IsTrigger, &Collider::SetTrigger).Add<&Collider::material>();
}

void Collider::OnEnable() { fixture = std::make_unique<Fixture>(*this, World::Current().Get<Physics>().GetSolver()); }

void Collider::OnDisable() { fixture.reset(); }

void Collider::Reshape()
{
    // A disabled collider needs no mark, since OnEnable makes a new fixture.
    if (fixture)
        fixture->MarkReshaped();
}

void Collider::SetTrigger(bool value)
{
    isTrigger = value;
    Reshape();
}

Handle<RigidBody> Collider::Body() const { return FindAbove<RigidBody>(); }
bool Collider::GivesWay() const { return material && material->drag > 0; }

Bounds Collider::WorldBounds() const
{
    if (fixture)
    {
        // Changes are only marked until now, so they must be settled before the shape is read.
        World::Current().Get<Physics>().GetSolver().Settle();
        return fixture->shape ? fixture->WorldBox() : Bounds{Position(), {}};
    }
    // Without a fixture, the box is worked out from the object's present transform; a null shape
    // gives an empty box at its centre.
    const ShapePtr shape = MakeShape(Object().Scale());
    const Pose pose{Object().PointToWorld(ShapeCenter()), Rotation()};
    return shape ? BoxAt(*shape, pose) : Bounds{pose.position, {}};
}
}
