/*
 * Checks where the parts of the HUD stand on screens of various shapes, and when they come and go
 * with menus, events and the end of a mission. Some tests build single parts in a TestHud and
 * raise the game's events by hand; others load a Mission and measure the bounds of its named
 * objects. Slide supplies an animation whose x place shows how far it has run. A new screen size
 * is followed by a frame or a short wait before anything is measured, so that the layout can
 * adapt.
 */
#include "TestHud.h"
#include "engine/render/Quality.h"
#include "engine/sprite/Frame.h"
#include "hud/CrashInvulnerabilityIndicator.h"
#include "hud/layout/HUDElementAnimationController.h"
#include "hud/layout/HideBehindMenus.h"
#include "hud/layout/HookBehaviour.h"
#include "hud/layout/PanelScaler.h"
#include "levels/Mission.h"
#include "menus/EnterKey.h"
#include "mission/CrashHandling.h"
#include "mission/performance/DevicePerformance.h"
#include "ui/input/Button.h"
#include "ui/input/ObserverCollider.h"
#include "ui/layout/PlacementManager.h"
#include "ui/layout/ScreenChangeHandler.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "ui/widgets/LoadingIndicator.h"
#include "ui/widgets/RoundProgress.h"

#include <gtest/gtest.h>

#include <array>

using namespace engine;
using namespace Trevalo;

namespace
{
/// Moves its object from 0 to 10 in a second.
Handle<StageObjectAnimation> Slide(World& world)
{
    const Handle<StageObjectAnimation> slide = world.New<StageObjectAnimation>("slide");
    slide->animationTime = 1;
    AnimationData move;
    move.isUsed = true;
    // With linear easing the place is proportional to the time: 0.2 s after the start x is 2, and
    // after 0.8 s it is 8. The tests below count on that.
    move.ease = Ease::Linear;
    move.positionTo = {10, 0, 0};
    slide->animationData = {move};
    return slide;
}
}

TEST(PanelScaler, KeepsItsMarginOnEveryScreen)
{
    TestHud hud;
    const Handle<PanelScaler> panel = hud.New<PanelScaler>("panel");
    panel->Object().Add<HitBox>()->size = {20, 10, 0};
    panel->HookPanelTo = ScreenEdgePosition::TopRight;
    panel->Margin = {5, 3};
    hud.New<ScreenChangeHandler>();
    hud.Frame();
    hud.game->LevelLoaded.Raise();
    // The center lies half a panel plus the margin inside the corner. With a view of 200 by 100
    // around the origin, x is 100 - 5 - 10 = 85 and y is 50 - 3 - 5 = 42.
    EXPECT_TRUE(Near(panel->Position(), {85, 42, 0}));
    Screen::Current() = {160, 100};
    hud.Frame();
    // The view is now 160 wide and as high as before, so x becomes 80 - 5 - 10 = 65 and y stays
    // 42.
    EXPECT_TRUE(Near(panel->Position(), {65, 42, 0}));
}

TEST(PanelScaler, WhatStandsAtTheEdgeCanBePressedOnEveryScreen)
{
    Mission mission("level18");
    mission.Wait(1); // until the loading screen is gone
    // The sizes go from an upright window to one more than three times as wide as it is high.
    for (const Screen screen : {Screen{500, 800}, {1024, 768}, {1280, 720}, {2560, 1080}, {3840, 1080}})
    {
        Screen::Current() = screen;
        mission.Wait(0.1f);
        for (const char* button : {"pause", "camera", "seatbelt", "siren", "horn"})
            EXPECT_TRUE(PlaceToPress(*mission.world.Find(button)->FindBelow<ObserverCollider>())) << button << " at " << screen.width;
    }
}

TEST(HUD, WhatIsHiddenLiesOutsideAnUprightWindowToo)
{
    struct Case
    {
        const char *level, *panel;
        bool atEnd;
    };
    // One panel has to be hidden from the beginning, the other one after the end animation has
    // begun.
    for (const Case& c : {Case{"level14", "readout", false}, Case{"level18", "seatbelt", true}})
    {
        Mission mission(c.level);
        Screen::Current() = {500, 800};
        mission.Wait(0.1f);
        if (c.atEnd)
            mission.Game().PlayEndGameAnimation();
        // Gives a panel that leaves at the end time to slide out.
        mission.Wait(0.5f);
        const Bounds panel = mission.world.Find(c.panel)->FindBelow<Frame>()->WorldBounds();
        const Vector2 screen = PlacementManager::Instance().ScreenWorldSize();
        // The view is centered on the origin, so its borders lie at half its size. A panel counts
        // as outside when its left edge is past the right border or its lower edge is above the
        // top; one that is partly visible fails.
        EXPECT_TRUE(panel.Min().x > screen.x / 2 || panel.Min().y > screen.y / 2) << c.panel;
    }
}

TEST(EdgeWithKeys, TheSpeedAndHintsCoverNoControl)
{
    Mission mission("level18");
    const auto box = [&](const char* name) { return mission.world.Find(name)->Get<HitBox>()->WorldBounds(); };
    const auto expectFree = [&](const char* name) {
        const Bounds panel = box(name);
        for (const auto& control : mission.world.FindAll<ObserverCollider>())
        {
            Bounds box = control->Get<HitBox>()->WorldBounds();
            // Intersects compares depth as well. Without the same z, a control in front of the
            // panel or behind it would seem not to overlap it.
            box.center.z = panel.center.z;
            if (box.Size().x > 0 && box.Size().x < 100) // otherwise it isn't a control
                EXPECT_FALSE(box.Intersects(panel)) << name << " over " << control->Object().Name() << " at " << Screen::Current().width;
        }
    };
    const std::array screens{Screen{1280, 1024}, Screen{1024, 768}, Screen{1280, 800}, Screen{1280, 720}};
    for (const Screen& screen : screens)
    {
        Screen::Current() = screen;
        mission.Wait(0.1f);
        expectFree("speed in digits");
        // The digits have to end to the left of where the clock begins, so the two can't overlap.
        EXPECT_LT(box("speed in digits").Max().x, box("clock").Min().x) << screen.width;
    }
    mission.Start(); // driving with keys
    for (const Screen& screen : screens)
    {
        Screen::Current() = screen;
        mission.Wait(0.1f);
        expectFree("speed");
        expectFree("hint");
    }
    // The origin is the middle of the view, so the whole hint has to stay in its lower half.
    EXPECT_LT(box("hint").Max().y, 0) << "over the way ahead";
}

TEST(MenuWindow, ShowsAllItsButtonsOnANarrowScreen)
{
    Mission mission("level03");
    Screen::Current() = {1024, 768};
    mission.Wait(0.1f);
    MenuManager& menus = MenuManager::Instance();
    // The screen keeps its size from here on, so half the view is worked out once for all the
    // menus.
    const Vector2 half = PlacementManager::Instance().ScreenWorldSize() / 2;
    for (const char* name : {"Settings", "MapMenu", "MissionDescription", "PauseMenu", "GameMode", "CrashCurrencyMenu", "Tutorial_1"})
    {
        menus.OpenMenu(name, false);
        mission.world.Frame();
        for (const auto& button : menus.GetMenu(name)->FindAllBelow<Button>())
        {
            const Bounds box = button->Get<HitBox>()->WorldBounds();
            EXPECT_TRUE(box.Min().x >= -half.x && box.Max().x <= half.x && box.Min().y >= -half.y && box.Max().y <= half.y)
                << button->Object().Name() << " in " << name;
        }
        // Closed before the next one opens, so that no two of these menus are measured together.
        menus.CloseMenu(name, false);
    }
}

TEST(HookBehaviour, TakesTheQualityOfItsDevice)
{
    TestHud hud;
    const std::string name = Quality::Levels().front().name;
    // Starts from another level than the expected one, so that the check can't succeed without a
    // change.
    Quality::Current().Select(3);
    const Handle<HUDScaler::HookBehaviour> hook = hud.New<HUDScaler::HookBehaviour>("hook");
    // The device of the test counts as Undefined, so the second entry has to be taken and that for
    // the iPad passed over.
    hook->DevicesClass = {{Performance::iOSDeviceType::iPad1, Quality::Levels().back().name},
                          {Performance::iOSDeviceType::Undefined, name}};
    Performance::DevicePerformance::Instance().InitPerformance();
    EXPECT_EQ(Quality::Current().Selected().name, name);
    EXPECT_TRUE(hud.log->Has("[ HOLLIN ] >>> : Setting Quality to: " + name));
    // A quality that doesn't exist has to leave the selection as it was.
    hook->DevicesClass = {{Performance::iOSDeviceType::Undefined, "unknown"}};
    Performance::DevicePerformance::Instance().InitPerformance();
    EXPECT_EQ(Quality::Current().Selected().name, name);
}

TEST(HUDElementAnimationController, LeavesForTheEndOfTheMission)
{
    TestHud hud;
    const Handle<StageObjectAnimation> slide = Slide(hud);
    const Handle<HUDElementAnimationController> element = slide->Object().Add<HUDElementAnimationController>();
    hud.Frame();
    const auto place = [&] { return slide->Object().LocalPosition().x; };
    hud.game->EndGameAnimationStarted.Raise();
    // A little more than the second that the slide takes, so it has surely arrived.
    hud.Run(1.1f);
    EXPECT_FLOAT_EQ(place(), 10);
    // By default the element is back in its place as soon as the mission is finished, without a
    // frame in between.
    hud.game->GameFinished.Raise();
    EXPECT_FLOAT_EQ(place(), 0);
    // With this switched off, the element stays away after GameFinished and comes back with
    // GameRestart.
    element->placeOnScreenAtEndGame = false;
    hud.game->EndGameAnimationStarted.Raise();
    hud.Run(1.1f);
    hud.game->GameFinished.Raise();
    EXPECT_FLOAT_EQ(place(), 10);
    hud.game->GameRestart.Raise();
    EXPECT_FLOAT_EQ(place(), 0);
}

TEST(LoadingIndicator, TurnsBackOnItsWay)
{
    TestHud hud;
    UI::LoadingIndicator::ShowActivityView(); // no effect without an indicator
    const Handle<StageObjectAnimation> slide = Slide(hud);
    const Handle<UI::LoadingIndicator> indicator = hud.New<UI::LoadingIndicator>("indicator");
    const Handle<SceneObject> graphics = hud.NewObject("graphics");
    indicator->visibilityAnimation = slide;
    indicator->graphicsObjects = {graphics};
    hud.Frame();
    EXPECT_FALSE(graphics->IsActive());
    UI::LoadingIndicator::ShowActivityView();
    hud.Run(0.8f);
    // Hiding begins at x = 8, so the way back takes 0.8 s. After 0.7 s the graphics must still be
    // there, and after 0.9 s they must be gone.
    UI::LoadingIndicator::HideActivityView();
    EXPECT_NEAR(slide->Object().LocalPosition().x, 8, 0.5f);
    hud.Run(0.7f);
    EXPECT_TRUE(graphics->IsActive());
    hud.Run(0.2f);
    EXPECT_FALSE(graphics->IsActive());
}

TEST(HideBehindMenus, IsThereWhileThePlayerDrives)
{
    TestHud hud;
    const Handle<SceneObject> panel = &hud.New<HideBehindMenus>("panel")->Object();
    const Handle<SceneObject> window = hud.NewObject("PauseMenu");
    // The window is inactive while its parts are added and is switched on once both are there.
    window->SetActive(false);
    window->Add<HitBox>();
    window->Add<MenuWindow>();
    window->SetActive(true);
    const Handle<StageObjectAnimation> slide = Slide(hud), countdown = Slide(hud);
    // This one runs on game time, unlike slide, so the two have to behave differently while a menu
    // is open.
    countdown->timeMode = AnimationContainers::TimeMode::GameTime;
    for (const Handle<StageObjectAnimation>& each : {slide, countdown})
        each->Object().SetParent(panel);
    hud.Frame();
    for (const Handle<StageObjectAnimation>& each : {slide, countdown})
        each->Play();
    // Both have come to x = 2 when the menu hides them.
    hud.Run(0.2f);
    MenuManager::Instance().OpenMenu("PauseMenu");
    hud.Frame();
    EXPECT_FALSE(panel->IsActive());
    MenuManager::Instance().CloseMenu("PauseMenu");
    EXPECT_TRUE(panel->IsActive());
    EXPECT_EQ(slide->Position().x, 10) << "not stuck on its way";
    EXPECT_NEAR(countdown->Position().x, 2, 0.5f) << "the pause takes no time from it";
    hud.game->GameFinished.Raise();
    EXPECT_FALSE(panel->IsActive());
    hud.game->LevelLoaded.Raise();
    EXPECT_TRUE(panel->IsActive());
}

TEST(CrashInvulnerabilityIndicator, IsThereWhileCrashesMeanNothing)
{
    TestHud hud;
    const Handle<CrashHandling> crashes = hud.New<CrashHandling>("crashes");
    // Only its events are needed here; the test raises them itself.
    crashes->SetEnabled(false);
    const Handle<StageObjectAnimation> slide = Slide(hud);
    const Handle<SceneObject> panels = hud.NewObject("panels"), time = hud.NewObject("time");
    panels->SetActive(false);
    for (const Handle<SceneObject>& part : {time, Handle(&slide->Object())})
        part->SetParent(panels);
    const Handle<RoundProgress> progress = time->Add<RoundProgress>();
    // The ring gets an animation of its own, with the same data as slide, so that it doesn't move
    // the object that is measured.
    progress->stageObjectAnimation = time->Add<StageObjectAnimation>();
    progress->stageObjectAnimation->animationData = slide->animationData;
    const Handle<CrashInvulnerabilityIndicator> indicator = panels->Add<CrashInvulnerabilityIndicator>();
    indicator->roundProgress = progress;
    indicator->enablingAnimation = slide;
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
    panels->SetActive(true);
    hud.Frame();
    const auto place = [&] { return slide->Object().LocalPosition().x; };
    crashes->InvulnerabilityStarted.Raise(3);
    hud.Run(1);
    EXPECT_FLOAT_EQ(place(), 0) << "he is always forgiven, until he chooses another difficulty in the pause menu";

    Settings::Chosen().SetGameDifficulty(GameDifficulty::Kids);
    crashes->InvulnerabilityCanceled.Raise(); // no protection was active
    hud.Frame();
    EXPECT_FLOAT_EQ(place(), 0);
    crashes->InvulnerabilityStarted.Raise(3);
    // The protection lasts 3 s and the slide 1 s, so at 2.9 s the indicator stands at 10. At 4.1 s
    // it has also finished its way back, which began at 3 s.
    hud.Run(2.9f);
    EXPECT_FLOAT_EQ(place(), 10);
    hud.Run(1.2f);
    EXPECT_FLOAT_EQ(place(), 0);

    panels->SetActive(false); // hidden by a menu in which the player gets another try
    // Raised while the panel is inactive: the indicator has to hear of it nevertheless and show it
    // once it is active again.
    crashes->InvulnerabilityStarted.Raise(3);
    panels->SetActive(true);
    hud.Run(2);
    EXPECT_FLOAT_EQ(place(), 10);
    panels->SetActive(false);
    // These 5 s must not count. Visible time is 2 s before them and 0.9 s after, 2.9 s in all, so
    // the protection is still on; 1.2 s later the indicator has left.
    hud.Run(5);
    panels->SetActive(true);
    hud.Run(0.9f);
    EXPECT_FLOAT_EQ(place(), 10) << "the rest of it is still ahead";
    hud.Run(1.2f);
    EXPECT_FLOAT_EQ(place(), 0);
}

TEST(RivalMark, IsOnTheMapWhereOneRaces)
{
    for (const auto& [level, races] : {std::pair{"level54", true}, {"level55", false}})
    {
        Mission mission(level);
        mission.Start();
        mission.Wait(0.1f);
        const Handle<SceneObject> mark = mission.world.Find("rival");
        // A mark that doesn't exist counts the same as one that is inactive.
        EXPECT_EQ(mark && mark->IsActive(), races) << level;
    }
}
