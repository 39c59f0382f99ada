#pragma once

#include "Collider.h"

namespace engine
{
class Mesh;

/// A mesh as it is, solid where it closes off something convex, or the convex solid around it. What moves freely must be convex.
/// Without a mesh of its own it has the one that is shown there.
class MeshCollider : public Collider
{
public:
    static void Describe(Fields<MeshCollider>& fields);

    const std::shared_ptr<engine::Mesh>& Mesh() const { return mesh; }
    /// Also after a change inside the mesh. The body's centre of mass is worked out anew.
    void SetMesh(std::shared_ptr<engine::Mesh> value);
    bool IsConvex() const { return convex; }
    void SetConvex(bool value);

private:
    std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const override;

    std::shared_ptr<engine::Mesh> mesh;
    bool convex = false;
};
}
