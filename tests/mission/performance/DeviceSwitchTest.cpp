/*
 * Checks that objects, cameras and effects follow the performance class of the machine and the
 * rules of the configuration. The usual path is a world, then InitPerformance, then a class chosen
 * with SetPerformanceClass, whose effect is looked at after a frame. Rules given to
 * UpdateConfiguration are set before InitPerformance. The draw distance tests add a second
 * influence, the distance of the level, which is worked out when GameManager raises VehicleLoaded.
 */
#include "engine/TestWorld.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Quality.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/performance/ChangeCameraParamsOnTargetPerformance.h"
#include "mission/performance/ChangeShadersOnTargetPerformance.h"
#include "mission/performance/DevicePerformance.h"
#include "mission/performance/SetDrawDistanceToFPS.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "run/MissionRun.h"
#include "ui/ByName.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;
using Performance::DevicePerformance;
using enum Performance::DevicePerformanceClass;

TEST(DeviceSwitches, GoByClass)
{
    struct Case
    {
        const char *component, *settings;
        bool onSlow, onMedium, onFast;
    };
    // The class in the settings means that class and the slower ones. With Medium and SetTo false
    // the object is off on Slow and Medium and on for Fast; with Slow and SetTo true the faster
    // classes get the opposite, so it is off there.
    for (const Case& c :
         {Case{"DestroyOnSpecifiedDevices", R"({"functionalityType": "LIGHTMAPS", "performanceClass": "Medium"})", false, false, true},
          {"DestroyOnSpecifiedDevices", R"({"functionalityType": "MIRRORS", "performanceClass": "None"})", true, true, true},
          {"SetActiveBasedOnDevicePerformance", R"({"performance": "Medium", "SetTo": false})", false, false, true},
          {"SetActiveBasedOnDevicePerformance", R"({"performance": "Slow", "SetTo": true})", true, false, false}})
        for (const auto& [speed, isShown] : {std::pair{Slow, c.onSlow}, {Medium, c.onMedium}, {Fast, c.onFast}})
        {
            // A new world for each speed, since an object that was switched off or destroyed could
            // not show the next result.
            TestWorld world;
            DevicePerformance::Instance().InitPerformance();
            DevicePerformance::Instance().SetPerformanceClass(speed);
            const Handle<SceneObject> object = world.NewObject("object");
            object->SetActive(false);
            AddByName(*object, c.component, c.settings);
            object->SetActive(true);
            world.Frame();
            EXPECT_EQ(object->IsActive(), isShown) << c.component << c.settings << " on " << NameOf(speed);
        }
}

// The switch decides when the object starts. On Slow the two animation components are gone after
// the first frame; on Fast they stay, even when the class then falls to Medium, which the setting
// covers.
TEST(DeviceSwitches, TryingALowerQualityStopsNoAnimationForGood)
{
    for (const bool isSlowFromTheStart : {false, true})
    {
        TestWorld world;
        DevicePerformance::Instance().InitPerformance();
        DevicePerformance::Instance().SetPerformanceClass(isSlowFromTheStart ? Slow : Fast);
        const Handle<SceneObject> flag = world.NewObject("flag");
        flag->SetActive(false);
        flag->Add<Animator>();
        flag->Add<ClipPlayer>();
        AddByName(*flag, "DestroyAnimOnSpecifiedDevices", R"({"performanceClass": "Medium"})");
        flag->SetActive(true);
        world.Frame();
        DevicePerformance::Instance().SetPerformanceClass(Medium);
        world.Frame();
        EXPECT_EQ(bool(flag->Get<Animator>()), !isSlowFromTheStart);
        EXPECT_EQ(bool(flag->Get<ClipPlayer>()), !isSlowFromTheStart);
    }
}

/// The switches on mirrors and cameras do nothing unless the configuration has a rule for them.
TEST(DeviceSwitches, ObeyTheConfiguration)
{
    for (const bool hasRule : {false, true})
    {
        TestWorld world;
        // This rule names a device and no class. It applies to the test machine, so with it the
        // mirror goes and the camera clears to a plain colour.
        const char* rule = hasRule ? "devices=Undefined" : "";
        Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"MIRRORS", rule}, {"SKYBOX", rule}});
        DevicePerformance::Instance().InitPerformance();
        const Handle<SceneObject> mirror = world.NewObject("mirror");
        AddByName(*mirror, "DestroyOnSpecifiedDevices", R"({"functionalityType": "MIRRORS", "performanceClass": "None"})");
        const Handle<Camera> camera = world.New<Camera>("camera");
        AddByName(camera->Object(), "DisableSkyboxOnDevices", R"({"disabledPerformanceClass": "None"})");
        world.Frame();
        EXPECT_EQ(mirror->IsActive(), !hasRule);
        EXPECT_EQ(camera->clear, hasRule ? Camera::Clear::SolidColor : Camera::Clear::Sky);
    }
}

TEST(DeviceSwitches, TheConfigurationTakesLightAndShadeFromAMission)
{
    Mission mission("level01");
    // The mission is loaded once for both rounds. The round without rules comes first, because
    // what the second round removes isn't loaded again.
    for (const bool hasRule : {false, true})
    {
        const char *light = hasRule ? "classes=Fast@lighting:NONE" : "", *shade = hasRule ? "devices=Undefined" : "";
        Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"LIGHTING", light}, {"LIGHTMAPS", shade}});
        DevicePerformance::Instance().InitPerformance();
        mission.world.Frame();
        EXPECT_EQ(bool(mission.world.Find("beams")), !hasRule);
        EXPECT_EQ(bool(mission.world.Find("shade")), !hasRule);
    }
}

TEST(DeviceSwitches, FireIsThinnerOnSlowMachinesAndNoDropsRunOverThePicture)
{
    TestWorld world;
    DevicePerformance::Instance().InitPerformance();
    const Handle<SceneObject> fire = Template::Copy("templates/fire", {.active = true});
    // The fire exists before either class is set, so it has to follow the change. Slow comes
    // first: on Medium the limit must rise again from 24 to the particle system's default.
    for (const auto& [speed, most] : {std::pair{Slow, 24}, {Medium, ParticleSystem().mostParticles}})
    {
        DevicePerformance::Instance().SetPerformanceClass(speed);
        world.Frame();
        EXPECT_EQ(fire->FindBelow("smoke")->Get<ParticleSystem>()->mostParticles, most);
        EXPECT_EQ(Template::Copy("templates/drop_camera", {.active = true})->Get<Camera>()->IsEnabled(), speed != Slow);
    }
}

TEST(DrawDistance, IsTheLevelsOrTheMachines)
{
    TestWorld world;
    const Handle<GameManager> game = world.New<MissionRun>("GameManager");
    const Handle<Camera> camera = world.New<Camera>("camera");
    camera->farClip = 700;
    const Handle<SetDrawDistanceToFPS> distance = camera->Object().Add<SetDrawDistanceToFPS>();
    // The third value frees a level from the machine's limit: at quality 0 level05 gets 300
    // instead of its 400, while level06 keeps 400. A shorter level distance wins, as with the 100
    // of level07, and a level without an entry leaves the camera's own 700.
    distance->levelDrawDistances = {{{"level05"}, 400}, {{"level06"}, 400, true}, {{"level07"}, 100}};
    struct Case
    {
        const char* level;
        int quality;
        float distance;
    };
    for (const Case& c :
         {Case{"level05", 0, 300}, {"level05", 1, 340}, {"level05", 4, 400}, {"level06", 0, 400}, {"level07", 0, 100}, {"level01", 0, 700}})
    {
        Quality::Current().Select(c.quality);
        Settings::Chosen().SetLevelName(c.level);
        // The distance is worked out on this event, so quality and level name are set before it.
        game->VehicleLoaded.Raise();
        EXPECT_FLOAT_EQ(distance->GetDrawDistance(), c.distance) << c.level << " at quality " << c.quality;
    }

    // The machine is rated slow while another camera is active.
    Settings::Chosen().SetLevelName("level05");
    DevicePerformance::Instance().InitPerformance();
    // The camera misses the change of class while it is inactive. VehicleLoaded isn't raised again
    // either, so switching the camera on has to bring the 300.
    camera->Object().SetActive(false);
    DevicePerformance::Instance().SetPerformanceClass(Slow);
    Quality::Current().Select(0);
    camera->Object().SetActive(true);
    world.Run(0.1f);
    EXPECT_FLOAT_EQ(distance->GetDrawDistance(), 300);
}

TEST(DrawDistance, OfABetterQualityCountsFromTheNextLevelOn)
{
    TestWorld world;
    DevicePerformance& device = DevicePerformance::Instance();
    device.InitPerformance();
    device.SetPerformanceClass(Slow);
    const Handle<GameManager> game = world.New<MissionRun>("GameManager");
    const Handle<Camera> camera = world.New<Camera>("camera");
    // Stays inactive until both components have their tables, so that neither starts without its
    // values.
    camera->Object().SetActive(false);
    camera->Object().Add<Performance::ChangeCameraParamsOnTargetPerformance>()->cameraClassParameters = {{Slow, 150}, {Fast, 700}};
    camera->Object().Add<SetDrawDistanceToFPS>()->levelDrawDistances = {{{"level05"}, 700, true}};
    camera->Object().SetActive(true);
    Settings::Chosen().SetLevelName("level05");
    game->VehicleLoaded.Raise();
    device.SetPerformanceClass(Fast); // sets the distance that the level has already
    world.Run(0.06f);
    Settings::Chosen().SetLevelName("level01");
    game->VehicleLoaded.Raise();
    // level01 has no entry and falls back to the distance of the class, which must be the 700 of
    // Fast and not the 150 of Slow.
    EXPECT_FLOAT_EQ(camera->farClip, 700);
}
