/*
 * Collects lines during a frame and shows them as thin strips in one mesh. The static shapes all
 * come down to Line, which applies the shared matrix and passes both ends to the one DebugLines
 * object. Add empties the lists at the first line of a new frame, and DrawnMesh fills the mesh
 * from them, so a line has to be requested again in each frame.
 */
#include "DebugLines.h"

#include "Mesh.h"
#include "engine/object/World.h"

namespace engine
{
namespace
{
constexpr float thickness = 0.02f; ///< metres

/// Any direction at right angles to this one.
Vector3 Across(const Vector3& way)
{
    // The cross product with a nearly parallel vector would be close to zero, so steep lines use
    // Right instead of Up.
    return Normalized(Cross(way, std::abs(way.y) < 0.9f * Length(way) ? Vector3::Up() : Vector3::Right()));
}
}

bool DebugLines::enabled = false;
Color DebugLines::color{1, 1, 0, 1};
Matrix4 DebugLines::matrix;

void DebugLines::Line(const Vector3& from, const Vector3& to)
{
    if (enabled)
        World::Current().Only<DebugLines>()->Add(matrix.Point(from), matrix.Point(to));
}

void DebugLines::Quad(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d)
{
    Line(a, b);
    Line(b, c);
    Line(c, d);
    Line(d, a);
}

void DebugLines::Box(const Bounds& box)
{
    const Vector3 a = box.Min(), b = box.Max();
    // Four edges below, four above and four uprights make the twelve of a box.
    Quad(a, {b.x, a.y, a.z}, {b.x, a.y, b.z}, {a.x, a.y, b.z});
    Quad({a.x, b.y, a.z}, {b.x, b.y, a.z}, b, {a.x, b.y, b.z});
    for (const float x : {a.x, b.x})
        for (const float z : {a.z, b.z})
            Line({x, a.y, z}, {x, b.y, z});
}

void DebugLines::Arrow(const Vector3& from, const Vector3& to)
{
    const Vector3 way = to - from;
    const Vector3 side = Across(way);
    Line(from, to);
    // `side` has length 1, so it is scaled with the arrow: at 5 m, the strokes of the head go 1 m
    // back and 0.5 m out.
    for (const float s : {-0.1f, 0.1f})
        Line(to, to - way * 0.2f + side * (s * Length(way)));
}

void DebugLines::OnCreate()
{
    mesh = std::make_shared<engine::Mesh>();
    SetSharedMaterial(std::make_shared<engine::Material>("Vertex Color"));
}

/// Two thin strips across each other, to be seen from all sides.
void DebugLines::Add(const Vector3& from, const Vector3& to)
{
    // Clearing keeps the memory, so later frames seldom need to allocate.
    if (frame != GameTime().Frame())
    {
        frame = GameTime().Frame();
        vertices.clear();
        colors.clear();
        corners.clear();
    }
    const Vector3 way = to - from;
    const Vector3 side = Across(way);
    // Both offsets are at right angles to the line and to each other. Half the thickness on either
    // side makes a strip 2 cm wide.
    for (const Vector3& across : {side * (thickness / 2), Normalized(Cross(way, side)) * (thickness / 2)})
    {
        const std::uint32_t first = std::uint32_t(vertices.size());
        vertices.insert(vertices.end(), {from - across, from + across, to + across, to - across});
        colors.insert(colors.end(), 4, color);
        // Two triangles share the diagonal from the first to the third corner. `first` shifts the
        // indices past the strips already in the list.
        corners.insert(corners.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
}

std::shared_ptr<Mesh> DebugLines::DrawnMesh() const
{
    // Without a line in this frame the lists still hold old ones, which must not be drawn again.
    if (frame != GameTime().Frame())
        return nullptr;
    mesh->SetVertices(vertices);
    mesh->SetColors(colors);
    mesh->SetTriangles(corners);
    return mesh;
}
}
