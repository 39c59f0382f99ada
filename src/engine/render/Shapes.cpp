/*
 * Builds simple meshes in code and offers them to resource files as well. Sides collects vertices
 * and triangles: flat shapes add whole quads, while sphere and disc fill its lists directly. Each
 * public function keeps its mesh in a static shared pointer, so it is built on first call and
 * stays until the program ends. All callers get the same object, so a change to it reaches all of
 * them.
 */
#include "Shapes.h"

#include "Mesh.h"
#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"

#include <cmath>
#include <numbers>

namespace engine
{
namespace
{
// Maps the word under "shape" in a JSON file to one of the meshes below; an unknown word gives
// null.
const ResourceLoader<Mesh> loader({".json"}, [](const ResourceFile& file) -> std::shared_ptr<Mesh> {
    const std::string shape = Json::Parse({reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size()})["shape"].Text();
    return shape == "box"      ? BoxMesh()
           : shape == "sphere" ? SphereMesh()
           : shape == "square" ? SquareMesh()
           : shape == "fade"   ? FadeMesh()
           : shape == "disc"   ? DiscMesh()
                               : nullptr;
});

/// Builds a mesh from flat quads, whose corners run clockwise as seen from the front.
struct Sides
{
    std::vector<Vector3> vertices, normals;
    std::vector<Vector2> uv;
    std::vector<std::uint32_t> triangles;

    // Takes half edges: right and up reach from the centre to the rim. Their order decides the
    // front, because the normal is up × right: with right = x and up = y the quad faces −z.
    void Add(const Vector3& center, const Vector3& right, const Vector3& up)
    {
        // Read before the corners go in: a second quad starts at 4 and uses 4, 5, 6 and 4, 6, 7.
        const std::uint32_t first = std::uint32_t(vertices.size());
        vertices.insert(vertices.end(), {center - right - up, center - right + up, center + right + up, center + right - up});
        normals.insert(normals.end(), 4, Normalized(Cross(up, right)));
        uv.insert(uv.end(), {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
        triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    std::shared_ptr<Mesh> Make(const char* name) const
    {
        auto mesh = std::make_shared<Mesh>();
        mesh->name = name;
        mesh->SetVertices(vertices);
        mesh->SetNormals(normals);
        mesh->SetUv(uv);
        mesh->SetTriangles(triangles);
        return mesh;
    }
};

std::shared_ptr<Mesh> MakeSphere()
{
    constexpr int rings = 12;
    constexpr int columns = 20;
    Sides sides;
    for (int ring = 0; ring <= rings; ++ring)
        for (int column = 0; column <= columns; ++column)
        {
            // Runs from the top pole to the bottom one. The last column repeats the place of the
            // first, but with a u of 1 instead of 0, so the texture closes without running
            // backwards.
            const float polar = std::numbers::pi_v<float> * float(ring) / rings;
            const float around = 2 * std::numbers::pi_v<float> * float(column) / columns;
            const Vector3 normal{std::sin(polar) * std::cos(around), std::cos(polar), std::sin(polar) * std::sin(around)};
            sides.vertices.push_back(normal * 0.5f);
            sides.normals.push_back(normal);
            sides.uv.push_back({float(column) / columns, 1 - float(ring) / rings});
            // A row has 21 points, so at + columns + 2 is one row down and one column on: the
            // first cell uses 0, 1, 22 and 0, 22, 21.
            const std::uint32_t at = std::uint32_t(ring * (columns + 1) + column);
            if (ring < rings && column < columns)
                sides.triangles.insert(sides.triangles.end(), {at, at + 1, at + columns + 2, at, at + columns + 2, at + columns + 1});
        }
    return sides.Make("sphere");
}
}

std::shared_ptr<Mesh> BoxMesh()
{
    static const std::shared_ptr<Mesh> mesh = [] {
        constexpr Vector3 x{0.5f, 0, 0}, y{0, 0.5f, 0}, z{0, 0, 0.5f};
        Sides sides;
        // Opposite faces flip one edge, which turns the normal outwards.
        sides.Add(-z, x, y);
        sides.Add(z, -x, y);
        sides.Add(-x, -z, y);
        sides.Add(x, z, y);
        sides.Add(y, x, z);
        sides.Add(-y, x, -z);
        return sides.Make("box");
    }();
    return mesh;
}

std::shared_ptr<Mesh> SphereMesh()
{
    static const std::shared_ptr<Mesh> mesh = MakeSphere();
    return mesh;
}

std::shared_ptr<Mesh> SquareMesh()
{
    static const std::shared_ptr<Mesh> mesh = [] {
        Sides sides;
        sides.Add({}, {0.5f, 0, 0}, {0, 0.5f, 0});
        return sides.Make("square");
    }();
    return mesh;
}

std::shared_ptr<Mesh> DiscMesh()
{
    static const std::shared_ptr<Mesh> mesh = [] {
        constexpr std::uint32_t steps = 48;
        Sides sides;
        for (std::uint32_t i = 0; i < steps; ++i)
        {
            // The negative angle makes the rim run clockwise as seen from −z, like the corners of
            // the quads.
            const float around = -2 * std::numbers::pi_v<float> * float(i) / steps;
            sides.vertices.push_back({std::cos(around) / 2, std::sin(around) / 2, 0});
            sides.uv.push_back({sides.vertices.back().x + 0.5f, sides.vertices.back().y + 0.5f});
            // A fan from rim point 0, without a centre point: 48 points give 46 triangles, from 0,
            // 1, 2 to 0, 46, 47.
            if (i >= 2)
                sides.triangles.insert(sides.triangles.end(), {0, i - 1, i});
        }
        sides.normals.assign(steps, -Vector3::Forward());
        return sides.Make("disc");
    }();
    return mesh;
}

std::shared_ptr<Mesh> FadeMesh()
{
    static const std::shared_ptr<Mesh> mesh = [] {
        // Opacity is set at the corners and blended evenly between them, so the curve needs many
        // narrow strips.
        constexpr int columns = 64;
        Sides sides;
        std::vector<Color> colors;
        for (int i = 0; i < columns; ++i)
        {
            const float left = float(i) / columns, right = float(i + 1) / columns;
            sides.Add({(left + right) / 2 - 0.5f, 0, 0}, {0.5f / columns, 0, 0}, {0, 0.5f, 0});
            const auto at = [](float x) {
                // Full up to 0.2, then a smooth fall to 0 at 1: x = 0.6 gives way = 0.5 and an
                // opacity of 0.5.
                const float way = std::max(x - 0.2f, 0.0f) / 0.8f;
                return Color{1, 1, 1, 1 - way * way * (3 - 2 * way)};
            };
            // In the corner order of Sides::Add: two on the left, then two on the right.
            colors.insert(colors.end(), {at(left), at(left), at(right), at(right)});
        }
        const std::shared_ptr<Mesh> made = sides.Make("fade");
        made->SetColors(colors);
        return made;
    }();
    return mesh;
}
}
