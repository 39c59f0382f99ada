#include "WaveTrail.h"

#include "engine/math/Approach.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaveTrail> registered;
}

void WaveTrail::Describe(Fields<WaveTrail>& fields)
{
    fields.Add<&WaveTrail::startWidth, &WaveTrail::endWidth, &WaveTrail::time, &WaveTrail::minDistance, &WaveTrail::fullSpeed,
               &WaveTrail::startColor, &WaveTrail::endColor>();
}

void WaveTrail::OnCreate()
{
    meshFilter = Object().GetOrAdd<MeshRenderer>();
    mesh = std::make_shared<Mesh>();
    meshFilter->SetSharedMesh(mesh);
}

void WaveTrail::OnLateUpdate()
{
    const float now = GameTime().Now();
    const auto fresh = std::ranges::find_if(sections, [&](const TrailSection& each) { return now - each.time <= time; });
    sections.erase(sections.begin(), fresh);
    const float way = sections.empty() ? 0 : Distance(sections.back().point, Position());
    if (sections.empty() || way > minDistance)
    {
        const float speed = sections.empty() ? 0 : way / std::max(now - sections.back().time, 0.001f);
        sections.push_back({Position(), Rotation() * -Vector3::Right(), now, fullSpeed > 0 ? Clamp01(speed / fullSpeed) : 1});
    }
    Build();
}

void WaveTrail::Build()
{
    const std::size_t count = sections.size();
    if (count < 2)
    {
        if (!mesh->Vertices().empty())
            mesh->Clear();
        return;
    }
    std::vector<Vector3> points;
    std::vector<Vector2> uv;
    std::vector<Color> colors;
    std::vector<std::uint32_t> corners;
    points.reserve(count * 2);
    corners.reserve(count * 6);
    for (std::size_t i = 0; i < count; ++i)
    {
        const TrailSection& section = sections[i];
        const float age = Clamp01((GameTime().Now() - section.time) / time);
        const Vector3 aside = section.upDir * (Lerp(startWidth, endWidth, age) / 2);
        Color color = Lerp(startColor, endColor, age);
        color.a *= section.strength;
        for (const float side : {-1.0f, 1.0f})
        {
            points.push_back(Object().PointToLocal(section.point + aside * side));
            uv.push_back({age, side > 0 ? 1.0f : 0.0f});
            colors.push_back(color);
        }
        if (i + 1 == count)
            break;
        const auto first = std::uint32_t(2 * i);
        corners.insert(corners.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
    }
    mesh->SetVertices(points);
    mesh->SetUv(uv);
    mesh->SetColors(colors);
    mesh->SetTriangles(corners);
}
}
