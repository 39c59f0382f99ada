/*
 * Sails boats on a simulated sea with scripted helm and throttle, and checks how they handle
 * against wide bounds instead of exact paths. The sea has to exist before the boat is copied into
 * it, and a few seconds pass before a test begins, so that the boat floats at rest. One set of
 * tests runs for every model in a table; the others check the motor and heading arithmetic,
 * mirrored steering, restored state, the water cannon and towing.
 */
#include "engine/TestWorld.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Approach.h"
#include "engine/object/LiveState.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Template.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/WaterCannon.h"
#include "vehicles/boats/BoatController.h"
#include "vehicles/boats/BoatTowing.h"
#include "vehicles/boats/WaterSurface.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// A boat on the open sea, without a window.
struct Sea
{
    explicit Sea(const std::string& model)
    {
        const Handle<SceneObject> sea = world.NewObject("sea");
        sea->SetLayer(Layers::Current().Index("WaterSurface"));
        // The box is 10 m high and centred at -5, which puts the surface at height 0.
        sea->SetPosition({0, -5, 0});
        const Handle<BoxCollider> water = sea->Add<BoxCollider>();
        water->SetSize({1600, 10, 1600});
        water->SetTrigger(true);
        sea->Add<WaterSurface>();
        boat = Template::Copy("vehicles/" + model)->Get<BoatController>();
        // From here on the boat follows the values that Drive sets.
        PlayerInput::Instance().SetUseRemote(true);
        // The boat needs this time to settle on its waterline.
        world.Run(3);
    }
    // The inputs stay set after the call, so later time steps go on with them until the next
    // Drive.
    void Drive(float throttle, float brakes, float steer, float seconds)
    {
        PlayerInput& input = PlayerInput::Instance();
        input.SetThrottle(throttle);
        input.SetBrakes(brakes);
        input.SetSteer(steer);
        world.Run(seconds);
    }
    float Speed() const { return Length(boat->Rigid()->Velocity()); }
    Vector3 Angles() const
    {
        const Vector3 a = boat->Rigid()->Rotation().EulerAngles();
        // Angles run from 0 to 360, so a slight lean the other way would read 350. Folded, it is
        // -10 and can be compared with small bounds.
        const auto fold = [](float v) { return v > 180 ? v - 360 : v; };
        return {fold(a.x), fold(a.y), fold(a.z)};
    }

    TestWorld world;
    Handle<BoatController> boat;
};

struct Handling
{
    const char* model;
    float topSpeed; ///< km/h
    float radius;   ///< largest turning radius at full rudder, in metres
    float stop;     ///< longest stopping distance from full speed, in metres
};

class Boats : public testing::TestWithParam<Handling>
{
};

TEST_P(Boats, AreAJoyToSteer)
{
    const Handling& wanted = GetParam();
    Sea sea(wanted.model);
    EXPECT_NEAR(sea.boat->Position().y, 0, 0.05f) << "it doesn't lie on its waterline";
    sea.Drive(1, 0, 0, 14);
    EXPECT_NEAR(sea.Speed() * 3.6f, wanted.topSpeed, 3);
    float lean = 0;
    // The lean is sampled over 6 s of full rudder, and the deepest one counts. Leaning right gives
    // a negative angle.
    for (int i = 0; i < 100; ++i)
    {
        sea.Drive(1, 0, 1, 0.06f);
        lean = std::min(lean, sea.Angles().z);
    }
    EXPECT_TRUE(lean < -3 && lean > -16) << lean << " degrees into the curve";
    // Speed divided by turning rate is the radius: 10 m/s at 1 rad/s gives 10 m. A turn to the
    // wrong side gives a negative radius and fails the lower bound.
    const float radius = sea.Speed() / sea.boat->Rigid()->AngularVelocity().y;
    EXPECT_TRUE(radius > 5 && radius < wanted.radius) << radius << " m";
    EXPECT_GT(sea.Speed(), 6) << "it stalls in the curve";
    const float heading = sea.Angles().y;
    sea.Drive(1, 0, 0, 10);
    EXPECT_LT(std::abs(DeltaAngle(heading, sea.Angles().y)), 50) << "it turns on when the helm is amidships";
    const Vector3 from = sea.boat->Position();
    // The time limit ends the loop for a boat that never stops; its distance then decides.
    for (float time = 0; sea.boat->ForwardVelo() > 0.3f && time < 15; time += 0.1f)
        sea.Drive(0, 1, 0, 0.1f);
    EXPECT_LT(Distance(from, sea.boat->Position()), wanted.stop);
    // Brakes held beyond the stop drive the boat astern, at about 12 km/h.
    sea.Drive(0, 1, 0, 10);
    EXPECT_NEAR(sea.boat->ForwardVelo() * 3.6f, -12, 3) << "too fast for a berth, or too slow";
}

TEST_P(Boats, NeverCapsize)
{
    for (const float side : {-1.0f, 1.0f})
    {
        Sea sea(GetParam().model);
        // 600 steps of 0.1 s make a minute of full throttle and full rudder to either side. Roll
        // and pitch are added, so that a boat can't pass by leaning halfway in both.
        for (int i = 0; i < 600; ++i)
        {
            sea.Drive(1, 0, side, 0.1f);
            ASSERT_LT(std::abs(sea.Angles().z) + std::abs(sea.Angles().x), 45) << "after " << i / 10 << " s";
        }
    }
}

TEST_P(Boats, StayLevelAgainstAPier)
{
    for (const float yaw : {0.0f, 40.0f})
    {
        Sea sea(GetParam().model);
        const Handle<SceneObject> pier = sea.world.NewObject("pier");
        // With a height of 4.1 m the pier reaches from 3 m below the water to 1.1 m above it.
        pier->SetPosition({0, -0.95f, 40});
        pier->SetRotation(Quaternion::Euler(0, yaw, 0));
        pier->Add<BoxCollider>()->SetSize({60, 4.1f, 3.5f});
        // The angle between the boat's own upright and the world's covers roll and pitch together,
        // whatever the heading.
        const auto tilt = [&] { return Angle(sea.boat->Rigid()->Rotation() * Vector3::Up(), Vector3::Up()); };
        float most = 0, bow = 0;
        for (int i = 0; i < 150; ++i)
        {
            sea.Drive(1, 0, 0, 0.1f);
            most = std::max(most, tilt());
            // The pitch is negative when the bow rises, so the sign is turned to keep the highest
            // bow.
            bow = std::max(bow, -sea.Angles().x);
        }
        EXPECT_LT(bow, 8) << "her stern dips, and the sea stands on her deck";
        EXPECT_LT(most, 40) << "as it strikes a pier that stands at " << yaw << " degrees";
        EXPECT_LT(tilt(), 20) << "as it pushes on";
    }
}

TEST_P(Boats, GlideAlongAWall)
{
    for (const float yaw : {20.0f, 40.0f})
    {
        Sea sea(GetParam().model);
        const Handle<SceneObject> quay = sea.world.NewObject("quay");
        quay->SetRotation(Quaternion::Euler(0, yaw, 0));
        // Half the wall's thickness is 2 m, so this shift puts its face on the boat's path 25 m
        // ahead. The rotation has to be set first, because Right() depends on it.
        quay->SetPosition(Vector3{0, -0.95f, 25} - quay->Right() * 2);
        quay->Add<BoxCollider>()->SetSize({4, 4.1f, 200});
        sea.Drive(1, 0, 0, 8);
        EXPECT_GT(sea.Speed(), 7) << "it struck at " << yaw << " degrees, and looks to " << sea.Angles().y;
    }
}

TEST_P(Boats, TurnAtWalkingSpeedToo)
{
    Sea sea(GetParam().model);
    sea.Drive(0.3f, 0, 0, 1);
    sea.Drive(0.3f, 0, 1, 3);
    EXPECT_GT(sea.Angles().y, 35);
}

TEST_P(Boats, TurnTheSameWayWhileTheyBrake)
{
    // Two seconds give a slow start and ten a fast one, so the rudder is tested over both ranges
    // of speed.
    for (const float seconds : {2.0f, 10.0f})
    {
        Sea sea(GetParam().model);
        sea.Drive(1, 0, 0, seconds);
        float turned = 0;
        for (float heading = sea.Angles().y; sea.boat->ForwardVelo() > 0.5f; heading = sea.Angles().y)
        {
            sea.Drive(0, 1, 1, 0.1f);
            // Checked in each step, since a brief swing to the wrong side would vanish in the
            // total.
            EXPECT_GT(DeltaAngle(heading, sea.Angles().y), -0.1f) << "at " << sea.Speed() * 3.6f << " km/h";
            turned += DeltaAngle(heading, sea.Angles().y);
        }
        EXPECT_GT(turned, 10);
        sea.Drive(0, 1, 0, 4);
        const float heading = sea.Angles().y;
        sea.Drive(0, 1, 1, 4);
        // Going astern, the same rudder turns the bow the other way, as on a real boat.
        EXPECT_LT(DeltaAngle(heading, sea.Angles().y), -5) << "astern";
    }
}

// The last argument names each case after its model. The test library allows only letters, digits
// and underscores there, and no name twice.
INSTANTIATE_TEST_SUITE_P(All, Boats,
                         testing::Values(Handling{"inflatable", 56, 16, 33}, Handling{"dinghy", 49, 15, 18},
                                         Handling{"patrol_boat", 65, 20, 50}, Handling{"hovercraft", 56, 12, 32},
                                         Handling{"fire_boat", 59, 20, 55}, Handling{"rescue_boat", 60, 18, 48}),
                         [](const auto& boat) { return boat.param.model; });

TEST(Boat, TheMotorObeysWhileItTows)
{
    struct Case
    {
        float throttle, brakes;
        bool autoReverse;
        Vector2 limits;
        bool ahead;
        float motor;
    };
    // A lower limit of 0 forbids going astern but not slowing down: full brakes give -0.5 while
    // the boat still moves ahead, and 0 once it doesn't.
    for (const Case& c :
         {Case{1, 0, true, {-1, 1}, true, 1}, Case{0.3f, 0.8f, false, {-1, 1}, true, 0}, Case{0, 1, true, {-1, 1}, true, -1},
          Case{1, 0, true, {0, 0.5f}, true, 0.5f}, Case{0, 1, true, {0, 0.5f}, true, -0.5f}, Case{0, 1, true, {0, 0.5f}, false, 0}})
        EXPECT_FLOAT_EQ(MotorCommand({c.throttle, c.brakes}, c.autoReverse, c.limits, c.ahead), c.motor) << c.throttle << " " << c.brakes;
}

TEST(Boat, AHeadingChangesTheShortWayRound)
{
    struct Case
    {
        float current, last, change;
    };
    // A change of 0.02 degrees counts as none, and one of 5 is cut to 1. From 359.9 to 0.2 it is
    // 0.3 across north, not -359.7.
    for (const Case& c : {Case{10.02f, 10, 0}, Case{15, 10, 1}, Case{0.2f, 359.9f, 0.3f}, Case{359.9f, 0.2f, -0.3f}})
        EXPECT_NEAR(HeadingChange(c.current, c.last), c.change, 0.001f) << c.current;
}

TEST(Boat, DriftsWhenItMayNotDrive)
{
    Sea sea("dinghy");
    sea.boat->canControl = false;
    sea.Drive(1, 0, 1, 5);
    EXPECT_LT(sea.Speed(), 0.5f);
    EXPECT_NEAR(sea.boat->Position().y, 0, 0.05f);
}

TEST(Boat, TurnsTheOtherWayInAMirroredView)
{
    Sea sea("inflatable");
    PlayerInput::Instance().SetReverseSteering(true);
    sea.Drive(1, 0, 1, 3);
    EXPECT_LT(sea.Angles().y, -30) << "in the picture it would go left";
}

TEST(Boat, GoesOnFromATakenMomentTheSameWay)
{
    Sea sea("inflatable");
    WaterSurface& water = *sea.world.Only<WaterSurface>();
    water.waveFreq2 = water.waveFreq3 = 0; // no waves, since they aren't part of the state
    // The moment is taken in mid-turn, so speed and rotation have to be restored as well as the
    // place.
    sea.Drive(1, 0, 0.6f, 6);
    LiveState state(sea.boat->Object());
    const auto moment = state.Take();
    const auto drive = [&] {
        const Vector3 from = sea.boat->Rigid()->Position();
        sea.Drive(1, 0, -1, 2);
        return sea.boat->Rigid()->Position() - from;
    };
    const Vector3 first = drive();
    // A different course in between changes the state, so that the second run can't match by
    // chance.
    sea.Drive(0, 1, 1, 3);
    state.Put(moment);
    EXPECT_LT(Distance(drive(), first), 0.001f);
}

TEST(WaterCannon, SpraysAtFiresAndNotAtPeople)
{
    Sea sea("fire_boat");
    const Handle<WaterCannon> cannon = sea.world.Only<WaterCannon>();
    const Handle<EmergencyCheckpoint> fire = sea.world.New<EmergencyCheckpoint>("fire");
    fire->emergencyObject = &fire->Object();
    // The fire is to the right of the boat and 30 m up, so the aim has to turn by a quarter while
    // its height is ignored.
    fire->Object().SetPosition({50, 30, 0});
    EXPECT_FALSE(cannon->particle->IsPlaying());
    EmergencyCheckpoint::ActionStarted.Raise(*fire);
    // The cannon needs time to turn, which is why the aim is read only after 4 s.
    sea.world.Run(4);
    EXPECT_TRUE(cannon->particle->IsPlaying());
    EXPECT_TRUE(cannon->particle->Get<AudioSource>()->IsPlaying());
    const Vector3 aim = cannon->Object().Forward();
    EXPECT_GT(aim.x, 0.97f) << "it looks elsewhere";
    EXPECT_NEAR(aim.y, 0, 0.05f) << "it turns about the upright axis alone";
    EmergencyCheckpoint::ActionFinished.Raise(*fire);
    sea.world.Run(4);
    EXPECT_FALSE(cannon->particle->IsPlaying());
    EXPECT_FALSE(cannon->particle->Get<AudioSource>()->IsPlaying());
    EXPECT_GT(cannon->Object().Forward().z, 0.97f);
    // An emergency with something to take along is no fire, so the start leaves the water off.
    fire->takenAlong = &fire->Object();
    EmergencyCheckpoint::ActionStarted.Raise(*fire);
    EXPECT_FALSE(cannon->particle->IsPlaying());
}

TEST(BoatTowing, PullsTheOtherBoatBehindIt)
{
    Sea sea("dinghy_towing");
    const Handle<SceneObject> other = Template::Copy("Prefabs/PerLevel/Props/TowedBoat", {.position = Vector3{0, 0, -11}});
    const Handle<BoatTowing> towing = sea.boat->Get<BoatTowing>();
    towing->ConnectBoat(*other->Get<RigidBody>(), other->FindChild("bow"));
    // The tow halves the highest throttle, and disconnecting restores it.
    EXPECT_EQ(sea.boat->InputLimiter().y, 0.5f);
    sea.Drive(1, 0, 0, 20);
    EXPECT_GT(other->Position().z, 30);
    for (const float steering : {0.0f, 0.4f, 0.0f})
    {
        sea.Drive(1, 0, steering, 5);
        const Vector3 rope = sea.boat->Position() - other->FindChild("bow")->Position();
        // Measured from the boat's centre to the other's bow, so the bound includes half the
        // boat's length.
        EXPECT_LT(Length(rope), 8.5f);
        // A dot product above 0.8 keeps the towed bow within about 37 degrees of the rope.
        EXPECT_GT(Dot(other->Forward(), Normalized(rope)), 0.8f) << "its bow looks elsewhere";
    }
    towing->Disconnect();
    EXPECT_EQ(sea.boat->InputLimiter().y, 1);
    sea.Drive(1, 0, 0, 10);
    // Once released, the other boat must stay behind, so the gap grows far beyond the rope.
    EXPECT_GT(Distance(sea.boat->Position(), other->Position()), 40);
}
}
