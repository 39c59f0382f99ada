/*
 * Makes the visible parts of a town car follow its TrafficCarBehaviour, and steadies its body.
 * After the frame's updates one component copies the wheel colliders' poses to the wheels and
 * works out the lamps, unless the car is not initialized or its body is out of sight. The other
 * works in the physics step, seen or not, and presses on the wheels in pairs. It therefore needs
 * the behaviour's wheelColliders ordered left, right, axle by axle.
 */
#include "TrafficCarVisualUpdate.h"

#include "TrafficCarBehaviour.h"
#include "TrafficCarBody.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "traffic/Lamps.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficCarVisualUpdate> look;
const Registered<TrafficCarAntiRollBar> bar;

constexpr float stopTime = 0.5f; ///< seconds between changes of the brake lamps
}

void TrafficCarVisualUpdate::Describe(Fields<TrafficCarVisualUpdate>& fields)
{
    fields.Add<&TrafficCarVisualUpdate::leftLight, &TrafficCarVisualUpdate::rightLight, &TrafficCarVisualUpdate::stopLights,
               &TrafficCarVisualUpdate::wheelTransforms, &TrafficCarVisualUpdate::blinkTime>();
}

void TrafficCarVisualUpdate::OnCreate() { car = Get<TrafficCarBehaviour>(); }

void TrafficCarVisualUpdate::OnLateUpdate()
{
    if (!car->Initialized || (car->CarBody && !car->CarBody->visible))
        return;
    if (!GameStateRecorder::IsTurningBack())
        UpdateWheels();
    UpdateCarLights();
}

void TrafficCarVisualUpdate::UpdateWheels()
{
    for (std::size_t i = 0; i < std::min(wheelTransforms.size(), car->wheelColliders.size()); ++i)
    {
        const Pose pose = car->wheelColliders[i]->WorldPose();
        wheelTransforms[i]->SetPose(pose.position, pose.rotation);
    }
}

void TrafficCarVisualUpdate::UpdateCarLights()
{
    const Direction turn = car->CarTurnDirection;
    currentBlinkTime += GameTime().Delta();
    if (currentBlinkTime >= blinkTime)
    {
        // Keeps the remainder, so the rhythm does not drift: 0.52 s with a blinkTime of 0.5 leaves
        // 0.02.
        currentBlinkTime -= blinkTime;
        // Read before either flag changes, so that a dark spell follows every flash of either
        // kind. CarBlink is used up here, which makes it a single flash, while Crashed keeps
        // flashing.
        const bool wasOn = blinkEnabled || crashBlinkEnabled;
        crashBlinkEnabled = !crashBlinkEnabled && (car->Crashed || car->CarBlink);
        car->CarBlink = false;
        blinkEnabled = !wasOn && !car->Crashed && (turn == Direction::Left || turn == Direction::Right);
    }
    const bool stops = car->CurrentVelocity > 0.5f * car->unitScale && (car->Braking || car->wheelBraking);
    // Braking may come and go from step to step; the pause keeps the lamps from flickering. A
    // change refused now is tried again in the next frame.
    if (const float now = GameTime().Now(); stops != stopEnabled && now > lastStopTime + stopTime)
    {
        stopEnabled = stops;
        lastStopTime = now;
        Show(stopLights, stops);
    }
    Show(leftLight, (turn == Direction::Left && blinkEnabled) || crashBlinkEnabled);
    Show(rightLight, (turn == Direction::Right && blinkEnabled) || crashBlinkEnabled);
}

void TrafficCarAntiRollBar::Describe(Fields<TrafficCarAntiRollBar>& fields) { fields.Add<&TrafficCarAntiRollBar::antiRoll>(); }

void TrafficCarAntiRollBar::OnPhysicsStep()
{
    const Handle<RigidBody> body = Get<RigidBody>();
    const auto& wheels = Get<TrafficCarBehaviour>()->wheelColliders;
    // From 0, fully compressed, to 1, fully extended or off the ground. With a radius of 0.35, a
    // suspension of 0.2 and the ground 0.45 below, it is 0.5.
    const auto travel = [](const WheelCollider& wheel) {
        if (!wheel.Ground() || wheel.suspensionDistance <= 0)
            return 1.0f;
        return (Dot(wheel.Position() - wheel.Ground()->point, wheel.Object().Up()) - wheel.radius) / wheel.suspensionDistance;
    };
    for (std::size_t left = 0; left + 1 < wheels.size(); left += 2)
    {
        // With 1.0 on the left and 0.4 on the right, 5000 gives 3000: the left side is pressed
        // down, the right one lifted.
        const float force = (travel(*wheels[left]) - travel(*wheels[left + 1])) * antiRoll;
        for (const std::size_t i : {left, left + 1})
            if (wheels[i]->Ground())
                body->AddForceAt(wheels[i]->Object().Up() * (i == left ? -force : force), wheels[i]->Position());
    }
}
}
