/*
 * Drives the camera settings through a small scene of touchable buttons, a cabin camera, an
 * outside rig and a bare vehicle, without loading a mission. Taps and direct calls go in; what
 * comes out is read from the rig, the buttons' states and a log of the announced view changes. The
 * fixture ends its setup by raising VehicleLoaded, so a test begins with the view from behind and
 * one entry in that log. Time passes only where a test lets frames run or taps a button, so
 * changes by direct calls must take effect at once.
 */
#include "cameras/CameraSettingsManager.h"

#include "cameras/CameraFreeMove.h"
#include "cameras/CameraPositionCommand.h"
#include "cameras/CarCameras.h"
#include "cameras/InverseCameraCommand.h"
#include "cameras/InvertCamera.h"
#include "cameras/ShowElementWithCameraType.h"
#include "cameras/ToggleView.h"
#include "cameras/VehicleAutomaticCamera.h"
#include "engine/render/Camera.h"
#include "run/MissionRun.h"
#include "ui/TestGui.h"
#include "ui/widgets/SwitchButton.h"
#include "vehicles/CarProximitySensor.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;
using enum RelativeCameraPosition;

namespace
{
/// A game scene with a vehicle and camera buttons.
struct CameraSettingsTest : testing::Test
{
    // The members with initializers below are already made when this body runs. The cabin is
    // registered and the listener added before VehicleLoaded is raised, as otherwise the first
    // view change would be missing from the log.
    CameraSettingsTest()
    {
        cabin->SetEnabled(false);
        cameras.RegisterCabinCam(cabin);
        const Handle<SceneObject> object = world.NewObject("rig");
        object->Add<Camera>();
        rig = object->Add<CarCameras>();
        left = Button({-40, 0}, Left);
        back = Button({0, 0}, Back);
        right = Button({40, 0}, Right);
        Button({0, 40}, Front);
        sensor->relativePosition = Center;
        vehicle->SetEnabled(false); // it would measure its own direction
        game->SetEnabled(false);    // it would load a mission
        VehicleSettingsManager::Instance().CurrentVehicleSettings = std::make_shared<VehicleSettingsData>();
        game->Vehicle = vehicle;
        // Half sizes: the vehicle is 2 wide, 1.5 high and 4 long, and the cab counts as just as
        // large. The smallest camera distance follows from them.
        game->VehicleSize.cabBounds.extents = game->VehicleSize.totalBounds.extents = {1, 0.75f, 2};
        cameras.CameraPositionChanged.Add([this](RelativeCameraPosition position, CameraType type) {
            told += NameOf(position) + (type == CameraType::Cabin ? " cabin " : " ");
        });
        world.Frame();
        game->VehicleLoaded.Raise();
    }
    Handle<SwitchButton> Button(Vector2 at, RelativeCameraPosition position)
    {
        const Handle<SceneObject> object = world.Touchable(NameOf(position), at);
        const Handle<SwitchButton> button = object->Add<SwitchButton>();
        object->Add<CameraPositionCommand>()->cameraPosition = position;
        // Activated last, so that the button already has its command and position when it comes to
        // life.
        object->SetActive(true);
        return button;
    }
    // Empties the log as it is read, so a check sees only what was told since the one before.
    std::string Told() { return std::exchange(told, ""); }

    TestGui world;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    Handle<GameManager> game = world.New<MissionRun>();
    Handle<Vehicle> vehicle = world.New<Vehicle>("vehicle");
    Handle<CarProximitySensor> sensor = world.New<CarProximitySensor>("sensor", &vehicle->Object());
    Handle<Camera> cabin = world.New<Camera>("cabin");
    Handle<CarCameras> rig;
    Handle<SwitchButton> left, back, right;
    std::string told;
};
}

TEST_F(CameraSettingsTest, ALoadedVehicleIsSeenFromBehind)
{
    EXPECT_EQ(Told(), "Back ");
    EXPECT_TRUE(back->State());
    EXPECT_EQ(rig->target, &sensor->Object());
    // The half diagonal of the vehicle's ground plan plus half a metre: the root of 1 + 4 is about
    // 2.24, which gives 2.74.
    EXPECT_FLOAT_EQ(rig->distanceMin, std::sqrt(5.0f) + 0.5f);
    // The vehicle stands at the origin, so the length of the rig's position is its distance, 20 by
    // default.
    EXPECT_NEAR(Length(rig->Position()), 20, 1e-3f);

    world.Tap({0, 0}); // switches the button off, but doesn't move the camera
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(cameras.CurrentCameraPosition(), Back);
    world.Tap({40, 0});
    EXPECT_EQ(Told(), "Right ");
    // Standing on the right, the camera looks to the left, hence the negative angle.
    EXPECT_EQ(rig->yawAngle, -90);
    game->VehicleLoaded.Raise(); // a restart
    EXPECT_EQ(Told(), "Back ");
}

TEST_F(CameraSettingsTest, TheLastSettingOfAPositionCounts)
{
    // Adds a second entry for Back after the one that is there by default. The reference holds
    // only until the list grows again.
    OutsideCameraSetting& added =
        VehicleSettingsManager::Instance().CurrentVehicleSettings->CameraSettings.OutsideCameraPositions.emplace_back(Back);
    added.Distance = 7;
    added.Target = CameraTarget::SensorFront; // this vehicle has no such sensor
    cameras.SetCameraPosition(Back);
    EXPECT_EQ(rig->distance, 7);
    // The fixture's single sensor is in the centre, so the search for one in front fails and the
    // vehicle itself becomes the target.
    EXPECT_EQ(rig->target, &vehicle->Object());
}

TEST_F(CameraSettingsTest, WithoutAButtonThePlayerMovesTheCamera)
{
    // No button in the scene stands for this position, so the camera becomes free and the buttons
    // go out. The log holds only the entry from the setup: this change isn't announced.
    cameras.SetOutsideCameraPosition(Bonnet);
    EXPECT_EQ(cameras.CurrentCameraPosition(), Free);
    EXPECT_FALSE(back->State());
    EXPECT_EQ(Told(), "Back ");

    cameras.SetOutsideCameraPosition(Right);
    cameras.ChangeCameraType(CameraType::Cabin);
    // The cabin is announced with Back, though the outside position stays Right and is there again
    // on return.
    EXPECT_EQ(Told(), "Right Back cabin ");
    EXPECT_EQ(cameras.CurrentCameraPosition(), Right);
    EXPECT_EQ(cameras.GetCurrentCamera(), cabin);
    EXPECT_TRUE(cabin->IsEnabled() && !rig->camera->IsEnabled());
    // In the cabin this leaves the outside choice alone, so its button stays on.
    cameras.SetFreeMoveMode();
    EXPECT_TRUE(right->State());
}

TEST_F(CameraSettingsTest, OneButtonShowsOneViewAfterAnother)
{
    const Handle<SceneObject> next = world.Touchable("next", {80, 0});
    next->Add<Trevalo::Button>();
    // The first entry is the default, outside and from behind. The presses below go through the
    // list in this order and start again at its end.
    next->Add<ToggleView>()->views = {{}, {.cameraType = CameraType::Cabin}, {.cameraPosition = Right}, {.cameraPosition = Left}};
    next->SetActive(true);
    world.Frame();
    game->VehicleLoaded.Raise();
    const auto press = [&] {
        world.Tap({80, 0});
        return cameras.CurrentCamType() == CameraType::Cabin ? "cabin" : NameOf(cameras.CurrentCameraPosition());
    };
    const auto drag = [&] {
        // In the cabin a drag only raises the event, without making the outside camera free.
        if (cameras.CurrentCamType() == CameraType::Outside)
            cameras.SetFreeMoveMode();
        CameraFreeMove::CameraMoved.Raise();
    };
    EXPECT_EQ(press(), "Right") << "a vehicle without a cabin";
    // With a placement for the cab camera, the vehicle counts as having a cabin, and the second
    // view is no longer skipped.
    VehicleSettingsManager::Instance().CurrentVehicleSettings->CameraSettings.CabCameraPlacement.CabSensorOffset =
        TransformValue({0, 1, 0}, {}, Vector3::One());
    EXPECT_EQ(press(), "Left");
    EXPECT_EQ(press(), "Back");
    drag();
    // After a drag outside, the press first restores the view that was dragged away and doesn't go
    // on to the next.
    EXPECT_EQ(press(), "Back");
    EXPECT_EQ(press(), "cabin");
    drag();
    EXPECT_EQ(press(), "Right") << "the driver looks ahead again by himself";
    cameras.SetOutsideCameraPosition(Left); // as a mission does
    // The press goes on from the view now shown, wherever it came from: after Left, the last in
    // the list, comes Back.
    EXPECT_EQ(press(), "Back");
}

TEST_F(CameraSettingsTest, AMirroredViewSwapsTheSides)
{
    rig->Object().Add<InvertCamera>();
    const Handle<SceneObject> button = world.Touchable("mirror", {80, 0});
    button->Add<Trevalo::Button>();
    button->Add<InverseCameraCommand>();
    button->SetActive(true);
    world.Frame();
    const Matrix4 before = rig->camera->Projection();
    // Drops the entry from the setup, so that the later check sees only the tap on the left
    // button.
    Told();
    world.Tap({80, 0});
    // Negating the horizontal scale mirrors the picture. Left and right are swapped on screen, so
    // the left button has to choose the right side.
    EXPECT_EQ(rig->camera->Projection().columns[0].x, -before.columns[0].x);
    world.Tap({-40, 0});
    EXPECT_EQ(Told(), "Right ");
    EXPECT_EQ(rig->yawAngle, -90);
    // This camera comes into being while the view is mirrored and must take that over without a
    // tap; the second tap then has to reach both cameras.
    const Handle<Camera> ofNextMission = world.New<Camera>();
    ofNextMission->Object().Add<InvertCamera>();
    world.Run(1);
    EXPECT_TRUE(ofNextMission->invertCulling) << "as the steering still is";
    world.Tap({80, 0});
    EXPECT_EQ(rig->camera->Projection(), before);
    EXPECT_FALSE(rig->camera->invertCulling);
    EXPECT_FALSE(ofNextMission->invertCulling);
}

TEST_F(CameraSettingsTest, ComesBackFromTheBusStop)
{
    const Handle<SceneObject> stop = world.NewObject("stop");
    // The player's own turn is what must survive: the view of the bus stop changes target, angle
    // and distance, but must not replace the last outside settings.
    rig->Turn(33, 0);
    cameras.SetCameraForBusStop(stop, -150, 12, 35);
    EXPECT_EQ(rig->target, stop);
    EXPECT_EQ(rig->distance, 12);
    cameras.ForceCameraPosition(cameras.LastOutsideCameraSettings());
    EXPECT_EQ(rig->target, &sensor->Object());
    EXPECT_EQ(rig->yawAngle, 33);
    EXPECT_EQ(rig->distance, 20);
}

TEST_F(CameraSettingsTest, ElementsShowByTheKindOfView)
{
    const Handle<ShowElementWithCameraType> wheel = world.New<ShowElementWithCameraType>("wheel");
    wheel->cameraType = CameraType::Cabin;
    // Reverses the rule: the element is hidden in the cabin and shown outside. It must hear of the
    // change while inactive, or it could never come back.
    wheel->stateWithCamera = false;
    cameras.ChangeCameraType(CameraType::Cabin);
    EXPECT_FALSE(wheel->Object().IsActive());
    cameras.ChangeCameraType(CameraType::Outside);
    EXPECT_TRUE(wheel->Object().IsActive());
}

TEST_F(CameraSettingsTest, WhoGivesThrottleAfloatLooksAheadWhileTheBoatSlidesBack)
{
    vehicle->Object().Add<VehicleAutomaticCamera>()->isByBrake = true;
    // The boat moves backwards throughout; only the throttle changes, and it alone decides the
    // view here. At 0 the camera looks back, at 1 ahead.
    vehicle->SetDrivingDirection(-5);
    PlayerInput::Instance().SetUseRemote(true);
    for (const auto& [throttle, position] : {std::pair{1.0f, Back}, {0.0f, Front}, {1.0f, Back}})
    {
        PlayerInput::Instance().SetThrottle(throttle);
        world.Frame();
        EXPECT_EQ(cameras.CurrentCameraPosition(), position);
    }
}

TEST_F(CameraSettingsTest, TheViewFollowsTheDrivingDirection)
{
    vehicle->Object().Add<VehicleAutomaticCamera>();
    struct Case
    {
        float direction;
        RelativeCameraPosition position;
    };
    // The order matters, as each case starts from the view the last one left. Between -1 and 1,
    // limits included, the view stays: -1 keeps Back and -1.2 gives Front, then 1 keeps Front and
    // 1.2 gives Back. Slow rolling to and fro thus doesn't make the camera flip.
    for (const Case& c : {Case{-1, Back}, {-1.2f, Front}, {1, Front}, {1.2f, Back}})
    {
        vehicle->SetDrivingDirection(c.direction);
        world.Frame();
        EXPECT_EQ(cameras.CurrentCameraPosition(), c.position) << c.direction;
    }
    // A side view chosen by the player is left alone, even at a speed that would otherwise turn
    // the view to Front.
    cameras.SetOutsideCameraPosition(Right);
    vehicle->SetDrivingDirection(-5);
    world.Frame();
    EXPECT_EQ(cameras.CurrentCameraPosition(), Right);
}
