/*
 * Draws small ground cover ahead of the camera as one mesh, rebuilt when the view has moved or
 * turned far enough. The ground is divided into square cells. A rebuild walks the cells in reach,
 * takes their things from a cache or grows them with rays cast at the ground, and appends their
 * triangles to shared lists. A cell's random numbers are seeded by its coordinates alone, so one
 * that was dropped from the cache grows back the same on unchanged ground.
 */
#include "engine/data/Random.h"
#include "engine/math/Approach.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SurfaceMaterial.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"

#include <array>
#include <cmath>
#include <numbers>

using namespace engine;

namespace Trevalo
{
namespace
{
// Must be a power of two, since Find() masks with it. It must also exceed the cells drawn across:
// 24 m of reach is 6 cells to either side, 13 in all, so no two cells of one rebuild compete for a
// slot.
constexpr int cells = 16;        ///< along each side of the cached square
constexpr float cellSize = 4;    ///< metres
constexpr float farthest = 24;   ///< metres from the camera, at full detail
constexpr float sideways = 0.5f; ///< cosine of the angle to the line of sight beyond which things are off-screen

/// Tufts, flowers, pebbles and leaves around the camera, chosen by the ground's material. A place always gets the same ones.
class Growth : public Component
{
protected:
    void OnCreate() override
    {
        // Rays pass through what moves, through zones and through water, so that nothing grows on
        // a parked car.
        layers =
            ~Layers::Current().Mask({"Vehicle", "Wheel", "Wheels", "TrafficCar", "Person", "Fallen", "Zone", "WaterSurface", "Camera"});
        const Handle<MeshRenderer> renderer = Object().GetOrAdd<MeshRenderer>();
        renderer->castsShadows = false;
        renderer->SetSharedMesh(mesh);
        renderer->SetSharedMaterial(std::make_shared<Material>("Standard"));
    }

    void OnLateUpdate() override
    {
        const Handle<Camera> camera = Camera::Main();
        if (!camera)
            return;
        const Vector3 eye = camera->Position(), ahead = camera->Object().Forward();
        const Vector2 way = Normalized(Vector2{ahead.x, ahead.z});
        // A cosine of 0.98 is a turn of about 11 degrees. Looking up or down doesn't count, and a
        // change of detail shows only at the next rebuild.
        if (Distance(eye, shownFrom) < 2 && Dot(way, shownAlong) > 0.98f)
            return;
        shownFrom = eye;
        shownAlong = way;
        // Detail above 1 is cut off, because the cache has no room for a longer reach.
        Show(eye, way, farthest * std::min(Quality::Current().Detail(), 1.0f));
    }

private:
    enum class Kind
    {
        Tuft,
        Flower,
        Pebble,
        Leaf,
    };
    struct Thing
    {
        Vector3 place;
        Kind kind;
        float size;
        float turn;
        Color color;
    };
    struct Cell
    {
        // No real cell lies at INT_MAX, so an unused slot never passes for a grown one.
        int x = INT_MAX, z = INT_MAX;
        std::vector<Thing> things;
    };

    void Show(const Vector3& eye, const Vector2& way, float reach)
    {
        vertices.clear();
        normals.clear();
        colors.clear();
        corners.clear();
        // Rounds down rather than towards zero, or the cells on both sides of zero would merge: x
        // = -3 belongs to cell -1.
        const int x = int(std::floor(eye.x / cellSize)), z = int(std::floor(eye.z / cellSize)), wide = int(std::ceil(reach / cellSize));
        for (int i = x - wide; i <= x + wide; ++i)
            for (int j = z - wide; j <= z + wide; ++j)
            {
                const Vector2 aside{(float(i) + 0.5f) * cellSize - eye.x, (float(j) + 0.5f) * cellSize - eye.z};
                const float away = Length(aside);
                // Judged by the cell's centre. Within 8 m the direction is ignored, since part of
                // a cell can be in view while its centre is not.
                if (away < reach && (away < 2 * cellSize || Dot(aside, way) > sideways * away))
                    for (const Thing& thing : Find(i, j).things)
                        Add(thing);
            }
        mesh->SetVertices(vertices);
        mesh->SetNormals(normals);
        mesh->SetColors(colors);
        mesh->SetTriangles(corners);
    }

    // The reference holds only until another cell takes over the slot, so use it at once.
    const Cell& Find(int x, int z)
    {
        // The mask works for negative coordinates too: -1 and 15 both land in slot 15, which is
        // why the stored coordinates are compared.
        Cell& cell = square[std::size_t(x & (cells - 1))][std::size_t(z & (cells - 1))];
        if (cell.x == x && cell.z == z)
            return cell;
        cell = {x, z, {}};
        // Unsigned, so that large products wrap around instead of overflowing.
        RandomSource random(std::uint32_t(x) * 73856093u ^ std::uint32_t(z) * 19349663u);
        const int count = random.Int(1, 9); // thick here, thin there
        // Braces evaluate from left to right, which fixes which random number becomes x and which
        // z.
        for (int i = 0; i < count; ++i)
            Grow(cell, {(float(x) + random.Unit()) * cellSize, 0, (float(z) + random.Unit()) * cellSize}, random);
        return cell;
    }

    void Grow(Cell& cell, Vector3 place, RandomSource& random)
    {
        // The ray runs from a height of 40 m down to -10 m; ground outside that range stays bare.
        place.y = 40;
        const std::optional<Hit> ground = World::Current().Get<Physics>().Raycast({place, -Vector3::Up()}, 50, layers, Triggers::Ignore);
        // The sea level counts at the moment of growing: things in a cached cell stay when the
        // water rises later.
        if (!ground || !ground->collider->material || ground->point.y < Environment::Current().seaLevel + 0.1f)
            return;
        const std::string& surface = ground->collider->material->name;
        const float chance = random.Unit(), size = random.Range(0.7f, 1.3f), turn = random.Range(0, 6.28f);
        const auto add = [&](Kind kind, float metres, unsigned color) {
            cell.things.push_back({ground->point, kind, metres * size, turn, Color::Hex(color)});
        };
        constexpr std::array<unsigned, 4> petals{0xF4E6A0, 0xF2F0E6, 0xE0567A, 0xE8B33A}, stones{0xB9A27C, 0xC9BBA0, 0x9C8C74, 0xE9DCC4},
            leaves{0xC9A03A, 0xB5683F, 0x8A9A5B, 0xA9713A};
        const auto any = [&](const auto& from) { return from[std::size_t(random.Int(0, int(from.size())))]; };
        // One roll is held against rising limits: on grass 0.3 gives a light tuft, 0.85 a flower
        // and 0.95 a pebble. On sand, rolls from 0.56 up leave the spot bare, as do those from
        // 0.15 up on paving. Surfaces not named here grow nothing.
        if (surface == "grass")
            chance < 0.8f    ? add(Kind::Tuft, 0.4f, chance < 0.4f ? 0xA4C25E : 0x8BAE4E)
            : chance < 0.94f ? add(Kind::Flower, 0.4f, any(petals))
                             : add(Kind::Pebble, 0.16f, 0xB4AC9C);
        else if (surface == "sand")
            chance < 0.5f ? add(Kind::Pebble, 0.12f, any(stones)) : chance < 0.56f ? add(Kind::Tuft, 0.4f, 0xC2BA6E) : void();
        else if (surface == "gravel")
            add(Kind::Pebble, 0.1f, any(stones));
        else if (surface == "cobbles" || surface == "pavement")
            chance < 0.15f ? add(Kind::Leaf, 0.15f, any(leaves)) : void();
    }

    void Add(const Thing& thing)
    {
        // Outlines are given around the thing's own turn, in multiples of its size: height 1 on a
        // tuft of 0.4 m is 0.4 m above the ground.
        const auto around = [&](float angle, float radius, float height) {
            return thing.place + Vector3{std::sin(thing.turn + angle) * radius, height, std::cos(thing.turn + angle) * radius} * thing.size;
        };
        constexpr float third = 2 * std::numbers::pi_v<float> / 3;
        const Color dark = (thing.color * 0.78f).WithAlpha(1);
        switch (thing.kind)
        {
        case Kind::Tuft:
            // Four blades about a quarter turn apart, leaning outwards, every other one shorter.
            // Their feet go slightly below the ground, so that no gap shows on a slope.
            for (int i = 0; i < 4; ++i)
                AddTriangle(around(float(i) * 1.6f - 0.55f, 0.2f, -0.02f), around(float(i) * 1.6f, 0.5f, i % 2 ? 0.75f : 1),
                            around(float(i) * 1.6f + 0.55f, 0.2f, -0.02f), dark, thing.color);
            break;
        case Kind::Flower:
        {
            const Color stem = Color::Hex(0x6F9440);
            for (int i = 0; i < 2; ++i)
                AddTriangle(around(float(i) * 3 - 0.6f, 0.15f, -0.02f), around(float(i) * 3, 0.3f, 0.6f),
                            around(float(i) * 3 + 0.6f, 0.15f, -0.02f), stem, stem);
            // Three triangles rise from the rim to a shared tip and form the blossom.
            for (int i = 0; i < 3; ++i)
                AddTriangle(around(float(i) * third, 0.24f, 0.8f), around(0, 0, 1), around(float(i + 1) * third, 0.24f, 0.8f), thing.color,
                            thing.color);
            break;
        }
        case Kind::Pebble:
            for (int i = 0; i < 3; ++i)
                AddTriangle(around(float(i) * third, 0.7f, -0.05f), around(0, 0.15f, 0.55f), around(float(i + 1) * third, 0.7f, -0.05f),
                            dark, thing.color);
            break;
        case Kind::Leaf:
            // The two halves share an edge and differ in shade, which makes the leaf look folded.
            AddTriangle(around(0, 0.9f, 0.15f), around(2.6f, 0.7f, 0.25f), around(3.7f, 0.7f, 0.15f), thing.color, dark);
            AddTriangle(around(0, 0.9f, 0.15f), around(3.7f, 0.7f, 0.15f), around(5, 0.5f, 0.3f), thing.color, thing.color);
            break;
        }
    }

    void AddTriangle(const Vector3& a, const Vector3& top, const Vector3& b, const Color& foot, const Color& tip)
    {
        const Vector3 side = Normalized(Cross(top - a, b - a));
        // Without this, upright blades would be lit like walls. A vertical face gets a normal only
        // 14 degrees from straight up, while flatter faces keep more of their own slope.
        const Vector3 normal = Normalized(side + Vector3::Up() * (side.y > 0.3f ? 1.0f : 4.0f)); // lights blades like the ground
        for (const Vector3& corner : {a, top, b})
        {
            // Taken before the vertex is added, so the size is that vertex's index. Corners aren't
            // shared, since each triangle has its own normal.
            corners.push_back(std::uint32_t(vertices.size()));
            vertices.push_back(corner);
            normals.push_back(normal);
        }
        colors.insert(colors.end(), {foot, tip, foot});
    }

    std::array<std::array<Cell, cells>, cells> square;
    std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
    std::vector<Vector3> vertices, normals;
    std::vector<Color> colors;
    Mesh::Indices corners;
    LayerMask layers = 0;
    // So far away that the first update with a camera builds the mesh.
    Vector3 shownFrom{1e6f, 0, 0};
    Vector2 shownAlong;
};

const Registered<Growth> registered;
}
}
