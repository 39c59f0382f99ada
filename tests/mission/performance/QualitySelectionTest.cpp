/*
 * Checks how the program rates a device and keeps the result. Start sets the stored preferences
 * and the memory first, then calls InitPerformance, adds the FPSQualityChanger and raises the
 * ready event; MenuAt lets the menu run at a given rate so that its frames can be measured. The
 * rating ends up in DevicePerformance and in the preferences, beside a first-run state that tells
 * the next start whether it was finished.
 */
#include "base/startup/KeltoSceneManager.h"
#include "engine/TestWorld.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneManager.h"
#include "mission/GameSettings.h"
#include "mission/performance/AndroidQualityChangeManager.h"
#include "mission/performance/ChangeCameraParamsOnTargetPerformance.h"
#include "mission/performance/DevicePerformance.h"
#include "mission/performance/FPSQualityChanger.h"
#include "mission/performance/HUDFPS.h"
#include "publisher/sdk/facade/Hubrex.h"

#include <gtest/gtest.h>

using namespace AndroidTools;
using Performance::DevicePerformance;
using enum Performance::DevicePerformanceClass;

namespace
{
/// The program's start, up to the menu.
struct Start
{
    Start(int storedQuality, FirstRunState state, int memoryMb)
    {
        // A negative number means that no quality has been stored.
        if (storedQuality >= 0)
            world.preferences->SetInt("QualitySelected", storedQuality);
        world.preferences->SetInt("FirstRunFPSCheck", int(state));
        world.system->memoryMb = memoryMb;
        DevicePerformance::Instance().InitPerformance();
        changer = world.New<FPSQualityChanger>("changer");
        world.Frame();
        Hubrex::HubrexIsReadyEvent.Raise();
    }
    void MenuAt(float framesPerSecond)
    {
        Trevalo::KeltoSceneManager::LoadSceneFinished.Raise("menu");
        world.Run(4, 1 / framesPerSecond);
    }
    DevicePerformanceClass Class() { return DevicePerformance::Instance().PerformanceClass(); }

    engine::TestWorld world;
    engine::Handle<FPSQualityChanger> changer;
};
}

TEST(QualitySelection, RatesADeviceOnce)
{
    using enum FirstRunState;
    struct Case
    {
        const char* what;
        int stored;
        FirstRunState state;
        int memoryMb;
        float framesInMenu;
        DevicePerformanceClass quality;
        FirstRunState then; ///< while the program runs
    };
    // Memory can settle the class without the menu: 1024 MB gives Slow even at 60 frames, unless a
    // quality is stored. Unknown memory, 0, isn't taken for little. The last row starts with
    // FirstRunNotInGame, the mark of a program that ended during its rating, and gets Slow despite
    // 60 frames.
    for (const Case& c : {
             Case{"first start, 1 GB", -1, FirstRun, 1024, 60, Slow, FirstRun},
             Case{"first start, 2 GB", -1, FirstRun, 2048, 60, Medium_Fast, FirstRunNotInGame},
             Case{"first start, unknown memory", -1, FirstRun, 0, 60, Fast, FirstRunNotInGame},
             Case{"slow menu", -1, FirstRun, 8000, 25, Slow, FirstRunNotInGame},
             Case{"medium menu", -1, FirstRun, 8000, 40, Medium_Fast, FirstRunNotInGame},
             Case{"the player's choice, not yet rated", int(Fast), FirstRun, 1024, 60, Fast, FirstRunNotInGame},
             Case{"the player's choice", int(Medium_Fast), FirstRunDone, 1024, 20, Medium_Fast, FirstRunDone},
             Case{"died while it was rated", int(Fast), FirstRunNotInGame, 8000, 60, Slow, FirstRunDone},
         })
    {
        Start start(c.stored, c.state, c.memoryMb);
        start.MenuAt(c.framesInMenu);
        EXPECT_EQ(start.Class(), c.quality) << c.what;
        EXPECT_EQ(engine::Preferences().Int("QualitySelected"), int(c.quality)) << c.what;
        EXPECT_EQ(AndroidQualityChangeManager::Instance().GetFirstRunState(), c.then) << c.what;
        // An orderly end takes the mark back to FirstRun, so it is a program that dies which
        // leaves FirstRunNotInGame for the next start.
        start.changer->DestroyNow();
        EXPECT_EQ(AndroidQualityChangeManager::Instance().GetFirstRunState(), c.then == FirstRunDone ? FirstRunDone : FirstRun) << c.what;
    }
}

TEST(QualitySelection, CountsInWhateverSceneTheProgramStarts)
{
    engine::TestWorld world;
    world.preferences->SetInt("QualitySelected", int(Medium_Fast));
    Settings::Chosen().SetLevelName("flight02");
    engine::Scenes().Load("empty");
    world.Frame();
    // No menu is shown here, so the frames of the mission itself have to be counted, even though
    // the ready event comes a second late.
    Trevalo::KeltoSceneManager::LoadKeltoScene("game");
    world.Run(1);
    EXPECT_EQ(DevicePerformance::Instance().PerformanceClass(), Medium_Fast);
    Hubrex::HubrexIsReadyEvent.Raise(); // later than the mission
    world.Run(5, 0.04f);
    EXPECT_EQ(DevicePerformance::Instance().PerformanceClass(), Slow) << "with 25 frames a second";
}

TEST(QualitySelection, LoadingALevelDoesNotCountAsASlowMenu)
{
    Start start(-1, FirstRunState::FirstRun, 8000);
    Trevalo::KeltoSceneManager::LoadSceneFinished.Raise("menu");
    start.world.Run(2.2f);
    Trevalo::KeltoSceneManager::LoadSceneStarted.Raise("game");
    // Loading runs at about three frames a second. If these counted towards the menu begun above,
    // the class would drop to Slow.
    start.world.Run(3, 0.3f);
    EXPECT_EQ(start.Class(), Fast);
}

TEST(QualitySelection, AWindowThatNobodySeesIsNotMeasured)
{
    Start start(-1, FirstRunState::FirstRun, 8000);
    start.world.SetPaused(true);
    Trevalo::KeltoSceneManager::LoadSceneFinished.Raise("menu");
    // One frame a second for twenty seconds would be rated Slow if the pause didn't stop the
    // measuring.
    start.world.Run(20, 1);
    start.world.SetPaused(false);
    EXPECT_EQ(start.Class(), Fast);
    start.world.Run(4, 0.04f);
    EXPECT_EQ(start.Class(), Slow) << "it is measured once the player is back";
}

TEST(QualitySelection, LevelRateDecidesForFasterDevicesAlone)
{
    const QualityLimits limits;
    // Below 35 frames a faster class falls to Slow; None means that nothing changes, as on a
    // device that is Slow already.
    EXPECT_EQ(limits.ByLevelRate(34, Fast), Slow);
    EXPECT_EQ(limits.ByLevelRate(35, Fast), None);
    EXPECT_EQ(limits.ByLevelRate(10, Slow), None);
}

TEST(ChangeParameters, TakeTheRuleOfTheNearestClass)
{
    engine::TestWorld world;
    DevicePerformance& device = DevicePerformance::Instance();
    device.InitPerformance();
    const engine::Handle<engine::SceneObject> object = world.NewObject("camera");
    object->SetActive(false);
    const engine::Handle<engine::Camera> camera = object->Add<engine::Camera>();
    // Medium_Slow has no entry: it takes the 600 of Medium, not the 300 of Slow. Before a class is
    // set here the camera keeps its own 1000.
    object->Add<Performance::ChangeCameraParamsOnTargetPerformance>()->cameraClassParameters = {{Slow, 300}, {Medium, 600}};
    object->SetActive(true);
    EXPECT_EQ(camera->farClip, 1000);
    device.SetPerformanceClass(Medium_Slow);
    EXPECT_EQ(camera->farClip, 600);
    device.SetPerformanceClass(Slow);
    EXPECT_EQ(camera->farClip, 300);
}

TEST(HUDFPS, LowersTheQualityBelow23FramesOnAverage)
{
    // The six rates add up to 138, an average of exactly 23, which still passes; the next list
    // adds up to 137, or 22.8.
    EXPECT_FALSE(Performance::IsTooSlow({20, 25, 22, 21, 24, 26}));
    EXPECT_TRUE(Performance::IsTooSlow({20, 25, 22, 21, 24, 25}));
}
