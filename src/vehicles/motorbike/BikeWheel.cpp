/*
 * Adapts the common wheel to a bike, mainly in the search for the ground, the grip and the moving
 * parts of the model. OnCreate and OnStart measure the model's wheel height, the trail and the
 * original poses of bar and fender; CalcWheelMovement later places the parts from these and from
 * the steering and compression. Both wheels depend on the rear one, whose ground contact decides
 * the grip, and on the chassis, whose lean BikeDynamics sets.
 */
#include "BikeWheel.h"

#include "BikeDynamics.h"
#include "engine/data/Log.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BikeWheel> registered;
}

BikeWheel::BikeWheel()
{
    tirePressureEnabled = false; // the spring's length is measured from the ground in every step
    springLimits = {.beyondTravel = true, .leastForce = 2000, .mostForce = 25000};
    fullMarkVelo = 2;
}

void BikeWheel::Describe(Fields<BikeWheel>& fields)
{
    fields.Base<Wheel>()
        .Add<&BikeWheel::useSphereCast, &BikeWheel::steeringBar, &BikeWheel::fenderModel, &BikeWheel::staticFenderModel,
             &BikeWheel::rearFenderRotation, &BikeWheel::rearFenderRotationPosition>();
}

void BikeWheel::DescribeState(StateFields<BikeWheel>& state)
{
    state.Base<Wheel>().Blended<&BikeWheel::wheelRoadVelo>().Stepped<&BikeWheel::onGroundDown>(); // the front wheel needs the rear one's
}

BikeWheel::Part::Part(const Handle<SceneObject>& shown) : object(shown)
{
    if (!object)
        return;
    position = object->LocalPosition();
    rotation = object->LocalRotation();
}

// Starts from the stored pose in each call, so that turns don't add up.
void BikeWheel::Part::Move(const Vector3& by, const Quaternion& turn) const
{
    if (!object)
        return;
    object->SetLocalPosition(position + by);
    object->SetLocalRotation(rotation * turn);
}

void BikeWheel::OnCreate()
{
    if (model)
        modelled = Object().PointToLocal(model->Position()).y;
}

void BikeWheel::OnStart()
{
    Wheel::OnStart();
    if (const Handle<BikeDynamics> dynamics = FindAbove<BikeDynamics>())
    {
        chassis = dynamics->chassis;
        Log().Info("[BIKEPHYSICS] Calulating wheel radius: " + model->Name());
    }
    bar = Part(steeringBar);
    fender = Part(fenderModel);
    if (steeringBar)
        trail = Dot(Position() - steeringBar->Position(), Object().Forward());
}

void BikeWheel::OnPhysicsStep()
{
    // Brakes by itself while it is slow and has no throttle.
    if (cardynamics && cardynamics->carController && std::abs(wheelRoadVelo) < 2 && cardynamics->carController->throttle < 0.1f)
        brake = Clamp01(brake + std::max(std::abs(angularVelocity), 0.2f));
    Wheel::OnPhysicsStep();
}

std::optional<Hit> BikeWheel::FindGround() const
{
    if (!useSphereCast)
    {
        std::optional<Hit> hit = Wheel::FindGround();
        if (!hit && (hit = World::Current().Get<Physics>().Raycast({pos + up * radius, -up}, radius, layerMask, Triggers::Ignore)))
            hit->distance = 0; // the wheel has sunk in, and the frame would slide along the ground
        return hit;
    }
    // The sphere starts radiusLoaded above pos and so ends suspensionTravel below it: with 0.3 and
    // 0.2 m it moves 0.5 m.
    return World::Current().Get<Physics>().SphereCast({pos + up * radiusLoaded, -up}, radiusLoaded, suspensionTravel + radiusLoaded,
                                                      layerMask, Triggers::Ignore);
}

bool BikeWheel::Grips() const { return axles->rearAxle.leftWheel->onGroundDown; }

void BikeWheel::Fly()
{
    // A lifted wheel goes on with the slip and spin it had, whatever the base sets.
    const TyreSlip keptSlip = slip;
    const float spin = angularVelocity;
    Wheel::Fly();
    slip = keptSlip;
    angularVelocity = spin;
}

void BikeWheel::CalcWheelMovement()
{
    Wheel::CalcWheelMovement();
    const Quaternion steer = Quaternion::AngleAxis(maxSteeringAngle * steering, Vector3::Up());
    const Vector3 ahead{0, 0, trail};
    // 0 when compressed by the whole travel, -suspensionTravel when not compressed at all.
    const float height = compression - suspensionTravel;
    bar.Move({}, steer);
    if (rearFenderRotation)
    {
        const auto pitch = [&](float wheel) {
            return std::atan2(wheel - rearFenderRotationPosition.y, std::abs(rearFenderRotationPosition.z)) * degreesPerRadian;
        };
        // The arm turns by the change since the model was built: with the pivot level with the
        // modelled wheel and 0.5 m away, 0.1 m of travel makes about 11 degrees.
        fender.Move({}, Quaternion::AngleAxis(pitch(height) - pitch(modelled), Vector3::Right()));
    }
    else
        fender.Move(Vector3{0, staticFenderModel ? 0 : height - modelled, 0} + steer * ahead - ahead, steer);

    if (!chassis || !model)
        return;
    // All of it leans about the line on which the motorbike stands.
    const Vector3 line = chassis->LocalPosition() - Object().LocalPosition();
    const Quaternion lean = chassis->LocalRotation();
    // Builds on the pose that Wheel::CalcWheelMovement left, so that call comes first. The wheel's
    // middle swings about the steering axis: with a trail of 0.5 m, 30 degrees move it 0.25 m
    // sideways and 0.07 m back.
    model->SetLocalPosition(line + lean * (model->LocalPosition() + steer * ahead - ahead - line));
    model->SetLocalRotation(lean * model->LocalRotation());
}
}
