#include "engine/math/Approach.h"
#include "engine/math/Color.h"
#include "engine/object/Component.h"
#include "engine/render/Camera.h"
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
constexpr float degrees = std::numbers::pi_v<float> / 180;
constexpr std::uint32_t columns = 7; ///< columns of vertices, from the pole to the free end
constexpr float atEye = 3;           ///< metres from the camera at which a flag is fully furled, since it would fill the picture

/// Cloth that moves in the wind, each piece on a pole of its own, all in one mesh.
class Flags : public Component
{
public:
    std::vector<Vector3> places; ///< feet of the poles
    std::vector<Vector3> poles;  ///< for each pole: length in metres, lean in degrees, and the compass heading of the lean in degrees
    std::vector<Color> colors;   ///< used for the flags in turn
    Vector3 wind{1, 0, 0};
    Vector2 size{1.6f, 1.1f}; ///< metres: away from the pole, and along it
    float droop = 20;         ///< degrees below the horizontal; 80 makes hanging banners

    static void Describe(Fields<Flags>& fields)
    {
        fields.Add<&Flags::places, &Flags::poles, &Flags::colors, &Flags::wind, &Flags::size, &Flags::droop>();
    }

protected:
    void OnCreate() override
    {
        cloth = Object().GetOrAdd<MeshRenderer>();
        poles.resize(places.size(), {1, 0, 0});
        if (colors.empty())
            colors.emplace_back();
        Mesh::Indices corners;
        std::vector<Color> painted;
        for (std::size_t i = 0; i < places.size(); ++i)
        {
            const auto rod = std::uint32_t(vertices.size());
            for (const float turn : {0.0f, 120.0f, 240.0f})
            {
                const Vector3 out{std::sin(turn * degrees), 0, std::cos(turn * degrees)};
                vertices.insert(vertices.end(), {places[i] + out * 0.03f, places[i] + out * 0.03f + PoleOf(i) * poles[i].x});
                normals.insert(normals.end(), {out, out});
            }
            for (const std::uint32_t side : {0u, 2u, 4u})
            {
                const std::uint32_t a = rod + side, b = rod + (side + 2) % 6;
                corners.insert(corners.end(), {a, a + 1, b, b, a + 1, b + 1});
            }
        }
        painted.assign(vertices.size(), Color::Hex(0xF5F0E4));
        rods = vertices.size();
        for (std::size_t i = 0; i < places.size(); ++i)
        {
            const auto first = std::uint32_t(rods + i * 4 * columns);
            for (std::uint32_t back = 0; back < 2; ++back) // both faces, each with its own normals
                for (std::uint32_t column = 0; column + 1 < columns; ++column)
                {
                    const std::uint32_t a = first + back * 2 * columns + 2 * column, b = a + (back ? 1 : 2), c = a + (back ? 2 : 1);
                    corners.insert(corners.end(), {a, b, c, a + 3, c, b});
                }
            painted.insert(painted.end(), 4 * columns, colors[i % colors.size()]);
        }
        Wave(0);
        mesh->SetColors(painted);
        mesh->SetTriangles(corners);
        cloth->SetSharedMesh(mesh);
        cloth->SetSharedMaterial(std::make_shared<Material>("Standard"));
        cloth->castsShadows = false;
    }
    void OnUpdate() override
    {
        if (cloth->IsVisible() && GameTime().Frame() % 2 == 0) // updating every other frame looks as smooth
            Wave(GameTime().Now());
    }

private:
    Vector3 PoleOf(std::size_t i) const
    {
        const float lean = poles[i].y * degrees, yaw = poles[i].z * degrees;
        return {std::sin(lean) * std::sin(yaw), std::cos(lean), std::sin(lean) * std::cos(yaw)};
    }
    void Wave(float time)
    {
        vertices.resize(rods);
        normals.resize(rods);
        const Handle<Camera> camera = Camera::Main();
        for (std::size_t i = 0; i < places.size(); ++i)
        {
            const float own = 1.7f * float(i), down = (droop + 11 * std::sin(0.7f * time + own)) * degrees; // the wind comes in gusts
            const Vector3 pole = PoleOf(i), away = Normalized(wind) * std::cos(down) - Vector3::Up() * std::sin(down),
                          aside = Normalized(Cross(away, pole)), top = places[i] + pole * poles[i].x;
            const float shown = camera ? Clamp01(Distance(camera->Position(), top) - atEye) : 1;
            for (const float back : {1.0f, -1.0f})
                for (std::uint32_t column = 0; column < columns; ++column)
                {
                    const float part = float(column) / (columns - 1), turn = 7 * part - 6 * time + own;
                    const Vector3 at = top + (away + aside * (0.16f * std::sin(turn))) * (part * size.x * shown);
                    const Vector3 normal = Normalized(away * (0.16f * (std::sin(turn) + 7 * part * std::cos(turn))) - aside) * back;
                    vertices.insert(vertices.end(), {at, at - pole * (size.y * shown)});
                    normals.insert(normals.end(), {normal, normal});
                }
        }
        mesh->SetVertices(vertices);
        mesh->SetNormals(normals);
    }

    std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
    Handle<MeshRenderer> cloth;
    std::vector<Vector3> vertices, normals; ///< the poles' come first and never change
    std::size_t rods = 0;
};

const Registered<Flags> registered;
}
}
