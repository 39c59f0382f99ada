#include "ClearView.h"

#include "engine/math/Quaternion.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float least = 0.4f;     ///< fraction of the distance; a nearer camera shows little of anything
constexpr float beside = 0.6f;    ///< metres from the line of sight at which a pole still crosses the middle of the picture
constexpr float belonging = 2.5f; ///< metres around a point within which objects belong to the subject

/// Casts both ways, since rays pass through the backs of surfaces and the eye may be inside a house.
bool Sees(const Vector3& eye, const Subject::Point& point)
{
    const Physics& physics = World::Current().Get<Physics>();
    const Vector3 way = point.place - eye;
    const float length = Length(way) - point.width;
    const auto isFree = [&](const Vector3& from, const Vector3& direction) {
        return !physics.Raycast({from, direction}, length, point.hiding, Triggers::Ignore);
    };
    return length <= 0 || (isFree(eye, Normalized(way)) && isFree(eye + Normalized(way) * length, -Normalized(way)));
}

/// Fraction of the picture that is covered by objects in front of the subject.
float Covered(const Subject& subject, const Vector3& eye, const Quaternion& view)
{
    const Physics& physics = World::Current().Get<Physics>();
    const float before = Distance(eye, subject.aim) - belonging;
    if (!subject.covering || before <= 0)
        return 0;
    if (physics.SphereCast({eye, view * Vector3::Forward()}, subject.room, 0.01f, subject.covering, Triggers::Ignore, AtStart::Report))
        return 1; // the camera would be in it
    int rays = 0, hits = 0;
    for (const float aside : {-0.8f, -0.5f, -0.2f, 0.2f, 0.5f, 0.8f})
        for (const float up : {-0.4f, -0.15f, 0.1f, 0.35f})
        {
            const Ray ray{eye, Normalized(view * Vector3{aside, up, 1})};
            ++rays;
            hits += physics.Raycast(ray, before, subject.covering, Triggers::Ignore).has_value();
        }
    return float(hits) / float(rays);
}

float Worth(const Subject& subject, const Look& look)
{
    const Physics& physics = World::Current().Get<Physics>();
    const LayerMask walls = Layers::Current().Mask({"Default", "Camera"});
    const Quaternion view = Quaternion::Euler(look.pitch, look.heading, 0);
    const Vector3 back = view * Vector3{0, 0, -1};
    const std::optional<Hit> wall = physics.SphereCast({subject.aim, back}, subject.room, subject.distance, walls, Triggers::Ignore);
    const float room = wall ? wall->distance : subject.distance;
    const Vector3 eye = subject.aim + back * room;
    float worth = 3 * room / subject.distance - 4 * std::max(0.0f, Covered(subject, eye, view) - 0.2f);
    if (room < subject.distance * least)
        worth -= 3; // the camera would be inside the vehicle, or show only a part of it
    for (const Subject::Point& point : subject.points)
    {
        if (Sees(eye, point))
            worth += &point == &subject.points.front() ? 2 : 1;
        const Vector3 way = point.place - eye;
        if (Length(way) > belonging && physics.SphereCast({eye, Normalized(way)}, beside, Length(way) - belonging, walls, Triggers::Ignore))
            worth -= 0.6f;
    }
    for (const Vector3& side : {Vector3{-0.6f, 0, 1}, {0.6f, 0, 1}, {-0.4f, -0.4f, 1}, {0.4f, -0.4f, 1}})
        if (physics.Raycast({eye, Normalized(view * side)}, room / 2, walls, Triggers::Ignore))
            worth -= 0.2f; // a wall or a roof close to the camera would fill that side of the picture
    return worth;
}
}

Look ClearestLook(const Subject& subject, std::span<const Look> looks)
{
    std::vector<float> worths;
    for (const Look& look : looks)
        worths.push_back(Worth(subject, look) - 0.04f * float(worths.size()));
    return looks[std::size_t(std::ranges::max_element(worths) - worths.begin())];
}
}
