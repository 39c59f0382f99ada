/*
 * Turns lists of places and sizes into one mesh of flat marks when the component is created, and
 * gives it to the object's renderer. A mark is appended to a Net through one lambda that fills
 * vertices, colours and uv together, so that an index means the same corner in all three lists.
 * The shape decides the outline and the material. Soft rims are made by vertex alpha that falls to
 * zero. Nothing is rebuilt afterwards, so a field changed later leaves the picture as it was.
 */
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

#include <cmath>
#include <numbers>

using namespace engine;

namespace Trevalo
{
namespace
{
enum class MarkShape
{
    Patch,  ///< a repair with straight edges
    Round,  ///< manhole covers
    Stain,  ///< without a clear edge: oil, earth around trees
    Puddle, ///< mirrors sky and houses
};
void Describe(Names<MarkShape>& names) { names.Add<MarkShape::Patch, MarkShape::Round, MarkShape::Stain, MarkShape::Puddle>(); }

/// Flat marks on the ground, all in one mesh: repairs, covers, stains and puddles.
class GroundMarks : public Component
{
public:
    MarkShape shape = MarkShape::Patch;
    std::vector<Vector3> places;
    std::vector<Vector3> sizes; ///< for each place: length and width in metres, heading in degrees
    Color color = Color::Hex(0x000000);
    float toHouses = 9; ///< metres from a puddle to the houses that it mirrors

    static void Describe(Fields<GroundMarks>& fields)
    {
        fields.Add<&GroundMarks::shape, &GroundMarks::places, &GroundMarks::sizes, &GroundMarks::color, &GroundMarks::toHouses>();
    }

protected:
    void OnCreate() override
    {
        Net net;
        // A place without a size, or a size without a place, gives no mark.
        for (std::size_t i = 0; i < std::min(places.size(), sizes.size()); ++i)
            Add(net, places[i], sizes[i]);
        places = sizes = {}; // the mesh holds them now
        auto mesh = std::make_shared<Mesh>();
        mesh->SetVertices(net.vertices);
        mesh->SetNormals(std::vector(net.vertices.size(), Vector3::Up()));
        mesh->SetColors(net.colors);
        mesh->SetUv(net.uv);
        mesh->SetTriangles(net.corners);
        const Handle<MeshRenderer> renderer = Object().GetOrAdd<MeshRenderer>();
        renderer->SetSharedMesh(mesh);
        renderer->SetSharedMaterial(std::make_shared<Material>(shape == MarkShape::Puddle ? "Puddle" : "Mark"));
        renderer->castsShadows = false;
    }

private:
    struct Net
    {
        std::vector<Vector3> vertices;
        std::vector<Color> colors;
        std::vector<Vector2> uv;
        Mesh::Indices corners;
    };

    // The shapes list their triangles clockwise as seen from above, with x to the right and z up.
    // A new shape must do the same to face the same way.
    void Add(Net& net, const Vector3& place, const Vector3& size) const
    {
        const float yaw = size.z * std::numbers::pi_v<float> / 180;
        const Vector3 ahead{std::sin(yaw), 0, std::cos(yaw)}, aside{ahead.z, 0, -ahead.x};
        const auto first = std::uint32_t(net.vertices.size());
        // Way and across run from -1 to 1 over the mark: at a length of 4 m, way 1 lies 2 m ahead
        // of the place. The corners keep the height of the place, so a mark is level whatever its
        // heading.
        const auto corner = [&](float way, float across, float strength) {
            net.vertices.push_back(place + ahead * (way * size.x / 2) + aside * (across * size.y / 2));
            net.colors.push_back(color.WithAlpha(color.a * strength));
            // Not a position in a picture: the whole mark shares its heading as a direction, whose
            // length is 1 at 9 m to the houses and 0.5 at 18 m.
            net.uv.push_back(Vector2{ahead.x, ahead.z} * (9 / toHouses));
        };
        if (shape == MarkShape::Patch)
        {
            for (const Vector2 at : {Vector2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}})
                corner(at.x, at.y, 1);
            net.corners.insert(net.corners.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
            return;
        }
        if (shape == MarkShape::Puddle)
            return AddPuddle(net, place, size, corner);
        const bool isSoft = shape == MarkShape::Stain;
        const std::uint32_t spokes = isSoft ? 9 : 14; // a soft edge needs few
        corner(0, 0, 1);
        for (std::uint32_t i = 0; i < spokes; ++i)
        {
            const float angle = 2 * std::numbers::pi_v<float> * float(i) / spokes;
            // Stays between 0.72 and 1, so a stain never outgrows its size. It depends on the
            // place alone, so the outline is the same each time.
            const float reach =
                isSoft ? 0.86f + 0.14f * std::sin(3 * angle + place.x) * std::cos(2 * angle + place.z) : 1; // no two look alike
            corner(std::cos(angle) * reach, std::sin(angle) * reach, isSoft ? 0 : 1);
            // The remainder closes the fan: with 9 spokes, the last triangle joins rim vertex 9 to
            // rim vertex 1.
            net.corners.insert(net.corners.end(), {first, first + 1 + i, first + 1 + (i + 1) % spokes});
        }
    }

    /// Builds a puddle from strips across it. No two puddles wind and narrow alike.
    static void AddPuddle(Net& net, const Vector3& place, const Vector3& size, const auto& corner)
    {
        constexpr std::uint32_t lines = 20;
        for (std::uint32_t i = 0; i <= lines; ++i)
        {
            // The cosine crowds the lines towards the ends, where the outline bends most. Capping
            // the length at 8 m keeps a long puddle to little more than two windings, which 20
            // strips can still follow.
            const float way = -std::cos(std::numbers::pi_v<float> * float(i) / lines), run = way * std::min(size.x, 8.0f);
            // The middle strays by at most 0.16 and the half width reaches at most 0.84, so
            // together they stay within the given width.
            const float middle = 0.16f * std::sin(run * 0.9f + place.x), wide = 0.7f + 0.14f * std::sin(run * 1.3f + place.z);
            // The rim may not exceed the half width, or the two inner lines would cross near the
            // ends. On the second line, half is at most 0.13, so both inner vertices meet in the
            // middle.
            const float half = std::sqrt(std::max(1 - way * way, 0.0f)) * wide, rim = std::min(half, 0.14f);
            const bool isEnd = i == 0 || i == lines;
            const auto here = std::uint32_t(net.vertices.size()), next = here + 4;
            corner(way, middle - half, 0);
            corner(way, middle - half + rim, isEnd ? 0 : 1);
            corner(way, middle + half - rim, isEnd ? 0 : 1);
            corner(way, middle + half, 0);
            // The last line adds vertices but no strip, since no line follows it.
            for (std::uint32_t k = 0; k < 3 && i < lines; ++k)
                net.corners.insert(net.corners.end(), {here + k, next + k, next + k + 1, here + k, next + k + 1, here + k + 1});
        }
    }
};

const Registered<GroundMarks> registered;
}
}
