#include "WaterSurface.h"
#include "engine/math/Approach.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

#include <algorithm>
#include <cmath>

using namespace engine;

// Only templates name this class.
namespace Trevalo
{
namespace
{
constexpr float unknown = -100; ///< metres; far below the sea
constexpr float highest = 2;    ///< metres above the sea's usual level, as water.vert.glsl reads it; as deep below, the sea itself is seen

/// Water that climbs the land as its object rises, and the sea with it. It is a net that knows how high the ground lies below each
/// of its points, so that it is clear with a seam of foam where it ends, and deep behind it.
class Flood : public Component
{
public:
    Vector2 from, to; ///< corners of the land that it may reach, to the east and north
    float cell = 3;   ///< metres from point to point

    static void Describe(Fields<Flood>& fields) { fields.Add<&Flood::from, &Flood::to, &Flood::cell>(); }

protected:
    void OnStart() override
    {
        water = WaterSurface::Instance();
        columns = std::max(int((to.x - from.x) / cell), 1) + 1;
        rows = std::max(int((to.y - from.y) / cell), 1) + 1;
        ground.assign(std::size_t(columns) * std::size_t(rows), unknown);
        for (const Handle<Renderer>& renderer : World::Current().FindAll<Renderer>())
            if (const std::string& name = renderer->Object().Name(); name.starts_with("ground_") || name == "bed")
                if (const std::shared_ptr<Mesh> mesh = renderer->DrawnMesh())
                    Measure(*mesh, renderer->DrawnPose());
        Build();
    }
    void OnUpdate() override
    {
        if (water)
            water->Rise(Position().y);
    }
    void OnDestroy() override
    {
        if (water)
            water->Rise(0);
    }

private:
    float& Ground(int column, int row) { return ground[std::size_t(row) * std::size_t(columns) + std::size_t(column)]; }

    void Measure(const Mesh& mesh, const Matrix4& pose)
    {
        for (std::size_t submesh = 0; submesh < mesh.SubmeshCount(); ++submesh)
        {
            const Mesh::Indices& corners = mesh.Triangles(submesh);
            for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
                Measure(pose.Point(mesh.Vertices()[corners[i]]), pose.Point(mesh.Vertices()[corners[i + 1]]),
                        pose.Point(mesh.Vertices()[corners[i + 2]]));
        }
    }
    /// The points above or below this triangle.
    void Measure(const Vector3& a, const Vector3& b, const Vector3& c)
    {
        const float area = (b.x - a.x) * (c.z - a.z) - (c.x - a.x) * (b.z - a.z);
        if (std::abs(area) < 1e-4f)
            return;
        const Vector3 low = Min(Min(a, b), c), high = Max(Max(a, b), c);
        const auto first = [this](float value, float start) { return std::max(int(std::ceil((value - start) / cell)), 0); };
        const int lastColumn = std::min(int(std::floor((high.x - from.x) / cell)), columns - 1);
        const int lastRow = std::min(int(std::floor((high.z - from.y) / cell)), rows - 1);
        for (int row = first(low.z, from.y); row <= lastRow; ++row)
            for (int column = first(low.x, from.x); column <= lastColumn; ++column)
            {
                const float x = from.x + cell * float(column) - a.x, z = from.y + cell * float(row) - a.z;
                const float toB = (x * (c.z - a.z) - (c.x - a.x) * z) / area, toC = ((b.x - a.x) * z - x * (b.z - a.z)) / area;
                if (toB >= -1e-3f && toC >= -1e-3f && toB + toC <= 1.001f)
                    Ground(column, row) = std::max(Ground(column, row), a.y + toB * (b.y - a.y) + toC * (c.y - a.y));
            }
    }
    void Build()
    {
        std::vector<Vector3> points;
        std::vector<Color> colors;
        std::vector<std::uint32_t> corners;
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column)
            {
                points.push_back({from.x + cell * float(column), 0, from.y + cell * float(row)});
                colors.push_back(Color::Hex(0x6FB7BE).WithAlpha(Clamp01(0.5f + Ground(column, row) / (2 * highest))));
                if (row + 1 == rows || column + 1 == columns)
                    continue;
                const auto [low, high] =
                    std::minmax({Ground(column, row), Ground(column + 1, row), Ground(column, row + 1), Ground(column + 1, row + 1)});
                if (low > highest || high < -highest)
                    continue;
                const auto corner = std::uint32_t(points.size() - 1), above = corner + std::uint32_t(columns);
                corners.insert(corners.end(), {corner, above, above + 1, corner, above + 1, corner + 1});
            }
        const auto mesh = std::make_shared<Mesh>();
        mesh->SetVertices(points);
        mesh->SetColors(colors);
        mesh->SetTriangles(corners);
        Object().GetOrAdd<MeshRenderer>()->SetSharedMesh(mesh);
    }

    Handle<WaterSurface> water;
    std::vector<float> ground; ///< how high it lies, row by row
    int columns = 0, rows = 0;
};

const Registered<Flood> registered;
}
}
