/*
 * Builds a convex solid around a set of points and answers queries about it. The points are first
 * thinned out, then wrapped in triangles whose corners run so that the normals point outwards.
 * From these triangles, Hull derives Bullet's shape, a bounding box and one plane per flat side.
 * Rays are tested against the planes, sweeps and mass against the triangles, and all of them rely
 * on the outward normals.
 */
#include "Shape.h"
#include "ToBullet.h"
#include "Triangles.h"

#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <LinearMath/btConvexHullComputer.h>

namespace engine
{
namespace
{
/// Reduces a fine mesh to its outermost points, since every corner of a hull costs the solver time.
std::vector<Vector3> Outermost(const std::vector<Vector3>& points)
{
    constexpr int most = 128;
    if (points.size() <= most)
        return points;
    std::vector<Vector3> found;
    for (int i = 0; i < most; ++i)
    {
        // `up` runs from 0.992 for the first direction to -0.992 for the last, while each step
        // turns by about 137.5 degrees.
        const float up = 1 - (2 * i + 1.0f) / most; // evenly over a sphere, along a spiral
        const float turn = 2.3999632f * i;
        const float out = std::sqrt(1 - up * up);
        const Vector3 direction{std::cos(turn) * out, up, std::sin(turn) * out};
        const auto before = [&](const Vector3& a, const Vector3& b) { return Dot(a, direction) < Dot(b, direction); };
        const Vector3 farthest = *std::max_element(points.begin(), points.end(), before);
        // Neighbouring directions often find the same corner, so the result may have far fewer
        // than 128 points.
        if (std::find(found.begin(), found.end(), farthest) == found.end())
            found.push_back(farthest);
    }
    return found;
}

Triangles HullAround(const std::vector<Vector3>& points)
{
    btConvexHullComputer computer;
    // Reads the first point, so the list must not be empty.
    computer.compute(&points[0].x, sizeof(Vector3), int(points.size()), 0, 0);
    Triangles hull;
    Vector3 middle;
    for (int i = 0; i < computer.vertices.size(); ++i)
    {
        hull.points.push_back(FromBullet(computer.vertices[i]));
        // The average of the corners lies inside a convex solid, which makes it a reference for
        // what is outside.
        middle += hull.points.back() / float(computer.vertices.size());
    }
    for (int face = 0; face < computer.faces.size(); ++face)
    {
        const btConvexHullComputer::Edge* first = &computer.edges[computer.faces[face]];
        const int a = first->getSourceVertex();
        // Cuts the face into a fan around its first corner `a`: corners 0, 1, 2, 3 become the
        // triangles 0 1 2 and 0 2 3. The edge that leads back to `a` ends the loop.
        for (const btConvexHullComputer::Edge* edge = first->getNextEdgeOfFace(); edge->getTargetVertex() != a;
             edge = edge->getNextEdgeOfFace())
        {
            int b = edge->getSourceVertex(), c = edge->getTargetVertex();
            const Vector3 &at = hull.points[a], normal = Cross(hull.points[b] - at, hull.points[c] - at);
            // A normal towards the middle means the corners run the wrong way round. Swapping two
            // of them turns it outwards.
            if (Dot(normal, at - middle) < 0)
                std::swap(b, c);
            hull.corners.insert(hull.corners.end(), {a, b, c});
        }
    }
    return hull;
}

class Hull final : public Shape
{
public:
    // The base class is built first, so MakeSolver still reads `made` before it is moved from.
    explicit Hull(Triangles made) : Shape(MakeSolver(made)), triangles(std::move(made)), box(triangles.Extent())
    {
        for (std::size_t i = 0; i < triangles.Count(); ++i)
        {
            const Vector3& a = triangles.At(i, 0);
            const Vector3 normal = Normalized(Cross(triangles.At(i, 1) - a, triangles.At(i, 2) - a));
            const Plane plane{normal, Dot(normal, a)};
            // Triangles of one flat side share a plane: a box has 12 triangles but needs 6 planes.
            // Triangles without an area have no normal and add none.
            const auto same = [&](const Plane& p) { return Near(p.normal, normal) && std::abs(p.offset - plane.offset) < 1e-4f; };
            if (normal != Vector3() && std::find_if(planes.begin(), planes.end(), same) == planes.end())
                planes.push_back(plane);
        }
    }

    bool Raycast(const Ray& ray, SurfaceHit& hit) const override
    {
        // The ray is inside the hull from the last plane it enters to the first it leaves. For a
        // cube from -1 to 1 and a ray from x = -5 along x, it enters at 4 and leaves at 6, so it
        // hits at 4.
        float enter = -1, leave = hit.distance, from, to;
        if (!Clip(box, ray, 0, hit.distance, from, to))
            return false;
        const Plane* side = nullptr;
        for (const Plane& plane : planes)
        {
            const float height = Dot(plane.normal, ray.origin) - plane.offset;
            const float speed = Dot(plane.normal, ray.direction);
            // Outside this plane and not coming closer, so the ray can't reach the hull.
            if (speed >= 0 && height > 0)
                return false;
            if (speed == 0)
                continue;
            const float distance = -height / speed;
            if (speed > 0)
                leave = std::min(leave, distance);
            else if (distance > enter)
            {
                enter = distance;
                side = &plane;
            }
        }
        // A ray that starts inside has its entry behind it and hits nothing.
        if (!side || enter < 0 || enter > leave)
            return false;
        hit = {enter, ray.At(enter), side->normal};
        return true;
    }

    bool Sweep(const Ray& ray, float radius, SurfaceHit& hit) const override
    {
        float from, to;
        if (!Clip(box, ray, radius, hit.distance, from, to))
            return false;
        const auto outside = [&](const Plane& plane) { return Dot(plane.normal, ray.origin) > plane.offset; };
        // The centre is outside no plane, so the sweep starts inside the hull. There is no surface
        // point to report, hence the origin and a normal against the movement.
        if (std::none_of(planes.begin(), planes.end(), outside))
        {
            hit = {0, ray.origin, -ray.direction, true};
            return true;
        }
        bool found = false;
        for (std::size_t i = 0; i < triangles.Count(); ++i)
        {
            const Vector3 &a = triangles.At(i, 0), &b = triangles.At(i, 1), &c = triangles.At(i, 2);
            // An overlap at the start has distance 0, which no other triangle can beat.
            if (TouchesTriangle(ray.origin, radius, a, b, c, hit))
                return true;
            // Each hit shortens `hit.distance`, so the nearest triangle wins in the end.
            found |= SweepTriangle(ray, radius, a, b, c, hit);
        }
        return found;
    }

    Solid Weigh() const override
    {
        Solid solid;
        Vector3 squares, products; // second moments about the origin
        for (std::size_t i = 0; i < triangles.Count(); ++i)
        {
            const Vector3 &a = triangles.At(i, 0), &b = triangles.At(i, 1), &c = triangles.At(i, 2), sum = a + b + c;
            // Signed volume of the tetrahedron between the origin and the triangle. Those facing
            // the origin count negative, so the sum is right wherever the origin lies. Corners at
            // 1 on each axis give a volume of 1/6 and, with `sum / 4`, a centre at 0.25 on each
            // axis.
            const float volume = Dot(a, Cross(b, c)) / 6;
            const auto moment = [&](int j, int k) { return volume / 20 * (a[j] * a[k] + b[j] * b[k] + c[j] * c[k] + sum[j] * sum[k]); };
            solid.volume += volume;
            solid.center += sum * (volume / 4);
            squares += {moment(0, 0), moment(1, 1), moment(2, 2)};
            products += {moment(0, 1), moment(0, 2), moment(1, 2)};
        }
        // A flat hull has no volume to divide by.
        if (solid.volume <= 0)
            return {};
        solid.center = solid.center / solid.volume;
        const Vector3& m = solid.center;
        // Moves the moments from the origin to the centre of mass, by the parallel axis theorem.
        squares -= Scale(m, m) * solid.volume;
        products -= Vector3{m.x * m.y, m.x * m.z, m.y * m.z} * solid.volume;
        solid.inertia = {squares.y + squares.z, squares.x + squares.z, squares.x + squares.y};
        // The off-diagonal entries of an inertia tensor are the negative products.
        solid.products = -products;
        return solid;
    }
    Bounds Extent() const override { return box; }

private:
    struct Plane
    {
        Vector3 normal;
        float offset;
    };

    // Static, since it runs before the members exist.
    static std::unique_ptr<btCollisionShape> MakeSolver(const Triangles& made)
    {
        auto shape = std::make_unique<btConvexHullShape>();
        // `false` puts off the bounds, which are then computed once for all points.
        for (const Vector3& point : made.points)
            shape->addPoint(ToBullet(point), false);
        shape->recalcLocalAabb();
        shape->setMargin(0); // else it is 4 cm fatter
        return shape;
    }

    // Has to stay above `box`, which is computed from it.
    Triangles triangles;
    Bounds box;
    std::vector<Plane> planes;
};
}

ShapePtr HullShape(const std::vector<Vector3>& points) { return std::make_shared<Hull>(HullAround(Outermost(points))); }
}
