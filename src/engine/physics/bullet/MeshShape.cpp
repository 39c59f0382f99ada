/*
 * Makes collision shapes from a render mesh. A call of MeshShape first looks in the cache; on a
 * miss it scales the triangles and makes either one convex hull or, through Assembled, hulls for
 * the solid parts and a triangle shape for the rest. The triangle shape answers rays and sweeps by
 * asking Bullet's bounding volume tree for candidates and testing each one exactly, while the
 * joined shape passes queries on to its parts. In both, an accepted hit shortens hit.distance, so
 * the nearest hit wins whatever the order of the tests.
 */
#include "Blocks.h"
#include "Shape.h"
#include "ToBullet.h"
#include "engine/render/Mesh.h"

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>

#include <map>
#include <tuple>

namespace engine
{
namespace
{
Triangles Scaled(const Mesh& mesh, const Vector3& scale)
{
    Triangles made;
    for (const Vector3& vertex : mesh.Vertices())
        made.points.push_back(Scale(vertex, scale));
    // An odd number of negative factors turns the triangles inside out. As surfaces are one-sided,
    // two corners are swapped to turn them back: a scale of (-1, 1, 1) reads the corners in the
    // order 0, 2, 1.
    const bool mirrored = scale.x * scale.y * scale.z < 0;
    for (std::size_t submesh = 0; submesh < mesh.SubmeshCount(); ++submesh)
    {
        const Mesh::Indices& from = mesh.Triangles(submesh);
        // Indices left over after the last full triangle are dropped: 5 indices give one triangle.
        for (std::size_t i = 0; i + 2 < from.size(); i += 3)
            for (const int corner : {0, mirrored ? 2 : 1, mirrored ? 1 : 2})
                made.corners.push_back(int(from[i + corner]));
    }
    return made;
}

/// Calls `use(triangle)` for every triangle that a query of the bounding volume tree finds.
template <class Use>
struct Visitor final : btNodeOverlapCallback
{
    explicit Visitor(Use use) : use(use) {}
    void processNode(int, int triangle) override { use(std::size_t(triangle)); }
    Use use;
};

// A one-sided triangle surface. Bullet reads the points and corners where they lie, so they must
// not change or move while the shape exists.
class Loose final : public Shape
{
public:
    // Needs at least one point, since it takes the address of the first. Each object keeps a
    // pointer to the one before it; moving the unique_ptrs afterwards leaves the objects
    // themselves in place.
    static ShapePtr Make(std::unique_ptr<Triangles> made)
    {
        auto access = std::make_unique<btTriangleIndexVertexArray>(int(made->Count()), made->corners.data(), 3 * int(sizeof(int)),
                                                                   int(made->points.size()), &made->points[0].x, int(sizeof(Vector3)));
        auto solver = std::make_unique<btBvhTriangleMeshShape>(access.get(), true);
        // Without a margin, the mesh collides at its triangles and not at a skin around them.
        solver->setMargin(0);
        return std::make_shared<Loose>(std::move(made), std::move(access), std::move(solver));
    }
    // The base takes the solver's shape first, so the tree can be fetched from it. The box reads
    // the member because `made` is empty by then, which relies on `triangles` being declared
    // before `box`.
    Loose(std::unique_ptr<Triangles> made, std::unique_ptr<btTriangleIndexVertexArray> access,
          std::unique_ptr<btBvhTriangleMeshShape> solver)
        : Shape(std::move(solver)), triangles(std::move(made)), access(std::move(access)),
          tree(static_cast<btBvhTriangleMeshShape&>(ForSolver()).getOptimizedBvh()), box(triangles->Extent())
    {
    }

    bool Raycast(const Ray& ray, SurfaceHit& hit) const override
    {
        float from, to;
        if (!Clip(box, ray, 0, hit.distance, from, to))
            return false;
        bool found = false;
        Visitor visitor(
            [&](std::size_t i) { found |= RayTriangle(ray, triangles->At(i, 0), triangles->At(i, 1), triangles->At(i, 2), hit); });
        // The tree gets only the part of the ray inside the box, but each triangle is tested with
        // the whole ray, so distances still count from its origin.
        tree->reportRayOverlappingNodex(&visitor, ToBullet(ray.At(from)), ToBullet(ray.At(to)));
        return found;
    }

    bool Sweep(const Ray& ray, float radius, SurfaceHit& hit) const override
    {
        float from, to;
        if (!Clip(box, ray, radius, hit.distance, from, to))
            return false;
        bool found = false;
        Visitor visitor([&](std::size_t i) {
            const Vector3 &a = triangles->At(i, 0), &b = triangles->At(i, 1), &c = triangles->At(i, 2);
            // Nothing can be nearer than a touch at the start, so the remaining triangles are
            // skipped after one. The sweep itself runs only for a triangle that the sphere doesn't
            // touch yet.
            if (!hit.fromStart)
                found |= TouchesTriangle(ray.origin, radius, a, b, c, hit) || SweepTriangle(ray, radius, a, b, c, hit);
        });
        // The tree holds the bare triangles' boxes, so the cast must be as wide as the sphere.
        const btVector3 around(radius, radius, radius);
        tree->reportBoxCastOverlappingNodex(&visitor, ToBullet(ray.At(from)), ToBullet(ray.At(to)), -around, around);
        return found;
    }

    Vector3 Straighten(int triangle, const Vector3& point, const Vector3& normal) const override
    {
        const auto face = [this](std::size_t i) {
            return Normalized(Cross(triangles->At(i, 1) - triangles->At(i, 0), triangles->At(i, 2) - triangles->At(i, 0)));
        };
        const Vector3 front = face(std::size_t(triangle));
        // The contact may be on the back of the triangle, so the face's normal is turned to the
        // side of the given one.
        const Vector3 straight = Dot(front, normal) < 0 ? -front : front;
        // A normal within about 1.8 degrees of the face's needs no correction, and a triangle
        // without area has no normal to offer.
        if (Dot(straight, normal) > 0.9995f || front == Vector3())
            return normal;
        // If the surface continues or rises on the side to which the normal leans, this isn't an outer edge: use the face's normal.
        constexpr float step = 0.01f;
        const Vector3 beside = point + Normalized(ProjectOnPlane(normal, straight)) * step;
        bool goesOn = false;
        Visitor visitor([&](std::size_t i) {
            const Vector3 &a = triangles->At(i, 0), &b = triangles->At(i, 1), &c = triangles->At(i, 2);
            const Vector3 nearest = ClosestOnTriangle(beside, a, b, c);
            // Beside a flat joint the nearest point is `beside` itself, so the surface goes on. At
            // a right-angled drop it is the edge, 0.01 away: the squared distance 0.0001 exceeds
            // 0.00009 and the normal stays. A surface that rises gives a negative height, which
            // passes the first test.
            goesOn |= Dot(beside - nearest, straight) < step * 0.2f && SquaredLength(beside - nearest) < step * step * 0.9f;
        });
        const btVector3 around(step, step, step), middle = ToBullet(beside);
        tree->reportAabbOverlappingNodex(&visitor, middle - around, middle + around);
        return goesOn ? straight : normal;
    }

    Solid Weigh() const override
    {
        Solid solid = BoxShape(box.Size())->Weigh(); // triangles have no volume: use their bounding box
        solid.center = box.center;
        return solid;
    }
    Bounds Extent() const override { return box; }

private:
    std::unique_ptr<Triangles> triangles;
    std::unique_ptr<btTriangleIndexVertexArray> access; ///< through which the solver reads the triangles in place
    // Belongs to the solver's shape in the base, so it isn't freed here.
    btOptimizedBvh* tree;
    Bounds box;
};

/// Several shapes joined into one. At most one is a triangle mesh, which comes last.
class Joined final : public Shape
{
public:
    // `made` must not be empty, as the box starts from the first part. The base reads the list
    // before it is moved into `parts`.
    explicit Joined(std::vector<ShapePtr> made) : Shape(ForSolver(made)), parts(std::move(made)), box(parts.front()->Extent())
    {
        for (const ShapePtr& part : parts)
            box.Enclose(part->Extent());
    }

    bool Raycast(const Ray& ray, SurfaceHit& hit) const override
    {
        bool found = false;
        for (const ShapePtr& part : parts)
            found |= part->Raycast(ray, hit);
        return found;
    }
    bool Sweep(const Ray& ray, float radius, SurfaceHit& hit) const override
    {
        bool found = false;
        for (const ShapePtr& part : parts)
            found |= !hit.fromStart && part->Sweep(ray, radius, hit);
        return found;
    }
    Vector3 Straighten(int triangle, const Vector3& point, const Vector3& normal) const override
    {
        // The triangle's number means something only to the mesh, which is the last part.
        return parts.back()->Straighten(triangle, point, normal);
    }
    Solid Weigh() const override
    {
        Solid all;
        for (const ShapePtr& part : parts)
            all = all + part->Weigh();
        return all;
    }
    Bounds Extent() const override { return box; }
    std::span<const ShapePtr> Parts() const override { return parts; }

private:
    static std::unique_ptr<btCollisionShape> ForSolver(const std::vector<ShapePtr>& parts)
    {
        auto solver = std::make_unique<btCompoundShape>(true, int(parts.size()));
        // The parts share one set of axes, so none needs an offset. The compound keeps plain
        // pointers to their solver shapes, which `parts` keeps alive.
        for (const ShapePtr& part : parts)
            solver->addChildShape(btTransform::getIdentity(), &part->ForSolver());
        return solver;
    }

    std::vector<ShapePtr> parts;
    Bounds box;
};

// Null if there is neither a solid nor a triangle. A single part is returned as it is, without a
// compound around it.
ShapePtr Assembled(Blocks blocks)
{
    std::vector<ShapePtr> parts;
    for (const std::vector<Vector3>& solid : blocks.solids)
        parts.push_back(HullShape(solid));
    if (blocks.skin.Count() > 0)
        parts.push_back(Loose::Make(std::make_unique<Triangles>(std::move(blocks.skin))));
    return parts.empty() ? nullptr : parts.size() == 1 ? parts.front() : std::make_shared<Joined>(std::move(parts));
}

// Weak on both sides, so that the cache keeps neither shapes nor meshes alive.
struct Cached
{
    std::weak_ptr<const Shape> shape;
    std::weak_ptr<Mesh> mesh;
};
}

ShapePtr MeshShape(const std::shared_ptr<Mesh>& mesh, const Vector3& scale, MeshForm form)
{
    using Key = std::tuple<const Mesh*, std::uint32_t, float, float, float, MeshForm>;
    static std::map<Key, Cached> cache;
    if (!mesh || mesh->Vertices().empty())
        return nullptr;
    // Adds an empty entry on a miss. The version is part of the key, so a mesh with a new version
    // gets a new shape while users of the old one keep theirs.
    Cached& place = cache[{mesh.get(), mesh->Version(), scale.x, scale.y, scale.z, form}];
    if (ShapePtr shape = place.shape.lock(); shape && place.mesh.lock() == mesh) // not a new mesh at the address of an old one
        return shape;
    // The new entry has no shape yet and would count as expired, so it is spared. Erasing other
    // entries of a map leaves the reference to it valid.
    std::erase_if(cache, [&](const auto& entry) { return &entry.second != &place && entry.second.shape.expired(); });
    Triangles triangles = Scaled(*mesh, scale);
    const ShapePtr made = form == MeshForm::Hull
                              ? HullShape(triangles.points)
                              : Assembled(form == MeshForm::Blocks ? TakeApart(std::move(triangles)) : Blocks{{}, std::move(triangles)});
    // A null result leaves the entry expired, so the next call tries again.
    place = {made, mesh};
    return made;
}
}
