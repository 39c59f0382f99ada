/*
 * Builds a box and a sphere in code and shares each among its users. BoxMesh and SphereMesh each
 * pass a static weak pointer and a builder to Shared, which runs the builder when no living mesh
 * is left. The weak pointer owns nothing, so a mesh goes with its last user and a later call
 * builds it anew.
 */
#include "Primitives.h"

#include "Mesh.h"

#include <numbers>

namespace engine
{
namespace
{
/// Keeps it for as long as somebody shows it.
template <class Make>
std::shared_ptr<Mesh> Shared(std::weak_ptr<Mesh>& kept, Make make)
{
    // Locking gives a counted owner, so the mesh can't vanish between the test and the return.
    std::shared_ptr<Mesh> mesh = kept.lock();
    if (!mesh)
        kept = mesh = make();
    return mesh;
}

std::shared_ptr<Mesh> MakeBox()
{
    std::vector<Vector3> points, normals;
    std::vector<std::uint32_t> corners;
    for (int axis = 0; axis < 3; ++axis)
        for (const float side : {-0.5f, 0.5f})
        {
            Vector3 normal, across, along;
            normal[axis] = side;
            across[(axis + 1) % 3] = 0.5f;
            // Turning this edge with the side reverses the corner order, so opposite faces are
            // both wound the same way as seen from outside.
            along[(axis + 2) % 3] = side > 0 ? 0.5f : -0.5f;
            const std::uint32_t first = std::uint32_t(points.size());
            for (const Vector3& corner : {-across - along, across - along, across + along, -across + along})
            {
                points.push_back(normal + corner);
                // The normal is half a unit long to place the face; doubling makes it 1.
                normals.push_back(normal * 2);
            }
            for (const std::uint32_t i : {0, 1, 2, 0, 2, 3})
                corners.push_back(first + i);
        }
    const auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(points);
    mesh->SetNormals(normals);
    mesh->SetTriangles(corners);
    return mesh;
}

std::shared_ptr<Mesh> MakeSphere()
{
    constexpr std::uint32_t rings = 12, sides = 24;
    std::vector<Vector3> normals;
    std::vector<std::uint32_t> corners;
    for (std::uint32_t ring = 0; ring <= rings; ++ring)
        for (std::uint32_t side = 0; side <= sides; ++side)
        {
            const float down = std::numbers::pi_v<float> * float(ring) / rings, round = 2 * std::numbers::pi_v<float> * float(side) / sides;
            normals.push_back({std::sin(down) * std::cos(round), std::cos(down), std::sin(down) * std::sin(round)});
            // The last ring and side only supply points for the cells before them; a cell here
            // would reach past the grid.
            if (ring == rings || side == sides)
                continue;
            // A row has 25 points, the last at the place of the first: ring 1, side 2 gives a = 27
            // and b = 52, one row below.
            const std::uint32_t a = ring * (sides + 1) + side, b = a + sides + 1;
            for (const std::uint32_t i : {a, a + 1, b + 1, a, b + 1, b})
                corners.push_back(i);
        }
    std::vector<Vector3> points;
    for (const Vector3& normal : normals)
        points.push_back(normal * 0.5f);
    const auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(points);
    mesh->SetNormals(normals);
    mesh->SetTriangles(corners);
    return mesh;
}
}

std::shared_ptr<Mesh> BoxMesh()
{
    static std::weak_ptr<Mesh> kept;
    return Shared(kept, MakeBox);
}

std::shared_ptr<Mesh> SphereMesh()
{
    static std::weak_ptr<Mesh> kept;
    return Shared(kept, MakeSphere);
}
}
