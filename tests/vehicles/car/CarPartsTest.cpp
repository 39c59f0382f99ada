/*
 * Checks the parts of a car one at a time: wheels, drivetrain, helpers, controllers, lamps and
 * sirens. The fixture is itself a TestCar, so a test works directly on its car, body, axles,
 * dynamics and drivetrain, changes a field or adds a component, and usually runs the world before
 * it looks at the result. Checks without a frame in between demand that the call acts at once. The
 * emergency lights keep static state that outlives a test, so tests that use them set it or put it
 * back.
 */
#include "TestCar.h"
#include "cameras/CarCameras.h"
#include "cameras/CarLights.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/ResourceStore.h"
#include "engine/physics/SurfaceMaterial.h"
#include "engine/render/Camera.h"
#include "engine/render/LensFlare.h"
#include "engine/render/Material.h"
#include "vehicles/car/Arcader.h"
#include "vehicles/car/BrakeLights.h"
#include "vehicles/car/Car.h"
#include "vehicles/car/CarSportMode.h"
#include "vehicles/car/EmergencyLights.h"
#include "vehicles/car/Siren.h"
#include "vehicles/car/SteeringWheel.h"
#include "vehicles/car/Wing.h"
#include "vehicles/wheeled/CarAirAlignUp.h"
#include "vehicles/wheeled/FuelTank.h"
#include "vehicles/wheeled/SoundController.h"
#include "vehicles/wheeled/TouchScreenCarController.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
// TestCar is a base, so it is complete before these references bind to its wheels. They stay valid
// as long as the axles keep the same wheel objects.
struct CarParts : testing::Test, TestCar
{
    Wheel& frontLeft = *axles->frontAxle.leftWheel;
    Wheel& frontRight = *axles->frontAxle.rightWheel;
    Wheel& rearLeft = *axles->rearAxle.leftWheel;
};
}

TEST_F(CarParts, AxlesSetUpTheirWheels)
{
    EXPECT_NEAR(frontLeft.radius, 0.34f, 1e-4f);
    EXPECT_EQ(frontLeft.brakeFrictionTorque, 1500);
    EXPECT_NEAR(rearLeft.brakeFrictionTorque, 1050, 0.01f);
    EXPECT_EQ(frontLeft.handbrakeFrictionTorque, 0);
    EXPECT_EQ(rearLeft.handbrakeFrictionTorque, 1000);

    axles->frontAxle.camber = 12;
    axles->rearAxle.maxSteeringAngle = 10;
    // Written fields reach the wheels through these two calls. The camber of 12 is cut to 10 and
    // mirrored on the right, and the rear axle's steering angle of 10 arrives as -10.
    axles->SetWheels();
    dynamics->SetWheelsParams();
    EXPECT_EQ(frontLeft.camber, 10);
    EXPECT_EQ(frontRight.camber, -10);
    EXPECT_EQ(rearLeft.maxSteeringAngle, -10);
    world.Run(2);
    EXPECT_TRUE(frontLeft.onGroundDown); // a wheel with camber still touches the ground
    EXPECT_NEAR(car->Up().y, 1, 0.001f);

    axles->frontAxle.tires = Tires::superbike_front;
    dynamics->SetTiresType();
    EXPECT_TRUE(
        world.log->Has("warning: KeltoCar: Tires \"superbike_front\" not found. Using standard tires data on front axle (KeltoCar)"));
}

TEST_F(CarParts, TheGroundGivesItsGrip)
{
    const Handle<Collider> ground = World::Current().Find("ground")->Get<Collider>();
    // The first entry has no material and acts as the fallback. The second is marked dirty, so its
    // 0.3 outlasts the contact: when the ground loses its material again, the grip doesn't go back
    // to 0.9.
    dynamics->physicMaterials = {{.grip = 0.9f}, {.physicMaterial = std::make_shared<SurfaceMaterial>(), .grip = 0.3f, .isDirty = true}};
    world.Frame();
    EXPECT_EQ(frontLeft.gripMaterial, 0.9f); // surfaces that aren't listed use the first entry
    ground->material = dynamics->physicMaterials[1].physicMaterial;
    world.Frame();
    EXPECT_EQ(frontLeft.gripMaterial, 0.3f);
    ground->material = nullptr;
    world.Frame();
    EXPECT_EQ(frontLeft.gripMaterial, 0.3f); // dirt stays on the tyre
}

TEST_F(CarParts, AFlatTyreScrapesOnItsRim)
{
    frontLeft.tirePuncture = true;
    world.Run(1);
    EXPECT_TRUE(frontLeft.rimScraping);
    EXPECT_EQ(frontLeft.gripPressure, 0.1f);
    EXPECT_EQ(frontLeft.radiusLoaded, frontLeft.rimRadius);
    EXPECT_GT(frontLeft.normalForce, 500); // the rim still carries the car
}

TEST_F(CarParts, LandingBeginsWithoutSlip)
{
    // Spinning a wheel of the standing car creates slip. One frame in the air has to clear it, or
    // the old value would still be there at touchdown.
    frontLeft.angularVelocity = 40;
    world.Run(0.1f);
    ASSERT_GT(frontLeft.slip.differentialSlipRatio, 0.1f);
    car->Move({0, 3, 0});
    world.Frame();
    EXPECT_FALSE(frontLeft.onGroundDown);
    EXPECT_EQ(frontLeft.slip.differentialSlipRatio, 0);
    EXPECT_FALSE(dynamics->AllWheelsOnGround());
}

TEST_F(CarParts, WhatIsNoNumberStopsWhereItArises)
{
    drivetrain->maxTorqueRPM = drivetrain->maxPowerRPM = 3000; // the torque curve divides by their difference
    drivetrain->maxPower = NAN;
    Hold(Key::Up);
    world.Run(2);
    EXPECT_TRUE(std::isfinite(body->Position().z));
    EXPECT_LE(std::ranges::count_if(world.log->lines, [](const std::string& line) { return line.starts_with("error"); }), 1);
}

TEST_F(CarParts, TheTankGetsLighter)
{
    const Handle<FuelTank> tank = world.New<FuelTank>("tank", car);
    drivetrain->fuelTanks = {tank};
    world.Run(0.1f);
    const Handle<RigidBody> tankBody = tank->Get<RigidBody>();
    EXPECT_NEAR(tankBody->Mass(), 46.861f, 0.01f);
    Hold(Key::Up);
    world.Run(8);
    EXPECT_LT(tank->CurrentFuel(), 49.999f);
    // Fuel burnt has to show up as lost mass. The bounds lie just below the starting values, since
    // eight seconds of driving use little.
    EXPECT_LT(tankBody->Mass(), 46.8605f);
    EXPECT_LT(Distance(body->Position(), tankBody->Position()), 0.05f); // the tank moves with the car
    tank->SetCurrentFuel(0);
    world.Run(0.1f);
    // Up is still held here, so it is the empty tank that cuts the torque.
    EXPECT_FALSE(drivetrain->fuel);
    EXPECT_EQ(drivetrain->torque, 0);
    // The capacity comes first, because SetCurrentFuel limits the amount to it: 30 becomes 20.
    tank->SetTankCapacity(20);
    tank->SetCurrentFuel(30);
    EXPECT_EQ(tank->CurrentFuel(), 20);
}

TEST_F(CarParts, TheArcadeHelperActsOnlyAtSpeed)
{
    const Handle<Arcader> helper = car->Add<Arcader>();
    helper->overallStrength = 1;
    const float height = dynamics->centerOfMass->LocalPosition().y;
    Hold(Key::Up);
    Until(10, [&] { return Speed() > 30; });
    EXPECT_EQ(frontLeft.gripVelo, 0);
    Until(10, [&] { return Speed() > 70; });
    Hold(Key::Left);
    world.Run(0.5f);
    EXPECT_GT(frontLeft.gripVelo, 0.02f);
    EXPECT_LT(dynamics->centerOfMass->LocalPosition().y, height - 0.05f);
    // Disabling has to undo the added grip and the lowered centre of mass at once; no frame runs
    // before the checks.
    helper->SetEnabled(false);
    EXPECT_EQ(frontLeft.gripVelo, 0);
    EXPECT_EQ(dynamics->centerOfMass->LocalPosition().y, height);
}

TEST_F(CarParts, AWingPressesDownAtSpeed)
{
    const Handle<Wing> wing = world.New<Wing>("wing", car);
    wing->angleOfAttack = 10;
    world.Frame();
    EXPECT_EQ(wing->downForce, 0);
    body->SetVelocity({0, 0, 30});
    world.Frame();
    // The force grows with the square of the speed: 900 is 30 squared and 10 the angle of attack,
    // which makes about 271 in all.
    EXPECT_NEAR(wing->downForce, 900 * 0.05f * 0.5f * 10 * 1.2041f, 5);
}

TEST_F(CarParts, ChangingTheDriverTellsAllWhoCare)
{
    const Handle<SteeringWheel> wheel = world.New<SteeringWheel>("steering wheel", car);
    dynamics->SetController("mouse");
    EXPECT_EQ(wheel->carController, dynamics->FindController(CarDynamics::Controller::mouse));
    EXPECT_EQ(drivetrain->carController, wheel->carController);
    EXPECT_FALSE(dynamics->FindController(CarDynamics::Controller::axis)->IsEnabled());
    dynamics->SetController("nobody");
    EXPECT_EQ(dynamics->controller, CarDynamics::Controller::mouse);
    world.input->MoveMouse({1280, 0}); // the right edge
    world.Run(0.1f);
    EXPECT_NEAR(wheel->Object().LocalEulerAngles().z, 270, 1);
}

TEST_F(CarParts, TheGearStickChoosesWhenReverseIsManual)
{
    dynamics->carController->DestroyNow();
    const Handle<TouchScreenCarController> player = car->Add<TouchScreenCarController>();
    dynamics->SetController("external");
    drivetrain->autoReverse = false;
    world.Run(0.1f);
    PlayerInput& hub = PlayerInput::Instance();
    // With autoReverse off, the lever picks the direction and Up is the throttle in both: first
    // backwards to below -5, then, after GearUp, forwards.
    hub.GearDown();
    world.Run(1);
    EXPECT_EQ(drivetrain->gear, drivetrain->firstReverse);
    Hold(Key::Up);
    Until(3, [&] { return Speed() < -5; });
    Release(Key::Up);
    hub.GearUp();
    world.Run(2);
    EXPECT_EQ(drivetrain->gear, drivetrain->first);
    Hold(Key::Up);
    Until(8, [&] { return drivetrain->gear > drivetrain->first; }); // from here on the gearbox shifts by itself
    EXPECT_GT(drivetrain->gear, drivetrain->first);

    player->canDrive = false;
    world.Run(0.1f);
    EXPECT_EQ(frontLeft.handbrake, 1);
    hub.SetReverseSteering(true);
    Hold(Key::Left);
    world.Run(0.1f);
    EXPECT_GT(player->steerInput, 0);
}

TEST_F(CarParts, SportModeCanBeSwitchedBack)
{
    const Handle<CarSportMode> sport = car->Add<CarSportMode>();
    sport->sidewaysGripFactor = 1.5f;
    // ChangeMode needs a SoundController. Without one it has to warn and stay off.
    if (const Handle<SoundController> sound = car->Get<SoundController>())
        sound->DestroyNow();
    sport->ChangeMode();
    EXPECT_TRUE(world.log->Has("warning: Missing some car component"));
    EXPECT_FALSE(sport->IsOn());

    car->Add<SoundController>();
    const float power = drivetrain->maxPower;
    sport->ChangeMode();
    EXPECT_EQ(drivetrain->maxPower, power * 2);
    EXPECT_EQ(rearLeft.sidewaysGripFactor, 1.5f);
    sport->ChangeMode();
    EXPECT_NEAR(drivetrain->maxPower, power, 0.01f);
    EXPECT_NEAR(rearLeft.sidewaysGripFactor, 1, 1e-5f);
}

TEST_F(CarParts, AFlyingCarTurnsUpright)
{
    car->Add<CarAirAlignUp>()->strength = 100;
    // Without gravity or ground contact, the turning comes from the component alone.
    body->SetUsesGravity(false);
    car->SetPose({0, 20, 0}, Quaternion::Euler(-25, 40, 20));
    const float before = car->Up().y;
    world.Run(0.6f);
    EXPECT_GT(car->Up().y, before + 0.02f);
}

TEST_F(CarParts, ASpinningLeapEndsLevelAndStraightAhead)
{
    const Handle<CarAirAlignUp> leap = car->Add<CarAirAlignUp>();
    leap->strength = 3000;
    leap->damping = 14;
    body->SetUsesGravity(false);
    car->SetPose({0, 20, 0}, Quaternion::Euler(-15, 30, 20));
    // The car flies along z but points 30 degrees aside and is yawing. It has to end within about
    // 6 degrees of level and of its direction of flight.
    body->SetVelocity({0, 0, 10});
    body->SetAngularVelocity({0, 1.5f, 0});
    world.Run(1);
    EXPECT_GT(car->Up().y, 0.995f);
    EXPECT_GT(car->Forward().z, 0.995f);
}

TEST_F(CarParts, LampsTellWhatTheDriverDoes)
{
    // The components write the brightness into _Intensity of a material, so the materials made
    // here serve as probes.
    const auto lamp = std::make_shared<Material>(), blinker = std::make_shared<Material>();
    const auto brightness = [](const std::shared_ptr<Material>& material) { return material->Float("_Intensity"); };
    car->Add<BrakeLights>()->brakeLights = lamp;
    const Handle<Car> switches = car->Add<Car>();
    const Handle<CarLights> lights = car->Add<CarLights>();
    lights->materialLeft = blinker;
    blinker->SetFloat("_Intensity", 0);
    world.Run(2);
    EXPECT_NEAR(brightness(lamp), 0.01f, 1e-4f);
    EXPECT_EQ(brightness(blinker), 0);

    Hold(Key::Up);
    world.Run(2);
    Release(Key::Up);
    Hold(Key::Down);
    world.Run(0.3f);
    EXPECT_GE(brightness(lamp), 1);

    switches->LeftBlinkers = true;
    // Starting from the opposite ends makes the test fail unless the blinker reaches full
    // brightness and goes dark within the 70 frames.
    float brightest = 0, darkest = 1;
    world.Run(1.3f);
    for (int i = 0; i < 70; ++i)
    {
        world.Frame();
        brightest = std::max(brightest, brightness(blinker));
        darkest = std::min(darkest, brightness(blinker));
    }
    EXPECT_EQ(brightest, 1);
    EXPECT_EQ(darkest, 0);
}

TEST_F(CarParts, OfTwoSirensTheDriversIsHeard)
{
    const Handle<EmergencyLights> bar = world.NewObject("bar", car)->Add<EmergencyLights>();
    bar->sirenSound = Resources().Load<AudioClip>("sounds/siren");
    const Handle<Siren> siren = world.NewObject("siren", car)->Add<Siren>();
    siren->audio = siren->Object().Add<AudioSource>();
    siren->audio->clip = bar->sirenSound;
    struct Case
    {
        bool hint, button;
        float bar;
    };
    // Each row switches the bar and then the driver's siren. The bar sounds at 0.45 only while the
    // driver's siren is off, and the last row repeats the second to show that it comes back after
    // being silenced.
    for (const Case& c : {Case{false, false, 0}, {true, false, 0.45f}, {true, true, 0}, {false, true, 0}, {true, false, 0.45f}})
    {
        bar->SwitchEmergencyLights(c.hint);
        c.button ? siren->Play() : siren->Stop();
        world.Frame();
        const AudioSource& second = *bar->Get<AudioSource>();
        EXPECT_EQ(second.IsPlaying() ? second.volume : 0, c.bar) << c.hint << c.button;
        EXPECT_EQ(siren->audio->IsPlaying(), c.button);
    }
    bar->SwitchEmergencyLights(false);
}

TEST_F(CarParts, TheLightBarSwingsWhileItIsOn)
{
    EmergencyLights::emergencyLightsSwitch = false;          // an earlier test may have left it on
    world.New<Camera>("camera")->Object().Add<CarCameras>(); // twice as far away as the nearest view
    const Handle<SceneObject> object = world.NewObject("bar", car);
    std::vector<Handle<LensFlare>> flares;
    for (int i = 0; i < 4; ++i)
        flares.push_back(world.New<LensFlare>("flare", object));
    const Handle<EmergencyLights> bar = object->Add<EmergencyLights>();
    bar->maxLightBrightness = 2;
    bar->flashSpeed = 4;
    world.Frame();
    // This switch is static, so the last line of the test puts it back.
    EmergencyLights::SetEmergencyQualityLightsSwitch(true);
    bar->ChangeLightsMode(EmergencyLightMode::Sinusoid);
    EXPECT_EQ(flares[1]->brightness, 0); // the lights are still off
    bar->SwitchEmergencyLights(true);
    // Neighbouring flares swing in opposite phase: one starts dark while the other starts at its
    // peak, and half a second later they have changed places. The peak is 1 because the camera's
    // distance halves the maximum of 2.
    EXPECT_EQ(flares[0]->brightness, 0);
    EXPECT_EQ(flares[1]->brightness, 1);
    world.Run(0.5f);
    EXPECT_GT(flares[0]->brightness, 0.9f);
    EXPECT_LT(flares[1]->brightness, 0.1f);
    // Without an argument the call toggles, here from on to off, and the flare goes dark without
    // waiting for a frame.
    bar->SwitchEmergencyLights();
    EXPECT_EQ(flares[0]->brightness, 0);
    EmergencyLights::SetEmergencyQualityLightsSwitch(false);
}
