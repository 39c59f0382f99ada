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
constexpr float cameraWidth = 0.35f; ///< metres that it keeps from walls
constexpr float surface = 0.3f;      ///< metres before a point that may belong to it

/// Both ways, since rays pass the backs of surfaces: the eye may be in a house.
bool Sees(const Vector3& eye, const Subject::Point& point)
{
    const Physics& physics = World::Current().Get<Physics>();
    const Vector3 way = point.place - eye;
    const float length = Length(way) - surface;
    const auto isFree = [&](const Vector3& from, const Vector3& direction) {
        return !physics.Raycast({from, Normalized(direction)}, length, point.hiding, Triggers::Ignore);
    };
    return length <= 0 || (isFree(eye, way) && isFree(point.place, -way));
}

float Worth(const Subject& subject, const Look& look)
{
    const Vector3 back = Quaternion::Euler(look.pitch, look.heading, 0) * Vector3{0, 0, -1};
    const std::optional<Hit> wall = World::Current().Get<Physics>().SphereCast({subject.aim, back}, cameraWidth, subject.distance,
                                                                               Layers::Current().Mask({"Default"}), Triggers::Ignore);
    const float room = wall ? wall->distance / subject.distance : 1;
    const Vector3 eye = subject.aim + back * (subject.distance * room);
    float worth = room;
    for (const Subject::Point& point : subject.points)
        if (Sees(eye, point))
            worth += &point == &subject.points.front() ? 2 : 1;
    return worth;
}
}

Look ClearestLook(const Subject& subject, std::span<const Look> looks)
{
    return *std::ranges::max_element(looks, {}, [&](const Look& look) { return Worth(subject, look) - 0.04f * float(&look - looks.data()); });
}
}
