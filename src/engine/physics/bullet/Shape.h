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

/// What a collider looks like at its object's scale, in the axes of its object, around its own centre. Never changes:
/// colliders may share one.
class Shape
{
public:
    virtual ~Shape();

    /// Both shorten the hit, which begins with how far to look.
    virtual bool Raycast(const Ray& ray, SurfaceHit& hit) const = 0;
    virtual bool Sweep(const Ray& ray, float radius, SurfaceHit& hit) const = 0;
    virtual Solid Weigh() const = 0;
    /// What slides over triangles trips over the edges between them, which are no edges at all. Gives the normal that a
    /// contact with this triangle should have.
    virtual Vector3 Straighten(int triangle, const Vector3& point, const Vector3& normal) const;
    virtual Bounds Extent() const = 0;
    /// What it's put together from, if from several.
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
/// The smallest convex solid around the points.
ShapePtr HullShape(const std::vector<Vector3>& points);

/// What of a mesh can be touched.
enum class MeshForm
{
    Skin,   ///< its triangles; what has got behind one is pushed on
    Blocks, ///< solid where it closes off something convex, as the houses of a street, elsewhere its triangles
    Hull,   ///< the smallest convex solid around it
};

/// Null for an empty mesh. Colliders with the same mesh, scale and form get the same one.
ShapePtr MeshShape(const std::shared_ptr<Mesh>& mesh, const Vector3& scale, MeshForm form);

/// Touching counts as overlapping. Two that are both made of loose triangles never overlap.
bool Overlap(const Shape& a, const Pose& poseA, const Shape& b, const Pose& poseB);
}
