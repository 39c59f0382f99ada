#pragma once

#include "vehicles/wheeled/CarDynamics.h"

namespace Trevalo
{
/// Holds a motorbike together. Its body never rolls: what is seen leaning is the chassis, with wheels and rider.
class BikeDynamics : public CarDynamics
{
public:
    // Wheelies: throttle moves the centre of mass up and back, and a torque ends them before it falls over.
    bool useWheelie = false;
    bool disableOnSteer = true;
    bool useOnAllGears = false;    ///< not in the first one alone
    float wheelieStopForce = 8000; ///< N·m at the greatest angle
    float maxWheelieAngle = 40;
    engine::Vector3 wheelieCenterOfMass{0, 1, -0.5f};
    bool InWheelie = false;

    engine::Handle<engine::SceneObject> chassis; ///< stands on the ground, midway between the wheels
    float chassisVerticalLean = 2;               ///< degrees for each radian per second that it nods
    float chassisForwardHorizontalLean = 12;     ///< and that it turns
    float chassisReverseHorizontalLean = 1;
    float horizontalLean = 0; ///< degrees, negative to the right
    float verticalLean = 0;

    engine::Handle<engine::SceneObject> pedalsChainRing; ///< of a bicycle

    BikeDynamics();
    static void Describe(engine::Fields<BikeDynamics>& fields);
    static void DescribeState(engine::StateFields<BikeDynamics>& state);

    /// Whoever is asked for, the player rides.
    void SetController(std::string_view strcontroller) override;
    bool Takes(Tires) const override { return true; }

protected:
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnUpdate() override;

private:
    // Its colliders lean with it, and with them the body's inertia: the next step needs it as it was.
    engine::Quaternion ChassisTurn() const;
    void SetChassisTurn(const engine::Quaternion& value);
    void StandUpright();
    bool LeansOnSomething() const;
    void Rear();
    void Lean();
};
}
