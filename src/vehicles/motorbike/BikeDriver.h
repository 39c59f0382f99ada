#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace engine
{
class Limbs;
}

namespace Trevalo
{
class CarDynamics;

/// Keeps a rider's hands on the grips and feet on the pegs, makes the body sway and the head follow the road. Attached to the rider's
/// model; the object above it is the hip, around which the rider sways.
class BikeDriver : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    bool enableDriverMotions = true;
    engine::Handle<engine::SceneObject> leftHandTarget;
    engine::Handle<engine::SceneObject> rightHandTarget;
    engine::Handle<engine::SceneObject> leftFootTarget;
    engine::Handle<engine::SceneObject> rightFootTarget;
    bool headMotion = true;
    float driverBodyTilt = 10; ///< degrees forward
    float legsSpacing = 20;    ///< degrees that each knee points outwards
    bool forBicycle = false;   ///< the pedals don't turn the feet

    // The body sways like a mass on a spring that the ride pulls along.
    bool bodyMotions = true;
    float driverMass = 0.9f;
    float d_stiffness = 10;
    float d_damping = 0.8f;
    float xForceStrength = 1;
    float zForceStrength = 1;

    static void Describe(engine::Fields<BikeDriver>& fields);
    static void DescribeState(engine::StateFields<BikeDriver>& state);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnAnimate() override;

private:
    void Sway();
    void TurnHead();

    engine::Handle<engine::Limbs> limbs;
    engine::Handle<CarDynamics> dynamics;
    engine::Handle<engine::SceneObject> head;
    engine::Quaternion oriHeadRotation;
    engine::Vector3 d_vel;
    engine::Vector3 d_dynamicPosition;
    engine::Vector3 hipPosition; ///< in the last frame
};
}
