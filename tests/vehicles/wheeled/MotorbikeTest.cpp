/*
 * Rides the motorbike with keys and checks its acceleration, lean, braking, wheelies and jumps,
 * and that the rider's hands stay on the grips. The tests of the Motorbike fixture run once for
 * each heading, 0 and 90 degrees, so that anything tied to a world axis shows up. Another test
 * compares the two headings figure by figure. The lambdas given to Until often do two things: they
 * note an extreme value before each frame and say when to stop. The BikeSetup test rides nothing
 * and only loads texts into a copied bike.
 */
#include "engine/animation/Limbs.h"
#include "engine/math/Approach.h"
#include "engine/physics/CharacterJoint.h"
#include "vehicles/car/TestCar.h"
#include "vehicles/motorbike/BikeDynamics.h"
#include "vehicles/motorbike/BikeSetup.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// The motorbike on the wide plane. The test's parameter is its heading.
struct Motorbike : testing::TestWithParam<float>
{
    // Must stay the first member, because the two references below are initialised from it.
    TestCar ride{0, "vehicles/motorbike"};
    SceneObject& bike = *ride.car;
    BikeDynamics& dynamics = *bike.Get<BikeDynamics>();

    Motorbike()
    {
        ride.body->SetRotation(Quaternion::Euler(0, GetParam(), 0));
        ride.world.Run(1);
    }
    // The y of a unit vector is the sine of its slope: 0.5 gives 0.524 rad, times 57.3 is 30
    // degrees.
    float Pitch() const { return std::asin(bike.Forward().y) * 57.3f; } ///< degrees, positive with the nose up
    /// Seconds to this speed in km/h at full throttle.
    float Accelerate(float speed)
    {
        ride.Hold(Key::Up);
        // If the speed is never reached, this gives about 20 s, which the caller's range rejects.
        const float time = ride.Until(20, [&] { return ride.Speed() >= speed; });
        ride.Release(Key::Up);
        return time;
    }
};
INSTANTIATE_TEST_SUITE_P(Heading, Motorbike, testing::Values(0.0f, 90.0f));
}

TEST_P(Motorbike, RidesLeansAndStops)
{
    // The whole log is compared, so any further message, such as a warning, fails the test. The
    // spelling has to match what is logged.
    EXPECT_EQ(ride.world.log->lines, (std::vector<std::string>{"[BIKEPHYSICS] Calulating wheel radius: wheel_front",
                                                               "[BIKEPHYSICS] Calulating wheel radius: wheel_rear", "All scripts ok"}));
    const float start = Accelerate(80);
    EXPECT_TRUE(start > 3.5f && start < 8) << start << " s";

    ride.Hold(Key::Right);
    const Vector3 before = bike.Forward();
    float lean = 0, roll = 0;
    // The lean is kept in horizontalLean, negative to the right, while the body itself stays
    // level: 0.02 for the y of its right side is about 1.1 degrees.
    ride.Until(1.5f, [&] {
        lean = std::min(lean, dynamics.horizontalLean);
        roll = std::max(roll, std::abs(bike.Right().y));
        return false;
    });
    ride.Release(Key::Right);
    const float turned = Angle(before, bike.Forward());
    EXPECT_TRUE(turned > 25 && turned < 80) << turned << " degrees";
    EXPECT_LT(lean, -12); // to the right
    EXPECT_LT(roll, 0.02f);

    // Rolls without any key until just below 50 km/h, so that the braking distance starts from a
    // known speed.
    ride.Until(20, [&] { return ride.Speed() < 50; });
    const Vector3 from = bike.Position();
    ride.Hold(Key::Down);
    float steepest = 0;
    ride.Until(6, [&] { return steepest = std::min(steepest, Pitch()), ride.Speed() < 1; });
    ride.Release(Key::Down);
    const float way = Distance(from, bike.Position());
    // From 50 km/h, or 13.9 m/s, 8 m would mean a mean deceleration of about 12 m/s² and 22 m one
    // of about 4.4.
    EXPECT_TRUE(way > 8 && way < 22) << way << " m";
    EXPECT_GT(steepest, -20) << "it nearly fell over its front wheel";
    ride.world.Run(1);
    const Vector3 stood = bike.Position();
    ride.world.Run(3);
    EXPECT_LT(Distance(stood, bike.Position()), 0.01f); // it stands by itself

    // At a standstill the brake key moves the bike backwards. It stays held for 3 s more to show
    // that the speed remains below 11 km/h.
    ride.Hold(Key::Down);
    EXPECT_LT(ride.Until(5, [&] { return ride.Speed() < -5; }), 4);
    ride.world.Run(3);
    EXPECT_GT(ride.Speed(), -11) << "backwards one pushes it";
}

TEST_P(Motorbike, RearsUpAndComesDownAgain)
{
    ride.Hold(Key::Up);
    float highest = 0;
    // The comma expression ends in false, so the full 5 s are run and the highest pitch is kept.
    ride.Until(5, [&] { return highest = std::max(highest, Pitch()), false; });
    EXPECT_TRUE(highest > 8 && highest < 50) << highest << " degrees";
    ride.Release(Key::Up);
    ride.world.Run(2);
    EXPECT_LT(std::abs(Pitch()), 4);
    EXPECT_FALSE(dynamics.InWheelie);
}

TEST_P(Motorbike, FliesOffARampAndLandsOnItsWheels)
{
    const Handle<SceneObject> ramp = Template::Copy("models/ramp");
    const Vector3 ahead = bike.Forward();
    // Takes off the bike's own height and adds 1, the top of the ground box, so the ramp stands on
    // the ground 60 m ahead.
    ramp->SetPose(bike.Position() + ahead * 60 - Vector3::Up() * bike.Position().y + Vector3::Up(), bike.Rotation());
    ride.Hold(Key::Up);
    // The distance is measured along the heading and is negative before the ramp, so the throttle
    // closes 1 m short of its origin on either heading.
    ride.Until(10, [&] { return Dot(bike.Position() - ramp->Position(), ahead) > -1; });
    ride.Release(Key::Up);
    const Wheel& rear = *ride.axles->rearAxle.leftWheel;
    ride.Until(2, [&] { return !dynamics.AllWheelsOnGround(); });
    const float slip = rear.slip.differentialSlipRatio;
    // Counts from the moment when the first wheel has left the ground until all of them are down
    // again.
    const float flight = ride.Until(4, [&] { return dynamics.AllWheelsOnGround(); });
    EXPECT_GT(flight, 0.3f);
    EXPECT_EQ(rear.slip.differentialSlipRatio, slip); // in the air, the wheel keeps its spin and slip
    EXPECT_GT(rear.angularVelocity, 5);
    ride.world.Run(2);
    EXPECT_GT(bike.Up().y, 0.98f);
    EXPECT_GT(ride.Speed(), 15);
}

TEST_P(Motorbike, ComesUpWhenItsRearWheelHasSunkIntoTheGround)
{
    ride.body->SetPosition(bike.Position() - Vector3::Up() * 0.3f); // as after a jump that ended with the nose up
    ride.body->SetRotation(Quaternion::Euler(-25, GetParam(), 0));
    // The push is level, so the bike isn't helped upwards by its raised nose.
    ride.body->SetVelocity(ProjectOnPlane(bike.Forward(), Vector3::Up()) * 10);
    ride.Hold(Key::Up);
    // The ground's top is at height 1, so the centre of the rear wheel must be above the surface
    // within 0.2 s. The 2 s are only the limit for waiting.
    EXPECT_LT(ride.Until(2, [&] { return ride.axles->rearAxle.leftWheel->Position().y > 1; }), 0.2f) << "it slides on its frame";
}

TEST_P(Motorbike, TheRiderHoldsOn)
{
    const auto check = [&](const char* when) {
        for (const char* side : {"left", "right"})
        {
            const SceneObject& grip = *bike.FindBelow(std::string("grip ") + side);
            EXPECT_LT(Distance(bike.FindBelow(std::string("hand_") + side)->Position(), grip.Position()), 0.02f)
                << side << " hand " << when;
        }
    };
    ride.world.Run(1);
    check("at rest");
    // The throttle stays held to the end, and each pose grows out of the one before, so the order
    // of the checks matters.
    ride.Hold(Key::Up);
    ride.world.Run(2);
    check("in the wheelie");
    ride.world.Run(3);
    check("crouched");
    ride.Hold(Key::Left);
    ride.world.Run(1);
    check("in a curve");
    ride.body->SetVelocity(ride.body->Velocity() + Vector3::Up() * 8);
    ride.world.Run(1);
    check("in the air");
}

TEST(MotorbikeOnAnyHeading, RidesTheSame)
{
    std::array<std::array<float, 3>, 2> figures; // heading north and east: km/h, metres, degrees
    for (std::size_t i = 0; i < figures.size(); ++i)
    {
        TestCar ride(0, "vehicles/motorbike");
        ride.body->SetRotation(Quaternion::Euler(0, 90 * float(i), 0));
        ride.world.Run(1);
        const Vector3 from = ride.body->Position(), ahead = ride.car->Forward();
        ride.Hold(Key::Up);
        ride.world.Run(4);
        // The throttle is still held, so the bike turns under power.
        ride.Hold(Key::Right);
        ride.world.Run(1.5f);
        figures[i] = {ride.Speed(), Distance(from, ride.body->Position()), Angle(ahead, ride.car->Forward())};
    }
    // Allows 1 % of the first heading's figure, for example 0.8 at 80 km/h. The figures must be
    // positive, as a negative tolerance could never be met.
    for (std::size_t k = 0; k < 3; ++k)
        EXPECT_NEAR(figures[0][k], figures[1][k], 0.01f * figures[0][k]);
}

TEST(BikeSetup, LeavesAnAutomaticJointItsAxes)
{
    TestWorld world;
    const Handle<SceneObject> bike = Template::Copy("vehicles/motorbike");
    world.Frame();
    // Each call adds a BikeSetup to the same bike, so the joint keeps what the call before has
    // set. "True" has to be tried first: after "False" the axis could already be (0, 0, 1), and
    // the check for a difference would fail.
    const auto swingAxis = [&](const char* automatic) {
        const Handle<BikeSetup> setup = bike->Add<BikeSetup>();
        setup->LoadSetup(std::string("[joint]\nautoConfigureConnectedAnchor=") + automatic + "\nswingAxis=(0, 0, 1)");
        return bike->Get<CharacterJoint>()->Now().swingAxis;
    };
    EXPECT_NE(swingAxis("True"), (Vector3{0, 0, 1}));
    EXPECT_EQ(swingAxis("False"), (Vector3{0, 0, 1}));
}
