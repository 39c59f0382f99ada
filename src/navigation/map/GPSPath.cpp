/*
 * Draws the route as a flat ribbon in a mesh of fixed size. OnCreate builds the triangles once;
 * after that, UpdatePath only moves the vertices, when the route changes or the vehicle's progress
 * has changed by more than a metre. Ribbon widens the guidance's points to pairs of vertices,
 * which are then scaled if they are for a map.
 */
#include "GPSPath.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "navigation/guidance/TrafficGPS.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<GPSPath> registered;
constexpr float longestCorner = 3; ///< length of a mitred corner at most, in half widths
}

void GPSPath::Describe(Fields<GPSPath>& fields)
{
    fields.Add<&GPSPath::chunkCount, &GPSPath::isMap, &GPSPath::modifier, &GPSPath::halfWidth>();
}

void GPSPath::OnCreate()
{
    const int count = std::max(2, chunkCount);
    mesh = std::make_shared<Mesh>();
    mesh->name = "GPS path";
    mesh->SetVertices(std::vector<Vector3>(std::size_t(2 * count)));
    std::vector<Vector2> uv;
    Mesh::Indices corners;
    for (std::uint32_t i = 0; i < std::uint32_t(count); ++i)
    {
        uv.insert(uv.end(), {{0, float(i % 2)}, {1, float(i % 2)}});
        // Two triangles join each pair of vertices to the next, and the last pair has none. Three
        // pairs give 0 2 1, 1 2 3, 2 4 3 and 3 4 5.
        if (const std::uint32_t v = 2 * i; i + 1 < std::uint32_t(count))
            corners.insert(corners.end(), {v, v + 2, v + 1, v + 1, v + 2, v + 3});
    }
    mesh->SetUv(uv);
    mesh->SetTriangles(corners);
    Get<MeshRenderer>()->SetSharedMesh(mesh);
    if (const Handle<TrafficGPS> gps = TrafficGPS::Instance())
        On(gps->onPatchChanged, &GPSPath::UpdatePath);
}

std::vector<Vector3> GPSPath::Ribbon(std::span<const Vector3> all, float halfWidth)
{
    std::vector<Vector3> points;
    // Points that coincide would give a direction without length, and so no side to widen towards.
    std::ranges::unique_copy(all, std::back_inserter(points), [](const Vector3& a, const Vector3& b) { return Distance(a, b) < 0.01f; });
    if (points.size() < 2)
        return {};
    std::vector<Vector3> vertices;
    for (std::size_t i = 0; i < points.size(); ++i)
    {
        const Vector3 in = Normalized(points[i] - points[i == 0 ? 0 : i - 1]);
        const Vector3 out = i + 1 < points.size() ? Normalized(points[i + 1] - points[i]) : in;
        const Vector3 way = Normalized(i == 0 ? out : in + out);
        const Vector3 side = Cross(Vector3::Up(), way);
        const float cosine = i == 0 ? 1 : Dot(way, in); // of half the bend
        // Dividing by the cosine keeps the ribbon's width through a bend: at 90 degrees, half the
        // bend is 45 and the offset is 1.41 half widths. From about 141 degrees the limit of 3
        // holds, and a cosine of 0 never divides.
        const Vector3 offset = side * (halfWidth * std::min(longestCorner, cosine > 0 ? 1 / cosine : longestCorner));
        vertices.insert(vertices.end(), {points[i] - offset, points[i] + offset});
    }
    return vertices;
}

/// Rebuilds the ribbon as the vehicle moves on, since it begins there.
void GPSPath::OnUpdate()
{
    const Handle<TrafficGPS> gps = TrafficGPS::Instance();
    if (gps && std::abs(gps->Progress() - shownProgress) > 1)
        UpdatePath();
}

/// Rebuilds the ribbon. Vertices that the route doesn't need repeat the last ones, and show nothing.
void GPSPath::UpdatePath()
{
    const Handle<TrafficGPS> gps = TrafficGPS::Instance();
    if (!mesh || !gps)
        return;
    shownProgress = gps->Progress();
    std::vector<Vector3> points = gps->PathPoints();
    // The triangles refer to a fixed number of vertices, so a longer route is cut off at its far
    // end.
    points.resize(std::min(points.size(), mesh->Vertices().size() / 2));
    std::vector<Vector3> vertices = Ribbon(points, halfWidth);
    // Ribbon works in metres, so this scales the width along with the places.
    if (isMap)
        for (Vector3& vertex : vertices)
            vertex = {vertex.x * modifier, vertex.z * modifier, 0};
    // With fewer than two points there is no ribbon, and all vertices collapse into the origin.
    vertices.resize(mesh->Vertices().size(), vertices.empty() ? Vector3() : vertices.back());
    if (vertices.size() > 2 && !points.empty()) // repeats the last pair
        for (std::size_t i = 2 * points.size(); i + 1 < vertices.size(); i += 2)
            std::copy_n(vertices.begin() + std::ptrdiff_t(i) - 2, 2, vertices.begin() + std::ptrdiff_t(i));
    mesh->SetVertices(vertices);
}
}
