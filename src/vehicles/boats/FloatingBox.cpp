/*
 * Computes the forces of water on a box and leaves it to the caller to apply them. Step finds the
 * share of the box that is under water from its height, and scales the lift and the quadratic drag
 * by it. Of its results, only underwaterForceTotal carries over into the next step.
 */
#include "FloatingBox.h"

#include "engine/math/Approach.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
void FloatingBox::Describe(Fields<FloatingBox>& fields)
{
    fields.Add<&FloatingBox::size, &FloatingBox::volume, &FloatingBox::drag, &FloatingBox::defaultUnderwaterPos,
               &FloatingBox::underwaterForce>();
}

WaterForces FloatingBox::Step(const FloatingPose& pose, const WaterState& water, float dt)
{
    constexpr float liftSmoothing = 5;
    constexpr float linearDrag = 500;

    waterLevel = water.level;
    distanceFromWaterLevel = pose.position.y - waterLevel;
    // A box 2 high with its origin 0.5 above the water has (1 - 0.5) / 2 = 0.25 of it under. A box
    // without height gets 0 instead of a division by zero, and so no lift.
    percentUnderWater = size.y > 0 ? Clamp01((size.y / 2 - distanceFromWaterLevel) / size.y) : 0;

    WaterForces forces;
    const float tooDeep = defaultUnderwaterPos - distanceFromWaterLevel;
    // The push builds up smoothly but ends at once when the box stops sinking, so that it doesn't
    // throw the box upwards.
    if (percentUnderWater >= 1 && tooDeep > 0 && pose.velocity.y < 0)
    {
        const float wanted = pose.mass * underwaterForce * std::min(tooDeep, 10.0f) * -pose.velocity.y;
        underwaterForceTotal = Lerp(underwaterForceTotal, Vector3::Up() * wanted, dt * liftSmoothing);
    }
    else
        underwaterForceTotal = {};

    // The lift acts on the lower side, which rights a tilted box.
    const Vector3 right = pose.rotation * Vector3::Right(), up = pose.rotation * Vector3::Up(),
                  forward = pose.rotation * Vector3::Forward();
    const Vector3 lower{-right.y * size.x / 2, 0, -forward.y * size.z / 2};
    // A volume of 9000 carries a mass of 4500 when half of the box is under water.
    forces.lift = {-water.gravity * (volume * percentUnderWater), pose.position + pose.rotation * lower + water.sway};

    // Drag differs by axis, so the velocity is needed in the box's own: by default it glides
    // forwards (0.2) but resists sideways (6).
    dragDirection = Inverse(pose.rotation) * pose.velocity;
    dragForces = -Scale(dragDirection, drag);
    depth = size.z * std::abs(forward.y) / 2 + size.y * std::abs(up.y) / 2;
    dragAttackPosition = {pose.position.x, waterLevel - depth, pose.position.z};
    const Vector3 against = pose.rotation * dragForces;
    // Half under water with a dragFactor of 8, the drag is 1 + 0.5 * 7 = 4.5 times that in air.
    forces.drag = {against * (Length(pose.velocity) * (1 + percentUnderWater * (water.dragFactor - 1))), dragAttackPosition};
    forces.central = underwaterForceTotal + against * linearDrag;
    return forces;
}
}
