/*
 * Lays a dark quad on the ground that a ray finds along the object's forward axis. OnStart builds
 * the quad once, so later changes to width, length or darkness don't show. OnLateUpdate then finds
 * the ground and sets the pose, and DrawnMesh gives out the quad only while there is ground.
 */
#include "BlobShadow.h"

#include "Environment.h"
#include "Mesh.h"
#include "SoftDot.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

#include <array>

namespace engine
{
namespace
{
const Registered<BlobShadow> registered;
constexpr float reach = 1;    ///< metres above and below the expected ground that are searched
constexpr float depth = 0.4f; ///< metres; deepest water through which the shadow is seen
}

void BlobShadow::Describe(Fields<BlobShadow>& fields)
{
    fields.Base<Renderer>().Add<&BlobShadow::width, &BlobShadow::length, &BlobShadow::distance, &BlobShadow::darkness>();
}

void BlobShadow::OnStart()
{
    castsShadows = false;
    body = FindAbove<RigidBody>();
    if (!SharedMaterial())
        SetSharedMaterial(SoftBoxMaterial());
    mesh = std::make_shared<engine::Mesh>();
    const float x = width / 2, y = length / 2;
    mesh->SetVertices(std::array<Vector3, 4>{{{-x, -y, 0}, {-x, y, 0}, {x, y, 0}, {x, -y, 0}}});
    mesh->SetUv(std::array<Vector2, 4>{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}});
    mesh->SetColors(std::vector<engine::Color>(4, {0.05f, 0.06f, 0.09f, darkness}));
    mesh->SetTriangles(std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
}

void BlobShadow::OnLateUpdate()
{
    const SceneObject& object = Object();
    const Vector3 down = object.Forward();
    // With distance 10 the ray starts 9 m away and is 2 m long, so it finds ground from 9 to 11 m.
    const Ray ray{object.Position() + down * (distance - reach), down};
    const std::optional<Hit> ground = World::Current().Get<Physics>().Raycast(ray, 2 * reach, allLayers, Triggers::Ignore, body);
    // With the sea at 0, ground at −0.3 still shows the shadow and ground at −0.5 doesn't.
    hasGround = ground && ground->point.y > Environment::Current().seaLevel - depth;
    // Raised by 2 cm so that it doesn't flicker against the ground. The quad lies in its local xy
    // plane, so looking along the reversed normal lays it flat.
    if (hasGround)
        pose = Matrix4::Pose(ground->point + ground->normal * 0.02f, Quaternion::Look(-ground->normal, object.Up()));
}

std::shared_ptr<Mesh> BlobShadow::DrawnMesh() const { return hasGround ? mesh : nullptr; }
}
