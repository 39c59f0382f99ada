/*
 * Tilts and lifts a model relative to its parent body, from the swell sampled at four points: bow,
 * stern, right and left. Each frame starts from the local pose stored at creation, so offsets
 * don't add up.
 */
#include "RidesSwell.h"

#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/render/Environment.h"
#include "vehicles/boats/WaterSurface.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<RidesSwell> registered;
constexpr float outOfWater = 1; ///< metres above the water at which the swell has no more effect
}

void RidesSwell::Describe(Fields<RidesSwell>& fields)
{
    fields.Add<&RidesSwell::length, &RidesSwell::width, &RidesSwell::middle, &RidesSwell::deepest, &RidesSwell::glides>();
}

void RidesSwell::OnCreate()
{
    place = Object().LocalPosition();
    rotation = Object().LocalRotation();
}

void RidesSwell::OnLateUpdate()
{
    const Handle<SceneObject> body = Object().Parent();
    if (!body)
        return;
    const float now = GameTime().Now();
    const auto high = [&](const Vector3& from) {
        const Vector3 at = body->Position() + body->Rotation() * (middle + from);
        return std::max(SwellHeight(at.x, at.z, now), glides ? SandHeight(at) : 0.0f);
    };
    const float bow = high({0, 0, length / 2}), stern = high({0, 0, -length / 2}), right = high({width / 2, 0, 0}),
                left = high({-width / 2, 0, 0});
    const float above = body->Position().y - Environment::Current().seaLevel;
    // 0.25 m above the sea gives 0.75, 1 m or more gives 0, and at or below sea level the swell
    // counts fully.
    const float wet = Clamp01(1 - above / outOfWater);
    const Quaternion lean =
        Quaternion::Euler(-degreesPerRadian * (bow - stern) / length * wet, 0, degreesPerRadian * (right - left) / width * wet);
    // A body 0.4 m under with deepest at 0.1 is raised by 0.3 m.
    const float sunk = std::max(-above - deepest, 0.0f);
    // The middle terms make the model tilt about its centre instead of its origin.
    Object().SetLocalPosition(place + middle - lean * middle + Vector3::Up() * ((bow + stern + right + left) / 4 * wet + sunk));
    Object().SetLocalRotation(lean * rotation);
}
}
