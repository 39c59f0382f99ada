#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SoftDot.h"

#include <cmath>
#include <numbers>

using namespace engine;

namespace Trevalo
{
namespace
{
enum class LampShape
{
    Halo,  ///< around the lamp
    Pool,  ///< on the ground below it
    Beam,  ///< on the ground ahead of a headlight
    Gleam, ///< reflection on a wet road
    Shop,  ///< behind the two windows beside a shop's door
};
void Describe(Names<LampShape>& names)
{
    names.Add<LampShape::Halo, LampShape::Pool, LampShape::Beam, LampShape::Gleam, LampShape::Shop>();
}

/// A renderer that doesn't count for its object's size: a car isn't as long as the beams of its headlights.
class LightOnThings : public Renderer
{
public:
    std::shared_ptr<Mesh> mesh;

    std::shared_ptr<Mesh> DrawnMesh() const override { return mesh; }
};

/// Fakes lamplight with translucent geometry: one mesh for all lamps of an object.
class Lamplight : public Component
{
public:
    LampShape shape = LampShape::Pool;
    std::vector<Vector3> places; ///< of the lamps, in local space
    std::vector<float> yaws;     ///< in degrees, only for shops
    Color color = Color::Hex(0xFFC978);
    float size = 5; ///< metres

    static void Describe(Fields<Lamplight>& fields)
    {
        fields.Add<&Lamplight::shape, &Lamplight::places, &Lamplight::yaws, &Lamplight::color, &Lamplight::size>();
    }

protected:
    void OnCreate() override
    {
        if (shape == LampShape::Shop)
            for (std::size_t i = 0; i < std::min(places.size(), yaws.size()); ++i)
                AddShop(places[i], yaws[i] * std::numbers::pi_v<float> / 180);
        else
            for (const Vector3& place : places)
                shape == LampShape::Pool ? AddPool(place) : shape == LampShape::Beam ? AddBeam(place) : AddSquare(place);
        auto mesh = std::make_shared<Mesh>();
        mesh->SetVertices(vertices);
        mesh->SetColors(colors);
        mesh->SetUv(uv);
        mesh->SetUv2(uv2);
        mesh->SetTriangles(corners);
        const Handle<LightOnThings> renderer = Object().Add<LightOnThings>();
        renderer->mesh = mesh;
        renderer->castsShadows = false;
        renderer->SetSharedMaterial(shape == LampShape::Halo    ? SoftDotMaterial("Particles/Add")
                                    : shape == LampShape::Gleam ? SoftDotMaterial("Light Gleam")
                                                                : std::make_shared<Material>("Light Pool"));
    }

private:
    void Add(const Vector3& at, float strength, Vector2 corner = {}, Vector2 more = {})
    {
        vertices.push_back(at);
        colors.push_back(color.WithAlpha(color.a * strength));
        uv.push_back(corner);
        uv2.push_back(more);
    }

    /// Rings, brightest in the middle.
    void AddPool(const Vector3& at)
    {
        constexpr int spokes = 10;
        const std::uint32_t first = std::uint32_t(vertices.size());
        Add(at, 1);
        for (const Vector2 ring : {Vector2{0.3f, 0.78f}, {0.6f, 0.3f}, {1, 0}})
            for (int i = 0; i < spokes; ++i)
            {
                const float angle = 2 * std::numbers::pi_v<float> * float(i) / spokes;
                Add(at + Vector3{std::sin(angle), 0, std::cos(angle)} * (size * ring.x), ring.y);
            }
        for (std::uint32_t i = 0; i < spokes; ++i)
        {
            const std::uint32_t next = (i + 1) % spokes;
            corners.insert(corners.end(), {first, first + 1 + i, first + 1 + next});
            for (std::uint32_t ring = 0; ring < 2; ++ring)
            {
                const std::uint32_t inner = first + 1 + ring * spokes, outer = inner + spokes;
                corners.insert(corners.end(), {inner + i, outer + i, outer + next, inner + i, outer + next, inner + next});
            }
        }
    }

    /// Grows wider and fainter with distance.
    void AddBeam(const Vector3& at)
    {
        const std::uint32_t first = std::uint32_t(vertices.size());
        constexpr float ahead[] = {0, 0.6f, 1, 0.85f, 0.4f, 0}, aside[] = {0, 0.62f, 1, 0.62f, 0};
        for (int i = 0; i < 6; ++i)
            for (int j = 0; j < 5; ++j)
            {
                const float way = 0.5f + size * float(i * i) / 25;
                // It rises a little, so that it never touches the road.
                Add(at + Vector3{float(j - 2) * (0.45f + way * 0.12f), way * 0.012f, way}, ahead[i] * aside[j]);
            }
        for (std::uint32_t i = 0; i < 5; ++i)
            for (std::uint32_t j = 0; j < 4; ++j)
            {
                const std::uint32_t at5 = first + i * 5 + j;
                corners.insert(corners.end(), {at5, at5 + 5, at5 + 6, at5, at5 + 6, at5 + 1});
            }
    }

    /// Brightest below the ceiling. Fades out before the posts at the sides, since shops differ in width.
    void AddShop(const Vector3& at, float yaw)
    {
        const Vector3 aside{std::cos(yaw), 0, -std::sin(yaw)};
        for (const float side : {-1.0f, 1.0f})
        {
            const std::uint32_t first = std::uint32_t(vertices.size());
            for (const Vector2 line : {Vector2{0.7f, 0.5f}, {1.3f, 1}, {2.7f, 1}, {3.5f, 0.3f}})
                for (const Vector2 row : {Vector2{0, 0.45f}, {size, 1}})
                    Add(at + aside * (side * line.x) + Vector3::Up() * row.x, line.y * row.y);
            for (std::uint32_t i = first; i < first + 6; i += 2)
                corners.insert(corners.end(), {i, i + 1, i + 3, i, i + 3, i + 2});
        }
    }

    /// A quad that the shader turns to the camera, or lays on the road in front of it. Its corners all start at the lamp; the last two
    /// vertices only enlarge the bounds.
    void AddSquare(const Vector3& at)
    {
        const std::uint32_t first = std::uint32_t(vertices.size());
        for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}})
            Add(at, 1, corner, {size, 0});
        corners.insert(corners.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        const float reach = shape == LampShape::Gleam ? 3 * size : size;
        for (const float side : {-reach, reach})
            Add(at + Vector3::One() * side, 0);
    }

    std::vector<Vector3> vertices;
    std::vector<Color> colors;
    std::vector<Vector2> uv, uv2;
    Mesh::Indices corners;
};

/// Keeps headlight beams from dipping into the road when a braking car lowers its nose.
class NeverBelowLevel : public Component
{
protected:
    void OnLateUpdate() override
    {
        const Vector3 ahead = Object().Parent()->Forward();
        Object().SetRotation(Quaternion::Look({ahead.x, std::max(ahead.y, 0.0f), ahead.z}));
    }
};

/// Rain streaks around the camera.
class RainStreaks : public Component
{
public:
    int count = 3200;

    static void Describe(Fields<RainStreaks>& fields) { fields.Add<&RainStreaks::count>(); }

protected:
    void OnCreate() override
    {
        std::vector<Vector3> vertices;
        std::vector<Vector2> uv;
        Mesh::Indices corners;
        for (int i = 0; i < count; ++i)
        {
            const auto part = [i](float step) { return 1000 * (std::fmod(float(i) * step, 1.0f) - 0.5f); };
            for (const Vector2 corner : {Vector2{-1, 0}, {0, 1}, {1, 0}})
            {
                corners.push_back(std::uint32_t(vertices.size()));
                vertices.push_back({part(0.7548777f), part(0.5698403f), part(0.3819660f)});
                uv.push_back(corner);
            }
        }
        auto mesh = std::make_shared<Mesh>();
        mesh->SetVertices(vertices);
        mesh->SetUv(uv);
        mesh->SetTriangles(corners);
        const Handle<MeshRenderer> renderer = Object().GetOrAdd<MeshRenderer>();
        renderer->SetSharedMesh(mesh);
        renderer->castsShadows = false;
        renderer->SetSharedMaterial(std::make_shared<Material>("Rain"));
    }
};

const Registered<Lamplight, NeverBelowLevel, RainStreaks> registered;
}
}
