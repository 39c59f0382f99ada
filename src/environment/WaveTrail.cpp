/*
 * Records where the object has been as a list of sections and turns the visible ones into a ribbon
 * mesh every frame. OnLateUpdate first moves now, then lets Grow drop and add sections if time is
 * running, then calls Build. Both read the list through Sections, whose binary searches need it
 * sorted by time.
 */
#include "WaveTrail.h"

#include "engine/math/Approach.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/boats/WaterSurface.h"

#include <algorithm>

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

std::span<const WaveTrail::TrailSection> WaveTrail::Sections() const
{
    const auto first = std::ranges::lower_bound(sections, now - time, {}, &TrailSection::time);
    // The upper bound matters after a rewind: sections later than now are still in the list until
    // Grow runs.
    return {first, std::ranges::upper_bound(first, sections.end(), now, {}, &TrailSection::time)};
}

void WaveTrail::OnLateUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    const float clock = game ? game->ElapsedTime : 0;
    const float passed = clock - std::exchange(lastClock, clock), delta = GameTime().Delta();
    // While time stands still or the mission's clock jumps back, now follows that clock, otherwise
    // the frame time. A clock that goes from 12 to 9 takes 3 seconds off now.
    now += delta == 0 || passed < 0 ? passed : delta;
    // Growing during a halted rewind would erase the later sections, which moving forward again
    // may still need.
    if (delta > 0)
        Grow();
    Build();
}

void WaveTrail::Grow()
{
    const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
    // With a time of 2, a buffer of 30 seconds and now at 100, sections from 68 on are kept.
    const float kept = now - time - (recorder ? recorder->BufferLengthSeconds() : 0);
    // Sections after now were undone by a rewind. They must go before a new one is appended, or
    // the list would no longer be sorted.
    std::erase_if(sections, [&](const TrailSection& each) { return each.time < kept || each.time > now; });
    const std::span<const TrailSection> seen = Sections();
    const float way = seen.empty() ? 0 : Distance(seen.back().point, Position());
    if (seen.empty() || way > minDistance)
    {
        // Average speed since the last section; the lower limit avoids a division by zero. Half a
        // metre in 0.1 seconds is 5 m/s, which gives strength 0.5 at a fullSpeed of 10.
        const float speed = seen.empty() ? 0 : way / std::max(now - seen.back().time, 0.001f);
        sections.push_back({Position(), Rotation() * -Vector3::Right(), now,
                            SandHeight(Position()) > 0 ? 0
                            : fullSpeed > 0            ? Clamp01(speed / fullSpeed)
                                                       : 1});
    }
}

void WaveTrail::Build()
{
    const std::span<const TrailSection> seen = Sections();
    const std::size_t count = seen.size();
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
        const TrailSection& section = seen[i];
        const float age = Clamp01((now - section.time) / time);
        const Vector3 aside = section.upDir * (Lerp(startWidth, endWidth, age) / 2);
        Color color = Lerp(startColor, endColor, age);
        color.a *= section.strength;
        for (const float side : {-1.0f, 1.0f})
        {
            // Sections are in the world but the mesh moves with the object, so every point is
            // converted anew each frame to stay where it was made.
            points.push_back(Object().PointToLocal(section.point + aside * side));
            uv.push_back({age, side > 0 ? 1.0f : 0.0f});
            colors.push_back(color);
        }
        if (i + 1 == count)
            break;
        const auto first = std::uint32_t(2 * i);
        // Two triangles between this pair of points and the next: for i = 1 they are 2, 3, 4 and
        // 4, 3, 5. The last section has no next pair.
        corners.insert(corners.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
    }
    mesh->SetVertices(points);
    mesh->SetUv(uv);
    mesh->SetColors(colors);
    mesh->SetTriangles(corners);
}
}
