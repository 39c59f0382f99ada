#pragma once

#include "Intersect.h"
#include "Solid.h"
#include "engine/math/Bounds.h"

#include <memory>
#include <span>
#include <vector>

class btCollisionShape;

namespace engine
{
class Mesh;

/// A collider's geometry at its object's scale, in the object's axes and around the collider's centre. Immutable: colliders share it.
class Shape
{
public:
    virtual ~Shape();

    /// Both update `hit` if they find a nearer one. On input, hit.distance is the maximum distance.
    virtual bool Raycast(const Ray& ray, SurfaceHit& hit) const = 0;
    virtual bool Sweep(const Ray& ray, float radius, SurfaceHit& hit) const = 0;
    virtual Solid Weigh() const = 0;
    /// Corrects the normal of a contact with a triangle, so that sliding bodies don't catch on the inner edges of a mesh.
    virtual Vector3 Straighten(int triangle, const Vector3& point, const Vector3& normal) const;
    virtual Bounds Extent() const = 0;
    /// The parts of a compound shape, else empty.
    virtual std::span<const std::shared_ptr<const Shape>> Parts() const { return {}; }

    btCollisionShape& ForSolver() const { return *solverShape; }

protected:
    explicit Shape(std::unique_ptr<btCollisionShape> solverShape);

private:
    std::unique_ptr<btCollisionShape> solverShape;
};

using ShapePtr = std::shared_ptr<const Shape>;

ShapePtr BoxShape(const Vector3& size);
/// A sphere where the height is at most twice the radius.
ShapePtr CapsuleShape(float radius, float height);
/// The convex hull of the points.
ShapePtr HullShape(const std::vector<Vector3>& points);

/// What a mesh collides as.
enum class MeshForm
{
    Skin,   ///< only its triangles; a body that gets behind one is pushed further through
    Blocks, ///< closed convex parts, such as the houses of a street, are solid; the rest are triangles
    Hull,   ///< its convex hull
};

/// Null for an empty mesh. Cached: the same mesh, scale and form give the same shape.
ShapePtr MeshShape(const std::shared_ptr<Mesh>& mesh, const Vector3& scale, MeshForm form);

/// Touching counts as overlapping. Two triangle meshes never overlap.
bool Overlap(const Shape& a, const Pose& poseA, const Shape& b, const Pose& poseB);
}
