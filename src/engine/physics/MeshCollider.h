#pragma once

#include "Collider.h"

namespace engine
{
class Mesh;

/// The shape of a mesh, whose closed convex parts are solid, or its convex hull. Bodies that aren't kinematic need the hull. Without a mesh
/// of its own it uses that of its object's MeshRenderer.
class MeshCollider : public Collider
{
public:
    static void Describe(Fields<MeshCollider>& fields);

    const std::shared_ptr<engine::Mesh>& Mesh() const { return mesh; }
    /// Call it again after changing the mesh itself. Replacing a mesh resets the body's centre of mass.
    void SetMesh(std::shared_ptr<engine::Mesh> value);
    bool IsConvex() const { return convex; }
    void SetConvex(bool value);

private:
    std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const override;

    std::shared_ptr<engine::Mesh> mesh;
    bool convex = false;
};
}
