#pragma once

#include "vehicles/wheeled/CarDynamics.h"

namespace Trevalo
{
/// The physics of a whole motorbike. Its body never rolls: only the chassis, with wheels and rider, leans.
class BikeDynamics : public CarDynamics
{
public:
    // Wheelies: throttle moves the centre of mass up and back, and a torque ends them before it falls over.
    bool useWheelie = false;
    bool disableOnSteer = true;
    bool useOnAllGears = false;    ///< not only in first gear
    float wheelieStopForce = 8000; ///< N·m at the greatest angle
    float maxWheelieAngle = 40;
    engine::Vector3 wheelieCenterOfMass{0, 1, -0.5f};
    bool InWheelie = false;

    engine::Handle<engine::SceneObject> chassis; ///< at ground level, midway between the wheels
    float chassisVerticalLean = 2;               ///< degrees per rad/s of pitching
    float chassisForwardHorizontalLean = 12;     ///< and of turning
    float chassisReverseHorizontalLean = 1;
    float horizontalLean = 0; ///< degrees, negative to the right
    float verticalLean = 0;

    engine::Handle<engine::SceneObject> pedalsChainRing; ///< of a bicycle

    BikeDynamics();
    static void Describe(engine::Fields<BikeDynamics>& fields);
    static void DescribeState(engine::StateFields<BikeDynamics>& state);

    /// Always selects the player's controller, whatever is asked for.
    void SetController(std::string_view strcontroller) override;
    bool Takes(Tires) const override { return true; }

protected:
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnUpdate() override;

private:
    // Part of the saved state, because the colliders lean with the chassis, which changes the body's inertia.
    engine::Quaternion ChassisTurn() const;
    void SetChassisTurn(const engine::Quaternion& value);
    void StandUpright();
    bool LeansOnSomething() const;
    void Rear();
    void Lean();
};
}
