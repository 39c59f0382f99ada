/*
 * Plays whole levels and checks what the player gets to see: his vehicle, the goal, signs and
 * texts, and which view returns after a zone, a rescue, a shot or a restart. A Mission loads a
 * level, Start begins it, Put sets the vehicle down, and Wait or RunUntil lets pictures pass while
 * the camera follows. Results come from the main camera's picture, as fractions with heights
 * counted from the lower edge, or from the rig and the settings manager. After RestartLevel or
 * LoadLevel the tests call Load before they judge the new level.
 */
#include "cameras/ActionCameraController.h"
#include "cameras/ActionCameraTriggerController.h"
#include "cameras/CabinCamera.h"
#include "cameras/CameraFreeMove.h"
#include "cameras/CameraSettingsCollider.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "cameras/InverseCameraCommand.h"
#include "cameras/WorthSeeing.h"

#include "engine/audio/AudioListener.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneReader.h"
#include "engine/scene/Template.h"
#include "engine/sprite/TextSprite.h"
#include "levels/Mission.h"
#include "levels/SceneryDataManager.h"
#include "navigation/WaypointManager.h"
#include "traffic/Sign.h"
#include "traffic/people/PedestrianManager.h"
#include "ui/input/Button.h"
#include "vehicles/VehicleSettingsManager.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// Whether a wall or a house hides the vehicle. Anything as thin as a post doesn't count.
bool IsHidden(const CarCameras& rig)
{
    const Physics& physics = World::Current().Get<Physics>();
    const Vector3 eye = rig.camera->Position();
    int blocked = 0;
    // Three rays, one to the middle and two that end 0.4 metres to either side of it. A post stops
    // one of them and a wall at least two, which is what the last line asks for.
    for (const float aside : {-0.4f, 0.0f, 0.4f})
    {
        const Vector3 way = rig.target->Position() + rig.Object().Right() * aside - eye;
        blocked += physics.Raycast({eye, Normalized(way)}, Length(way), Layers::Current().Mask({"Default"}), Triggers::Ignore).has_value();
    }
    return blocked > 1;
}

// Builds a zone that reaches 15 metres to either side of z: one at 30 spans 15 to 45 and one at 50
// spans 35 to 65, so both hold between 35 and 45. The pitch limit of 15 lies below the 18 of the
// view from behind, so a limit that is left over shows.
Handle<CameraSettingsCollider> AddZone(float z, float distanceMax)
{
    const Handle<SceneObject> object = World::Current().NewObject("zone");
    object->SetLayer(Layers::Current().Index("Zone"));
    object->SetPosition({-95, 1, z});
    const Handle<BoxCollider> box = object->Add<BoxCollider>();
    box->SetSize({12, 12, 30});
    box->SetTrigger(true);
    const Handle<CameraSettingsCollider> made = object->Add<CameraSettingsCollider>();
    made->distanceMax = distanceMax;
    made->pitchAngleMax = 15;
    return made;
}
}

TEST(Views, NothingHidesTheCarHoweverThePlayerTurnsTheCamera)
{
    Mission mission("level04");
    Traffic_v2::PedestrianManager::Instance()->Object().SetActive(false);
    mission.Start();
    mission.Put({94, 0.1f, -22.2f}, 90);
    mission.Wait(2); // until the camera has settled
    ScriptedDriver driver(*mission.world.input);
    driver.way = {{94, 0, -22.2f}, {105, 0, -21.5f}, {111, 0, -16}, {115, 0, -12.2f},
                  {126, 0, -12},   {131, 0, -17},    {138, 0, -22}, {170, 0, -22}};
    driver.cruise = 5;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const CarCameras& rig = *cameras.CarCamera();
    const CameraSettingsCollider& roof = *mission.world.Find("under the roof")->Get<CameraSettingsCollider>();
    InputSource& input = *mission.world.input;

    float hidden = 0, longest = 0, highest = 0;
    int frame = 0;
    bool wasUnderTheRoof = false;
    const auto look = [&] {
        driver.Drive(*mission.Game().Vehicle);
        // A drag lasts 50 of 60 pictures. The first one goes from 640 to 836 across and from 400
        // to 351 in height; the next goes the other way at 0.6 of that pace, to about 522, so the
        // camera keeps turning on in the long run.
        const int step = frame++ % 60;
        const float way = frame % 120 < 60 ? 1 : -0.6f;
        step == 0    ? input.TouchDown({640, 400})
        : step == 50 ? input.TouchUp()
                     : input.TouchMove({640 + way * 4 * float(step), 400 - way * float(step)});
        if (frame % 45 == 0)
            input.TurnWheel(frame % 90 == 0 ? 2 : -3);
        // Counts seconds without a break, at 60 pictures a second; one clear picture sets it back
        // to 0. The 0.2 allowed below are 12 pictures.
        hidden = IsHidden(rig) ? hidden + 1 / 60.0f : 0;
        longest = std::max(longest, hidden);
        // The exchange yields false in the first picture under the roof, so that one isn't
        // measured. It may still show the pitch from before the limit.
        if (roof.IsHolding() && std::exchange(wasUnderTheRoof, true))
            highest = std::max(highest, rig.pitchAngle);
        return mission.Game().Vehicle->Position().x > 160;
    };
    EXPECT_TRUE(mission.RunUntil(look, 60)) << "hit " << mission.hit << " at " << mission.hitAt;
    EXPECT_TRUE(wasUnderTheRoof);
    EXPECT_LE(highest, roof.pitchAngleMax + 10); // one step of the drag may pass before the limit applies
    EXPECT_LT(longest, 0.2f);

    input.TouchUp();
    driver.LetGo();
    cameras.SetOutsideCameraPosition(RelativeCameraPosition::Back);
    mission.Wait(1.5f);
    const CarCameraSettings& own = VehicleSettingsManager::Instance().CurrentVehicleSettings->CameraSettings;
    EXPECT_EQ(rig.distance, own.OutsideCameraPositions.front().Distance);
    EXPECT_EQ(rig.distanceMax, own.OutsideMaxDistance);
    EXPECT_EQ(rig.pitchAngleMax, 90);
}

TEST(Views, ATruckIsSeenWholeAndLargeWithAndWithoutItsTrailer)
{
    for (const char* level : {"level36", "level37"})
    {
        Mission mission(level);
        mission.Start();
        const Bounds& size = mission.Game().VehicleSize.totalBounds;
        // Projects a point of the vehicle's lengthwise axis into the picture. Seen from behind,
        // the tail is nearest and lies lowest, so the difference to the front is the share of the
        // height that the vehicle fills.
        const auto heightOf = [&](float z) {
            return Camera::Main()->WorldToViewport(mission.Game().Vehicle->Object().PointToWorld({0, 0, z})).y;
        };
        const float tail = heightOf(size.Min().z), bumper = heightOf(size.Max().z); // as fractions of the picture's height
        EXPECT_GT(tail, 0.1f) << level;                                             // above the HUD panels at the lower edge
        EXPECT_GT(bumper - tail, 0.2f) << level;
    }
}

TEST(Views, WhoFillsUpSeesHisCarAndThePumps)
{
    Mission mission("level11"); // a mission that doesn't end at the filling station
    mission.Start();
    mission.Put({121, 0.2f, -11}, 90);
    mission.Wait(2);
    EXPECT_FALSE(IsHidden(*CameraSettingsManager::Instance().CarCamera()));
    for (const Vector3& each : {Vector3{118.7f, 0.3f, -11}, {117.8f, 0.5f, -9.1f}, {122.2f, 0.5f, -9.1f}}) // bumper, pumps
    {
        const Vector3 place = Camera::Main()->WorldToViewport(each);
        EXPECT_TRUE(place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1) << ToText(each) << " is out of the picture";
    }
}

TEST(Views, ATrucksCameraIsNotCaughtInTheRoofThatItDrivesUnder)
{
    Mission mission("level63");
    mission.SendCarsHome();
    mission.Start();
    mission.Put({120, 0.2f, -11.2f}, 90);
    mission.Wait(2);
    const CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    EXPECT_GT(Distance(rig.Position(), rig.target->Position()), rig.distance * 0.8f);
    // The pitch is checked too, because a camera could also keep its distance under a roof by
    // sinking.
    EXPECT_GT(rig.pitchAngle, 20);
}

TEST(Views, TheRightStickTurnsTheCameraAlsoStraightAsideOrUp)
{
    Mission mission("level04");
    mission.Start();
    mission.Wait(1);
    std::vector<Pad>& pads = mission.world.input->NextPads();
    const CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    // Holds the stick for half a second and returns the cross product of the views before and
    // after. Its length is the sine of the angle, so 0.1 is about 6 degrees. A turn to the right
    // gives a positive y. A turn up or down gives an axis that lies level, which is why the last
    // check takes the length.
    const auto turned = [&](const Pad& pad) {
        const Vector3 before = rig.camera->Object().Forward();
        pads.assign(1, pad);
        mission.Wait(0.5f);
        return Cross(before, rig.camera->Object().Forward());
    };
    EXPECT_GT(turned({.name = "Pad", .rightX = 1}).y, 0.1f);
    EXPECT_LT(turned({.name = "Pad", .rightX = -1}).y, -0.1f);
    EXPECT_GT(Length(turned({.name = "Pad", .rightY = 1})), 0.03f);
}

TEST(Views, AZoneGivesBackWhatThePlayerHadChosenAndTheLastOfSeveralCounts)
{
    Mission mission("level04");
    mission.Start();
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    CarCameras& rig = *cameras.CarCamera();
    AddZone(30, 8);
    AddZone(50, 6);
    using enum RelativeCameraPosition;
    for (const RelativeCameraPosition chosen : {Back, Center})
    {
        cameras.SetOutsideCameraPosition(chosen);
        rig.Zoom(13);
        struct Place
        {
            float z, distanceMax;
            RelativeCameraPosition view;
        };
        // The route enters the first zone, goes on to where both hold, then back and out. The last
        // limit is read from the rig when the list is built, before the vehicle is put into a
        // zone, so it is the vehicle's own.
        for (const Place& each : {Place{22, 8, Back}, {40, 6, Back}, {22, 8, Back}, {-40, rig.distanceMax, chosen}})
        {
            mission.Put({-97, 0.1f, each.z}, 0);
            mission.Wait(1.5f);
            EXPECT_EQ(rig.distanceMax, each.distanceMax) << each.z;
            EXPECT_EQ(cameras.CurrentCameraPosition(), each.view) << each.z;
            if (each.z > 0)
                rig.Zoom(7); // applies only inside the zone
        }
        // The 13 from before the zones must return, not the 7 set inside them. The pitches of 18
        // and 88 both lie above the zones' limit of 15 and must come back too.
        EXPECT_EQ(rig.distance, 13);
        EXPECT_EQ(rig.pitchAngle, chosen == Back ? 18 : 88);
    }
}

TEST(Views, WhoHasLookedAroundSeesHisWayWhenHeDrivesOn)
{
    Mission mission("level03");
    mission.Start();
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    cameras.SetCameraPosition(RelativeCameraPosition::Free);
    cameras.CarCamera()->Turn(90, 0);
    // 4 seconds of standing leave the turned view alone, and 4 seconds of driving bring it back
    // behind the vehicle. The equal waits show that driving, not time, ends the free look.
    mission.Wait(4);
    EXPECT_EQ(cameras.CarCamera()->yawAngle, 90) << "while he stands he looks as long as he likes";
    mission.world.input->Hold(Key::Up);
    mission.Wait(4);
    EXPECT_EQ(cameras.CurrentCameraPosition(), RelativeCameraPosition::Back);
    EXPECT_EQ(cameras.CarCamera()->yawAngle, 0);
}

TEST(Views, WhoBacksUpCanBeginAgain)
{
    Mission mission("level03");
    mission.Start();
    mission.world.input->Hold(Key::Down);
    // The restart has to happen while the view from the front is shown, so the test waits for it.
    // What goes wrong then is looked for in the log, as a line that begins with "exception".
    ASSERT_TRUE(
        mission.RunUntil([] { return CameraSettingsManager::Instance().CurrentCameraPosition() == RelativeCameraPosition::Front; }, 8));
    mission.Wait(1);
    mission.Game().RestartLevel();
    mission.Load();
    for (const std::string& line : mission.world.log->lines)
        EXPECT_FALSE(line.starts_with("exception")) << line;
}

TEST(Views, WhoBacksUpSeesHisGoal)
{
    for (const char* level : {"level01", "level27", "level36"}) // a car, a quad and a truck
    {
        Mission mission(level);
        mission.SendCarsHome();
        mission.Start();
        const SceneObject& goal = mission.Game().FinishMonitor->Object();
        // 13 metres before the goal with the goal's own heading, so that reversing leads straight
        // to it. At 1.5 metres per second for 1.5 seconds the vehicle comes 2.25 metres closer, to
        // about 10.75.
        mission.Put(goal.Position() + goal.Forward() * 13 + Vector3::Up() * 0.1f, goal.EulerAngles().y);
        const SceneObject& vehicle = mission.Game().Vehicle->Object();
        // The velocity is set anew in each picture, so that friction can't slow the vehicle down.
        // The comma yields false, so RunUntil uses up its full time.
        mission.RunUntil([&] { return mission.Game().Vehicle->Rigidbody()->SetVelocity(vehicle.Forward() * -1.5f), false; }, 1.5f);
        const Camera& eyes = *Camera::Main();
        EXPECT_GT(eyes.WorldToViewport(goal.Position()).y, 0.04f) << level;
        EXPECT_LT(eyes.WorldToViewport(vehicle.Position()).y, 0.8f) << level << ": the clock hides him";
    }
}

TEST(Views, WhoBacksUpRoundACornerSeesTheBayBesideHisStick)
{
    Mission mission("level03");
    mission.Start();
    const SceneObject& goal = mission.Game().FinishMonitor->Object();
    const SceneObject& vehicle = mission.Game().Vehicle->Object();
    for (const float side : {-6.0f, 6.0f})
    {
        // The tail points slightly away from the goal: at a side of -6, a yaw of 10 lets the
        // reversing vehicle drift towards smaller x while the goal lies at larger x. The other
        // case has both signs turned.
        mission.Put(goal.Position() + Vector3{side, 0.1f, 8}, side < 0 ? 10.0f : -10.0f);
        mission.RunUntil([&] { return mission.Game().Vehicle->Rigidbody()->SetVelocity(vehicle.Forward() * -1.5f), false; }, 1.5f);
        const Vector3 seen = Camera::Main()->WorldToViewport(goal.Position());
        EXPECT_TRUE(seen.x > 0.3f && seen.x < 0.7f && seen.y > 0.04f) << ToText(seen);
    }
}

TEST(Views, WhoBacksUpToAHouseSeesHisVehicleAndTheWallAndTheCameraStaysBeforeIt)
{
    struct Case
    {
        const char* level;
        float speed;
    };
    for (const Case& c : {Case{"level01", 8}, {"level41", 4}, {"level60", 5}}) // a car, a fire engine and a quad
    {
        Mission mission(c.level);
        mission.SendCarsHome();
        mission.Start();
        mission.Put({-160, 0.1f, -5}, 90);
        mission.world.input->Hold(Key::Down);
        const LayerMask hard = Layers::Current().Mask({"Default"});
        const float wall = mission.world.Get<Physics>().Raycast({{-170, 1.5f, -5}, {-1, 0, 0}}, 40, hard, Triggers::Ignore)->point.x;
        const Vehicle& vehicle = *mission.Game().Vehicle;
        const float bumper = mission.Game().VehicleSize.totalBounds.Min().z;
        const Camera& eyes = *Camera::Main();
        float farthest = 0;
        // The held key does the reversing, and the speed is merely capped. The bumper's z is
        // negative; as the vehicle faces along x, adding it to the position gives the x of the
        // rear. The run ends when that is 1.5 metres before the wall.
        ASSERT_TRUE(mission.RunUntil(
            [&] {
                if (vehicle.Velocity() > c.speed)
                    mission.Game().Vehicle->Rigidbody()->SetVelocity(vehicle.Object().Forward() * -c.speed);
                // The smallest x is the camera's deepest point towards the house. If it stays
                // above the wall's x, the camera has not passed through.
                farthest = std::min(farthest, eyes.Position().x);
                return vehicle.Position().x + bumper < wall + 1.5f;
            },
            15))
            << c.level;
        EXPECT_GT(farthest, wall) << c.level;
        for (const Vector3& place : {Vector3{wall, 0, -5}, vehicle.Position()})
        {
            const Vector3 seen = eyes.WorldToViewport(place);
            EXPECT_TRUE(seen.y > 0.02f && seen.y < 0.8f) << c.level << ": " << ToText(seen);
        }
    }
}

TEST(Views, WhoBacksUpBesideHousesSeesHisWholeVehicleFromNear)
{
    struct Case
    {
        const char* level;
        Vector3 place;
        float yaw, speed;
    };
    for (const Case& c : {Case{"level02", {-117, 0.1f, 0}, 0, 9},          // into an alley
                          {"level02", {-116.3f, 0.1f, -21.5f}, 194, 0.5f}, // at an angle to it
                          {"level17", {93, 0.1f, 20}, 90, 2.5f}})          // on the pavement
    {
        Mission mission(c.level);
        mission.SendCarsHome();
        mission.Start();
        mission.Put(c.place, c.yaw);
        mission.Wait(1.5f);
        const SceneObject& vehicle = mission.Game().Vehicle->Object();
        const Bounds& size = mission.Game().VehicleSize.totalBounds;
        const Camera& eyes = *Camera::Main();
        // The worst values of the whole run: the tail's lowest height, the nose's greatest and the
        // camera's greatest distance. They start at the harmless end, so that pictures can only
        // make them worse.
        float tail = 1, nose = 0, farthest = 0;
        mission.RunUntil(
            [&] {
                mission.Game().Vehicle->Rigidbody()->SetVelocity(vehicle.Forward() * -c.speed);
                tail = std::min(tail, eyes.WorldToViewport(vehicle.PointToWorld({0, 0, size.Min().z})).y);
                nose = std::max(nose, eyes.WorldToViewport(vehicle.PointToWorld({0, 0, size.Max().z})).y);
                farthest = std::max(farthest, Distance(eyes.Position(), vehicle.Position()));
                return false;
            },
            1.8f);
        EXPECT_GT(tail, 0.02f) << ToText(c.place);
        EXPECT_LT(nose, 0.8f) << ToText(c.place);
        EXPECT_LT(farthest, 22) << ToText(c.place);
    }
}

TEST(Views, WhoBacksUpAlongAWallIsSeenFromItsFreeSideNotThroughTheRoof)
{
    Mission mission("level12");
    mission.SendCarsHome();
    mission.Start();
    mission.Put({102.2f, 0.1f, -31}, 0); // the wall is on the vehicle's right
    const SceneObject& vehicle = mission.Game().Vehicle->Object();
    mission.RunUntil(
        [&] {
            mission.Game().Vehicle->Rigidbody()->SetVelocity(vehicle.Forward() * -2);
            return false;
        },
        1.8f);
    // Negative x is the vehicle's left, the side away from the wall. A camera lifted straight over
    // the vehicle would have an x near 0 and fail.
    EXPECT_LT(vehicle.PointToLocal(Camera::Main()->Position()).x, -1);
}

TEST(Views, WhoHasBackedUpToSomebodySeesWhereHeDrivesOn)
{
    using enum RelativeCameraPosition;
    // With a yaw of 180 the vehicle faces south, towards the next waypoint, and is to be seen from
    // behind again. With 0 the waypoint lies at its back, so the view from the front stays.
    for (const auto& [yaw, view] : {std::pair{180.0f, Back}, {0.0f, Front}}) // the next waypoint lies to the south
    {
        Mission mission("level20");
        mission.SendCarsHome();
        mission.Start();
        mission.Put({23, 0.1f, 54}, yaw);
        CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        cameras.SetOutsideCameraPosition(Front);
        ASSERT_TRUE(mission.RunUntil([] { return Waypoints::WaypointManager::Instance()->ActiveWaypointIndex == 1; }, 10)) << yaw;
        mission.Wait(0.5f);
        EXPECT_EQ(cameras.CurrentCameraPosition(), view) << yaw;
    }
}

TEST(Views, AViewThatBeginsInAZoneIsWholeBehindIt)
{
    Mission mission("level04");
    mission.Start();
    AddZone(30, 8);
    mission.Put({-97, 0.1f, 30}, 0);
    mission.Wait(1);
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Two changes of view while the zone still holds. The one chosen last must come out with its
    // own pitch and distance, not with what the zone's 15 degrees and 8 metres leave of them.
    cameras.SetOutsideCameraPosition(RelativeCameraPosition::Front);
    mission.Wait(1);
    cameras.SetOutsideCameraPosition(RelativeCameraPosition::Right);
    mission.Wait(1);
    mission.Put({-97, 0.1f, -40}, 0);
    mission.Wait(1.5f);
    const OutsideCameraSetting own = *cameras.SettingOf(RelativeCameraPosition::Right);
    EXPECT_EQ(cameras.CarCamera()->pitchAngle, own.PitchAngle);
    EXPECT_EQ(cameras.CarCamera()->distance, own.Distance);
}

TEST(Views, ARescueInAZoneLeavesTheViewBehindItWhole)
{
    Mission mission("level04");
    mission.Start();
    AddZone(30, 5);
    mission.Put({-97, 0.1f, 30}, 0);
    mission.Wait(1);
    const Handle<SceneObject> patient = mission.world.NewObject("patient");
    patient->SetPosition({-94, 0, 34});
    WorthSeeing::Begins.Raise(*patient, true);
    mission.Wait(1);
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    ASSERT_FALSE(cameras.CarCamera()->ShowsTheWay());
    // The rescue ends while the vehicle is still in the zone, so the view from behind returns
    // under the zone's limits. Its own distance must survive that and show at z -40, well outside
    // the zone, which begins at 15.
    WorthSeeing::Ends.Raise();
    mission.Wait(1);
    mission.Put({-97, 0.1f, -40}, 0);
    mission.Wait(1.5f);
    const OutsideCameraSetting own = *cameras.SettingOf(RelativeCameraPosition::Back);
    EXPECT_EQ(cameras.CarCamera()->distance, own.Distance);
    EXPECT_EQ(cameras.CarCamera()->pitchAngle, own.PitchAngle);
}

TEST(Views, AMissionThatBeginsInAZoneGoesOnWithTheVehiclesOwnView)
{
    Mission mission("level64");
    mission.Start();
    const CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    EXPECT_LE(rig.pitchAngle, 6) << "one sees the smoke";
    // A view from above would break the limit of 6 degrees, so the check after the restart fails
    // if this choice outlives it.
    CameraSettingsManager::Instance().SetOutsideCameraPosition(RelativeCameraPosition::Center);
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_LE(rig.pitchAngle, 6) << "also who looked from above before";
    mission.Start();
    mission.Put({0, 0.1f, -59.3f}, 270);
    mission.Wait(1.5f);
    const OutsideCameraSetting own = *CameraSettingsManager::Instance().SettingOf(RelativeCameraPosition::Back);
    EXPECT_EQ(rig.pitchAngle, own.PitchAngle);
    EXPECT_EQ(rig.distance, own.Distance);
}

TEST(Views, AZoneGivesTheNextVehicleNothingOfTheFormerView)
{
    Mission mission("level04");
    mission.Start();
    const Handle<CameraSettingsCollider> zone = AddZone(30, 14);
    // The vehicle stands 5 metres past the zone's end at 45 and faces away from it, so it is the
    // camera behind it that brings the zone into force. The next level is loaded while the zone
    // holds.
    mission.Put({-97, 0.1f, 50}, 0);
    ASSERT_TRUE(mission.RunUntil([&] { return zone->IsHolding(); }, 2));
    Settings::GameSettings::Instance().levelSettings.SetLevelName("level62");
    mission.Game().LoadLevel(false);
    mission.Load();
    mission.Wait(1.5f);
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    EXPECT_EQ(cameras.CarCamera()->distance, cameras.SettingOf(RelativeCameraPosition::Back)->Distance);
}

TEST(Views, WhoRestartsBeforeAWallSeesHisVehicleWhole)
{
    Mission mission("level12");
    mission.Start();
    mission.Put({120, 0.2f, -8}, 180); // under the filling station's roof, with the vehicle's rear to the kiosk
    const CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    const auto away = [&] { return Distance(rig.Position(), rig.TargetPosition()); };
    // The kiosk first has to push the camera in to less than 5 metres, otherwise the restart would
    // have nothing to undo. No wait follows Load, so the full distance must be there at once and
    // not after a glide.
    ASSERT_TRUE(mission.RunUntil([&] { return away() < 5; }, 3));
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_NEAR(away(), CameraSettingsManager::Instance().SettingOf(RelativeCameraPosition::Back)->Distance, 0.1f);
}

TEST(Views, AMissionBeginsWithItsOwnViewWhateverWasShownBefore)
{
    Mission mission("level23"); // with a hill behind the boat
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    cameras.SetOutsideCameraPosition(RelativeCameraPosition::Left);
    mission.Wait(0.1f);
    mission.Game().RestartLevel();
    mission.Load();
    mission.Wait(0.5f);
    EXPECT_EQ(cameras.CarCamera()->pitchAngle, cameras.SettingOf(RelativeCameraPosition::Back)->PitchAngle);
}

TEST(Views, AZoneThatOnlyTheCameraIsInHoldsItSteadilyAlsoDuringARescue)
{
    struct Case
    {
        float z, yaw;
    };
    // Both vehicles stand 4 metres outside the zone, which spans 15 to 45, and turn their backs to
    // it, so that the camera behind them is inside.
    for (const Case& c : {Case{49, 0}, {11, 180}})
    {
        Mission mission("level04");
        mission.Start();
        const Handle<CameraSettingsCollider> zone = AddZone(30, 5); // a limit of 5 metres would pull the camera out of the zone
        mission.Put({-97, 0.1f, c.z}, c.yaw);
        int changes = 0;
        bool wasHolding = false;
        // Adds 1 when the state differs from that of the picture before. A zone whose own limit
        // drew the camera out would let go, take hold again and so on; a count of 1 is the single
        // step from off to on.
        const auto look = [&] { return changes += zone->IsHolding() != std::exchange(wasHolding, zone->IsHolding()), false; };
        mission.RunUntil(look, 5);
        const Handle<SceneObject> patient = mission.world.NewObject("patient");
        patient->SetPosition(mission.Game().Vehicle->Object().PointToWorld({3, 0, 4}));
        WorthSeeing::Begins.Raise(*patient, true);
        mission.RunUntil(look, 2);
        EXPECT_TRUE(zone->IsHolding()) << c.yaw;
        EXPECT_EQ(changes, 1) << c.yaw;
    }
}

TEST(Views, AZoneWithoutOneOfItsKeysIsLeftOut)
{
    TestWorld world;
    const Template element{SceneReader("zone").Read(R"({"name": "zone", "CameraSettingsCollider": {}})")};
    Levels::LevelElementSerializable entry;
    entry.ElementParameters = std::make_shared<Levels::ElementParameters>();
    // Each pass tries the element before it adds the key, so the first runs without parameters and
    // the fourth lacks just distanceMax. A message therefore names the first key still missing.
    // After the loop the four are there and the element loads.
    for (const char* key : {"heightMax", "pitchAngleMin", "pitchAngleMax", "distanceMax"})
    {
        EXPECT_FALSE(Levels::SceneryDataManager::Instance().LoadSceneryElement(entry, element, "zone")) << key;
        (*entry.ElementParameters)[key] = 7.0f;
    }
    const auto zone = Levels::SceneryDataManager::Instance().LoadSceneryElement(entry, element, "zone");
    EXPECT_EQ(zone->Get<CameraSettingsCollider>()->distanceMax, 7);
}

TEST(Views, ATreeBetweenVehicleAndCameraGoes)
{
    Mission mission("level02");
    mission.Start();
    // A reference, so that each check reads the current value. Its x and y hold the tree's x and z
    // on the ground, and w is 1 while a tree is taken away, else 0. The checks with Near compare z
    // with itself and so leave it out.
    const Vector4& gone = Environment::Current().hidingTree;
    EXPECT_EQ(gone.w, 0);
    mission.Put({-46, 0.1f, 56}, 180); // a tree stands behind the vehicle
    mission.Wait(2);
    EXPECT_TRUE(Near(gone, {-46, 62.6f, gone.z, 1})) << gone.x << " " << gone.y << " " << gone.w;
    mission.Put({-40, 0.1f, 40}, 180);
    mission.Wait(2);
    EXPECT_EQ(gone.w, 0);
    mission.Put({-70.7f, 0.1f, -66.8f}, 0); // two trees behind the vehicle, the camera inside the second
    CameraSettingsManager::Instance().SetOutsideCameraPosition(RelativeCameraPosition::Front);
    mission.Wait(2);
    EXPECT_TRUE(Near(gone, {-70.7f, -72.5f, gone.z, 1})) << gone.x << " " << gone.y << " " << gone.w;
}

TEST(Views, RoofsFadeWhereTheyHideTheRoad)
{
    Mission mission("level03");
    mission.Start();
    const SceneObject& vehicle = mission.Game().Vehicle->Object();
    const auto drive = [&](float turn, float seconds) {
        return mission.RunUntil(
            [&] {
                mission.Game().Vehicle->Rigidbody()->SetVelocity(vehicle.Forward() * 3);
                mission.Game().Vehicle->Rigidbody()->SetAngularVelocity({0, turn, 0});
                return Environment::Current().openRoofs.x == 1;
            },
            seconds);
    };
    mission.Put({-50, 0.1f, -48.5f}, 90); // beside a row of garages
    mission.Wait(1.5f);
    // 3.6 metres straight on along the garages must leave the roofs closed. This also makes sure
    // that the next result comes from the turn.
    EXPECT_FALSE(drive(0, 1.2f));
    EXPECT_TRUE(drive(1.1f, 1.2f)) << "the camera swings over them";
}

TEST(Views, WhoBacksIntoATreeSeesIt)
{
    Mission mission("level02");
    mission.SendCarsHome();
    mission.Start();
    const Vector3 trunk{-9, 0.5f, 62.75f};
    mission.Put({-2.5f, 0.1f, trunk.z}, 90);
    mission.world.input->Hold(Key::Down);
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().Vehicle->Position().x < trunk.x + 3.6f; }, 5));
    const Vector3 seen = Camera::Main()->WorldToViewport(trunk);
    // A positive z means that the trunk is in front of the camera. Without it a point behind the
    // camera could pass as well, with a height between 0 and 1.
    EXPECT_TRUE(seen.z > 0 && seen.y > 0 && seen.y < 1) << ToText(seen);
    EXPECT_GT(Environment::Current().hidingTree.z, 1); // metres of the trunk that stay visible
}

TEST(Views, AShotFromTheRoadsideEndsWithTheCameraThatThePlayerChose)
{
    Mission mission("level52");
    mission.Start();
    mission.Put({-2, 1.4f, -15}, 90);
    ScriptedDriver driver(*mission.world.input);
    driver.way = {{-2, 0, -15}, {110, 0, -15}};
    const ActionCameraController& shots = *ActionCameraController::Instance();
    const Handle<Camera> filming = shots.Get<Camera>();
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Steers on until a shot begins or ends, as asked, and yields false if that doesn't happen in
    // time.
    const auto drive = [&](bool isOn) {
        return mission.RunUntil([&] { return driver.Drive(*mission.Game().Vehicle), shots.IsActive() == isOn; }, 15);
    };
    ASSERT_TRUE(drive(true));
    EXPECT_TRUE(filming->IsEnabled() && !cameras.GetCurrentCamera()->IsEnabled());
    EXPECT_EQ(GameTime().Scale(), 0.8f);
    // The player changes the camera while the shot runs. The shot still goes on until the vehicle
    // is past x 78, but then the cabin's camera takes over and not the one from before the shot.
    cameras.ChangeCameraType(CameraType::Cabin);
    ASSERT_TRUE(drive(false));
    EXPECT_GT(mission.Game().Vehicle->Position().x, 78);
    EXPECT_TRUE(cameras.CabCamera()->IsEnabled() && !filming->IsEnabled() && !cameras.CarCamera()->camera->IsEnabled());
    EXPECT_EQ(GameTime().Scale(), 1);

    for (const auto& trigger : mission.world.FindAll<ActionCameraTriggerController>())
        trigger->camPositions.clear(); // then the shot uses the last camera position
    driver.Take(driver.way);
    mission.Put({-2, 1.4f, -15}, 90);
    EXPECT_TRUE(drive(true));
}

/// A boat turns hard left behind the arch, so that the camera swings towards the arch's wall.
TEST(Views, TheCameraIsLowBeforeARockArchAndKeepsOutOfTheRock)
{
    Mission mission("level73");
    mission.Start();
    // The first direction is the boat's course through the arch, and the second lies at right
    // angles to it, as 205 - 115 = 90. Dot products with them turn places into metres along and
    // across the passage.
    const Vector3 arch{172, 0, 122}, way = Quaternion::Euler(0, 205, 0) * Vector3::Forward(),
                                     aside = Quaternion::Euler(0, 115, 0) * Vector3::Forward();
    const Vector3 start = arch - way * 42;
    RigidBody& body = *mission.Game().Vehicle->Rigidbody();
    const CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    mission.Put({start.x, body.Position().y, start.z}, 205);
    float yaw = 205, pitchBefore = 90, nearest = 99;
    for (int i = 0; i < 540; ++i)
    {
        // Metres past the arch, negative before it: the run starts at -42. Up to -8 the pitch is
        // noted, and between 4 and 30 the boat turns by 0.5 degrees a picture, which is 30 degrees
        // a second.
        const float done = Dot(body.Position() - arch, way);
        if (done < -8)
            pitchBefore = rig.Rotation().EulerAngles().x;
        else if (done > 4 && done < 30)
            yaw -= 0.5f;
        const Vector3 velocity = Quaternion::Euler(0, yaw, 0) * Vector3::Forward() * 8.5f;
        body.SetRotation(Quaternion::Euler(0, yaw, 0));
        body.SetVelocity({velocity.x, body.Velocity().y, velocity.z});
        mission.world.Frame(1 / 60.0f);
        const Vector3 eye = rig.Position() - arch;
        // Measures once the boat is past the arch's middle and while the camera is within 6 metres
        // of it. The wall is 10.4 metres from the middle at height 0 and 0.45 closer per metre up:
        // for a camera 4 metres high and 5 aside, 10.4 - 1.8 - 5 leaves 3.6.
        if (done > 0 && std::abs(Dot(eye, way)) < 6)
            nearest = std::min(nearest, 10.4f - 0.45f * eye.y - std::abs(Dot(eye, aside))); // the arch's walls lean inwards
    }
    EXPECT_FALSE(GameStateRecorder::IsTurningBack()) << mission.hit;
    EXPECT_LT(pitchBefore, 9);
    EXPECT_GT(nearest, 0.3f);
}

TEST(Views, WhatIsWrittenInTheWorldCanBeReadInAMirroredView)
{
    for (const char* level : {"level01", "level32"})
    {
        Mission mission(level);
        const Handle<Trevalo::Button> mirror = mission.world.Find<InverseCameraCommand>(Including::Inactive)->Get<Trevalo::Button>();
        // The button toggles at the end of a pass, so the flag merely names the state that the
        // pass finds. The third pass shows that the texts turn back again.
        for (const bool isMirrored : {false, true, false})
        {
            mission.Wait(0.1f);
            const Camera& camera = *Camera::Main();
            // In a mirrored picture the projection's first number is negative. A text then reads
            // from left to right if it points against the camera's right, and in a plain picture
            // if it points along it, so the product is positive in both.
            int texts = 0;
            for (const Handle<TextSprite>& text : mission.world.FindAll<TextSprite>())
                if (text->Object().Layer() == Layers::Current().Index("Default") && ++texts) // all others belong to the HUD
                    EXPECT_GT(Dot(text->Object().Right(), camera.Object().Right()) * camera.Projection().columns[0].x, 0)
                        << text->Text() << (isMirrored ? " in a mirrored view" : "");
            EXPECT_GT(texts, 0);
            mirror->ButtonUp.Raise(*mirror);
        }
    }
}

TEST(Views, AShotFromTheRoadsideIsMirroredAsTheDrivingIs)
{
    Mission mission("level52");
    const Handle<Trevalo::Button> mirror = mission.world.Find<InverseCameraCommand>(Including::Inactive)->Get<Trevalo::Button>();
    mirror->ButtonUp.Raise(*mirror);
    EXPECT_TRUE(Camera::Main()->Get<AudioListener>()->isMirrored) << "he would hear on the right who passes on the left";
    ActionCameraController::Instance()->ActivateActionCam();
    // The shot has a camera of its own, so the main camera is asked for anew; the negative number
    // means that its picture is mirrored as well.
    EXPECT_LT(Camera::Main()->Projection().columns[0].x, 0);
}

TEST(Views, TrafficSignsCanBeReadInAMirroredView)
{
    Mission mission("level03");
    const Handle<Trevalo::Button> mirror = mission.world.Find<InverseCameraCommand>(Including::Inactive)->Get<Trevalo::Button>();
    const MeshRenderer& sign = *mission.world.Find<SignStop>()->FindBelow<MeshRenderer>();
    const std::vector<Vector3> asMade = sign.DrawnMesh()->Vertices();
    // The first press mirrors the sign's mesh along x, which cancels out the mirrored picture, and
    // the second must give back the mesh as made. The last vertex stands for the whole mesh.
    for (const float side : {-1.0f, 1.0f})
    {
        mirror->ButtonUp.Raise(*mirror);
        EXPECT_EQ(sign.DrawnMesh()->Vertices().back(), Scale(asMade.back(), {side, 1, 1}));
    }
}
