/*
 * Gives a collider the shape of a mesh, and asks for a new shape whenever the mesh or its
 * convexity changes.
 */
#include "MeshCollider.h"

#include "RigidBody.h"
#include "engine/physics/bullet/Shape.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace engine
{
namespace
{
const Registered<MeshCollider> registered;
}

void MeshCollider::Describe(Fields<MeshCollider>& fields)
{
    fields.Base<Collider>()
        .Add("mesh", &MeshCollider::Mesh, &MeshCollider::SetMesh)
        .Add("convex", &MeshCollider::IsConvex, &MeshCollider::SetConvex);
}

void MeshCollider::SetMesh(std::shared_ptr<engine::Mesh> value)
{
    const bool replaced = mesh != nullptr;
    mesh = std::move(value);
    Reshape();
    // Only a replacement resets the centre: a first mesh leaves one that was set before in place.
    if (const Handle<RigidBody> body = replaced ? Body() : nullptr)
        body->ResetCenterOfMass();
}

void MeshCollider::SetConvex(bool value)
{
    convex = value;
    Reshape();
}

ShapePtr MeshCollider::MakeShape(const Vector3& scale) const
{
    const Handle<MeshRenderer> shown = mesh ? nullptr : Get<MeshRenderer>();
    // The object's renderer is asked only if there is no mesh of its own. Convex wins over
    // GivesWay, which matters for the other forms only.
    return MeshShape(shown ? shown->SharedMesh() : mesh, scale, convex ? MeshForm::Hull : GivesWay() ? MeshForm::Skin : MeshForm::Blocks);
}
}
