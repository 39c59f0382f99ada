/*
 * Implements the box and capsule shapes and the overlap test between two placed shapes. Each shape
 * pairs a Bullet shape for the solver with its own exact ray and sweep tests, which work in the
 * shape's axes around its centre. Overlap takes compounds apart by calling itself on their parts,
 * then compares two convex shapes directly or a convex shape with the nearby triangles of a mesh.
 */
#include "Shape.h"

#include "ToBullet.h"
#include "engine/math/Matrix4.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btConcaveShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <algorithm>
#include <array>
#include <numbers>

namespace engine
{
Shape::Shape(std::unique_ptr<btCollisionShape> solverShape) : solverShape(std::move(solverShape)) {}
// Defined here because the header only declares btCollisionShape, and deleting it needs the full
// type.
Shape::~Shape() = default;

Vector3 Shape::Straighten(int, const Vector3&, const Vector3& normal) const { return normal; }

namespace
{
class Box final : public Shape
{
public:
    explicit Box(const Vector3& half) : Shape(std::make_unique<btBoxShape>(ToBullet(half))), half(half)
    {
        // Bits 0, 1 and 2 of the index choose the positive side in x, y and z: corner 5 is (+x,
        // -y, +z). The table of faces in Sweep relies on this numbering.
        for (int i = 0; i < 8; ++i)
            corners[i] = {i & 1 ? half.x : -half.x, i & 2 ? half.y : -half.y, i & 4 ? half.z : -half.z};
    }

    bool Raycast(const Ray& ray, SurfaceHit& hit) const override { return RayBox(ray, half, hit); }

    bool Sweep(const Ray& ray, float radius, SurfaceHit& hit) const override
    {
        // Clamping the origin to the box gives the box's nearest point, which is the origin itself
        // if that lies inside. There is no direction away from the box then, so the normal opposes
        // the movement.
        const Vector3 nearest = Min(Max(ray.origin, -half), half);
        if (SquaredLength(nearest - ray.origin) <= radius * radius)
        {
            const Vector3 away = Normalized(ray.origin - nearest);
            hit = {0, nearest, away == Vector3() ? -ray.direction : away, true};
            return true;
        }
        SurfaceHit around{hit.distance};
        // A cheap way out: the sphere can only touch if its centre enters the box grown by the
        // radius. RayBox reports nothing for a start inside that grown box, so the second test
        // lets those through: at its corners they are up to the square root of 3 times the radius
        // away.
        if (!RayBox(ray, half + Vector3::One() * radius, around) && SquaredLength(nearest - ray.origin) > 3 * radius * radius)
            return false;
        // The corners of each face run so that the cross product of its edges points outwards, as
        // the one-sided triangle tests need. Each face is split along the diagonal from its first
        // to its third corner.
        constexpr int faces[6][4] = {{0, 4, 6, 2}, {1, 3, 7, 5}, {0, 1, 5, 4}, {2, 6, 7, 3}, {0, 2, 3, 1}, {4, 5, 7, 6}};
        bool found = false;
        for (const auto& f : faces)
        {
            found |= SweepTriangle(ray, radius, corners[f[0]], corners[f[1]], corners[f[2]], hit);
            found |= SweepTriangle(ray, radius, corners[f[0]], corners[f[2]], corners[f[3]], hit);
        }
        return found;
    }

    Solid Weigh() const override
    {
        // Mass equals volume here, a density of 1. For half sizes (1, 2, 3) the volume is 48 and
        // the moment about x is (4/3 + 9/3) * 48 = 208.
        const Vector3 squares = Scale(half, half) / 3;
        const float volume = 8 * half.x * half.y * half.z;
        return {volume, {}, Vector3{squares.y + squares.z, squares.x + squares.z, squares.x + squares.y} * volume, {}};
    }
    Bounds Extent() const override { return {{}, half}; }

private:
    Vector3 half;
    std::array<Vector3, 8> corners;
};

class Capsule final : public Shape
{
public:
    // `half` is half the length of the inner segment, without the round ends. At 0 the solver gets
    // a plain sphere.
    Capsule(float radius, float half)
        : Shape(half > 0 ? std::unique_ptr<btCollisionShape>(std::make_unique<btCapsuleShape>(radius, half * 2))
                         : std::make_unique<btSphereShape>(radius)),
          radius(radius), top{0, half, 0}
    {
    }

    bool Raycast(const Ray& ray, SurfaceHit& hit) const override { return RayCapsule(ray, -top, top, radius, hit); }

    bool Sweep(const Ray& ray, float swept, SurfaceHit& hit) const override
    {
        const Vector3 inner = ClosestOnSegment(ray.origin, -top, top);
        // The sphere touches at the start if its centre is within both radii of the inner segment.
        // A centre on the segment has no direction away, so the normal opposes the movement.
        if (Distance(inner, ray.origin) <= radius + swept)
        {
            const Vector3 away = Normalized(ray.origin - inner);
            const Vector3 normal = away == Vector3() ? -ray.direction : away;
            hit = {0, inner + normal * radius, normal, true};
            return true;
        }
        // Sweeping a sphere equals casting a ray at a capsule thickened by its radius. The hit is
        // then the sphere's centre, so the point is moved back to the real surface: with radii 1
        // and 0.5 it goes from 1.5 to 1 from the segment.
        if (!RayCapsule(ray, -top, top, radius + swept, hit))
            return false;
        hit.point -= hit.normal * swept;
        return true;
    }

    Solid Weigh() const override
    {
        constexpr float pi = std::numbers::pi_v<float>;
        const float r2 = radius * radius;
        const float length = top.y * 2;
        const float rod = pi * r2 * length;
        const float ball = pi * r2 * radius * 4 / 3;
        const float about = rod * r2 / 2 + ball * r2 * 2 / 5;
        // The two half balls sit at the ends of the rod, and the last term accounts for their
        // centres of mass lying 3/8 of the radius beyond it. With length 0 only the ball's 2/5
        // remains, as about the long axis.
        const float across = rod * (length * length / 12 + r2 / 4) + ball * (r2 * 2 / 5 + length * length / 4 + length * radius * 3 / 8);
        return {rod + ball, {}, {across, about, across}, {}};
    }
    Bounds Extent() const override { return {{}, {radius, top.y + radius, radius}}; }

private:
    float radius;
    Vector3 top;
};

/// Tests whether any triangle of a mesh touches a convex shape.
class TriangleTouch : public btTriangleCallback
{
public:
    TriangleTouch(const btConvexShape& other, const btTransform& pose) : other(other), pose(pose) {}
    void processTriangle(btVector3* corners, int, int) override;
    bool touches = false;

private:
    const btConvexShape& other;
    // Both references must outlive the callback object.
    const btTransform& pose; ///< of the convex shape, in the triangles' space
};

// For example, spheres of radius 1 and 2 with centres 2.5 apart are measured as points: 2.5 is at
// most 1 + 2, so they overlap. Distance returns false if even the shapes without margins
// intersect.
bool ConvexOverlap(const btConvexShape& a, const btTransform& poseA, const btConvexShape& b, const btTransform& poseB)
{
    btGjkEpaSolver2::sResults result;
    // Distance ignores the shapes' margins, which for spheres and capsules are their whole radius.
    return !btGjkEpaSolver2::Distance(&a, poseA, &b, poseB, poseA.getOrigin() - poseB.getOrigin(), result) ||
           result.distance <= a.getMargin() + b.getMargin();
}

void TriangleTouch::processTriangle(btVector3* corners, int, int)
{
    // Bullet can't be told to stop going through the triangles, so the rest are skipped here.
    if (touches)
        return;
    btTriangleShape triangle(corners[0], corners[1], corners[2]);
    // A triangle shape starts with a margin above zero, which ConvexOverlap would add to the
    // reach.
    triangle.setMargin(0);
    touches = ConvexOverlap(other, pose, triangle, btTransform::getIdentity());
}
}

ShapePtr BoxShape(const Vector3& size) { return std::make_shared<Box>(size * 0.5f); }

// Radius 0.5 and height 2 leave 0.5 for half the inner segment; height 0.8 would give -0.1, which
// becomes 0 and so a sphere.
ShapePtr CapsuleShape(float radius, float height) { return std::make_shared<Capsule>(radius, std::max(0.0f, height * 0.5f - radius)); }

bool Overlap(const Shape& a, const Pose& poseA, const Shape& b, const Pose& poseB)
{
    if (!a.Parts().empty())
    {
        const Pose there = Inverse(poseA) * poseB;
        Bounds near = Matrix4::Pose(there.position, there.rotation).Box(b.Extent());
        // Slightly larger, so that rounding doesn't rule out a part that just touches.
        near.extents += Vector3::One() * 0.01f;
        return std::ranges::any_of(
            a.Parts(), [&](const ShapePtr& part) { return near.Intersects(part->Extent()) && Overlap(*part, poseA, b, poseB); });
    }
    // Swapped so that the branch above takes b apart. If both are compounds, a's parts come first
    // and each then meets b here.
    if (!b.Parts().empty())
        return Overlap(b, poseB, a, poseA);
    const btCollisionShape& first = a.ForSolver();
    const btCollisionShape& second = b.ForSolver();
    // From here on neither shape is a compound. A mesh is moved to second place, and checking the
    // other for convexity first gives false for two meshes instead of swapping forever.
    if (!first.isConvex())
        return second.isConvex() && Overlap(b, poseB, a, poseA);
    const btConvexShape& convex = static_cast<const btConvexShape&>(first);
    if (second.isConvex())
        return ConvexOverlap(convex, ToBullet(poseA), static_cast<const btConvexShape&>(second), ToBullet(poseB));
    // The triangles are given in the mesh's own space, so the convex shape is brought there, and
    // its box limits which triangles are visited.
    const btTransform there = ToBullet(Inverse(poseB) * poseA);
    btVector3 min, max;
    convex.getAabb(there, min, max);
    TriangleTouch touch(convex, there);
    static_cast<const btConcaveShape&>(second).processAllTriangles(&touch, min, max);
    return touch.touches;
}
}
