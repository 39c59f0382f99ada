/*
 * Spins propellers and swings rudders by the player's input, once per frame. The propellers share
 * one speed, which NextSpin carries from frame to frame and which builds up and runs down. The
 * rudders keep no such state: each compares its present angle with the wanted one and turns a
 * limited step towards it.
 */
#include "RuddersAndPropellersRotation.h"

#include "engine/math/Approach.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<RuddersAndPropellersRotation> registered;
using RotationAxis = RuddersAndPropellersRotation::RotationAxis;

// The directions are in world space and follow the part as it turns.
Vector3 AxisOf(RotationAxis axle, const SceneObject& part)
{
    switch (axle)
    {
    case RotationAxis::X: return part.Right();
    case RotationAxis::Y: return part.Up();
    case RotationAxis::Z: return part.Forward();
    case RotationAxis::minusX: return -part.Right();
    case RotationAxis::minusY: return -part.Up();
    case RotationAxis::minusZ: return -part.Forward();
    }
    return {};
}
}

void Describe(Names<RotationAxis>& names)
{
    using enum RuddersAndPropellersRotation::RotationAxis;
    names.Add<X, Y, Z, minusX, minusY, minusZ>();
}

void RuddersAndPropellersRotation::Describe(Fields<RuddersAndPropellersRotation>& fields)
{
    using R = RuddersAndPropellersRotation;
    fields.Add<&R::rudders, &R::maxRudderAngle, &R::rudderRotationAngle, &R::ruddersRotationAxle, &R::propellers,
               &R::propellersRotationAxle, &R::dx>();
}

void RuddersAndPropellersRotation::OnStart()
{
    // The first rudder's angle serves as the middle position for all of them.
    if (!rudders.empty())
        rudderStartYRotation = rudders.front()->LocalEulerAngles().y;
}

void RuddersAndPropellersRotation::OnUpdate()
{
    RotatePropellers();
    RotateRudders();
}

float RuddersAndPropellersRotation::NextSpin(float spin, float throttle, float brake, float dx)
{
    constexpr float fastest = 720;
    // Throttle wins over brake. From rest, the speed jumps to 90 and then grows by dx: with 15, it
    // takes 42 more frames to reach 720. From fast astern it changes by 2 * dx up to -90, then by
    // dx, and jumps from -45 to 90. The brake mirrors this.
    if (throttle > 0)
        spin = spin < -90 ? spin + 2 * dx : spin < -45 || spin >= 45 ? spin + dx : 90;
    else if (brake > 0)
        spin = spin > 90 ? spin - 2 * dx : spin > 45 || spin <= -45 ? spin - dx : -90;
    else
        spin = std::abs(spin) <= 0.1f ? 0 : spin > 0 ? spin - dx : spin + dx;
    return std::clamp(spin, -fastest, fastest);
}

void RuddersAndPropellersRotation::RotatePropellers()
{
    const PlayerInput& input = PlayerInput::Instance();
    propellersRotationAngle = NextSpin(propellersRotationAngle, input.Throttle(), input.Brakes(), dx);
    float way = GameTime().Delta();
    for (const Handle<SceneObject>& propeller : propellers)
    {
        propeller->TurnAround(propeller->Position(), AxisOf(propellersRotationAxle, *propeller), propellersRotationAngle * way);
        // The sign flips after each propeller, which makes neighbours turn against each other.
        way = -way;
    }
}

void RuddersAndPropellersRotation::RotateRudders()
{
    // With a middle position of 0 and maxRudderAngle 45, a steering of 0.5 asks for -22.5 degrees.
    const float wanted = rudderStartYRotation - maxRudderAngle * PlayerInput::Instance().SteerInWorld();
    const float step = rudderRotationAngle * GameTime().Delta();
    for (const Handle<SceneObject>& rudder : rudders)
    {
        // Takes the short way round: from 350 to 10 degrees it is 20, not -340.
        const float left = DeltaAngle(rudder->LocalEulerAngles().y, wanted);
        // At 20 degrees a second, a frame of 0.02 s allows 0.4 degrees; a smaller rest is turned
        // exactly, without overshooting.
        rudder->TurnAround(rudder->Position(), AxisOf(ruddersRotationAxle, *rudder), std::clamp(left, -step, step));
    }
}
}
