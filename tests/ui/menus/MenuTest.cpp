/*
 * Opens and closes windows through the menu manager, or directly, and checks the order in which
 * the events arrive. SetUp writes the manager's four events into `log`, and Log() hands the text
 * over and empties it, so each comparison covers what happened since the one before. Windows
 * without a slide finish inside the call itself; those with one need time to run, which lets a
 * test interrupt them halfway. The final test stands alone and checks how credits fade.
 */
#include "base/startup/KeltoSceneManager.h"
#include "engine/data/File.h"
#include "ui/TestGui.h"
#include "ui/layout/BoundsObject.h"
#include "ui/layout/ScreenChangeHandler.h"
#include "ui/menus/Credits.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <gtest/gtest.h>

namespace Trevalo
{
namespace
{
class MenuTest : public testing::Test
{
protected:
    void SetUp() override
    {
        const auto note = [this](MenuManager::WindowEvent& event, const char* what) {
            event.Add([this, what](MenuWindow& window) { log += window.Object().Name() + " " + what + ", "; });
        };
        note(menus.MenuOpen, "open");
        note(menus.MenuOpened, "opened");
        note(menus.MenuClose, "close");
        note(menus.MenuClosed, "closed");
    }

    /// A window that slides in within 0.2 s, or opens at once.
    engine::Handle<MenuWindow> Window(std::string name, bool slides, MenuWindowType type = MenuWindowType::NormalWindow)
    {
        // The animation has to be in place before SetActive(true), so the object stays inactive
        // while its components are added.
        const engine::Handle<engine::SceneObject> object = gui.NewObject(std::move(name));
        object->SetActive(false);
        object->Add<engine::HitBox>();
        const engine::Handle<MenuWindow> window = object->Add<MenuWindow>();
        window->windowType = type;
        if (slides)
            Slide(object);
        object->SetActive(true);
        gui.Frame();
        return window;
    }
    static void Slide(engine::Handle<engine::SceneObject> object)
    {
        const engine::Handle<StageObjectAnimation> animation = object->Add<StageObjectAnimation>();
        animation->animationTime = 0.2f;
        AnimationData move;
        move.isUsed = true;
        move.positionFrom = {300, 0, 0};
        animation->animationData = {move};
    }
    std::string Log() { return std::exchange(log, {}); }

    // Members are constructed in the order of declaration, so the test world exists before
    // MenuManager::Instance() is called.
    TestGui gui;
    MenuManager& menus = MenuManager::Instance();
    std::string log;
};
}

TEST_F(MenuTest, KnowsTheWayBack)
{
    Window("A", false);
    Window("B", false);
    menus.OpenMenu("A");
    // An unknown name changes nothing: A stays open and no event is raised. Opening B a second
    // time is equally silent, so the log holds a single opening of B.
    menus.OpenMenu("nowhere");
    menus.OpenMenu("B");
    menus.OpenMenu("B");
    EXPECT_EQ(Log(), "A open, A opened, A close, A closed, B open, B opened, ");
    menus.CloseMenu("B"); // closing the current window goes back
    EXPECT_EQ(Log(), "B close, B closed, A open, A opened, ");
    EXPECT_EQ(menus.WindowsInCycle(), 1);
    // The first call closes A, the last window in the cycle; the second finds nothing left to
    // close and raises no event.
    menus.GoBack();
    menus.GoBack();
    EXPECT_EQ(Log(), "A close, A closed, ");
    EXPECT_FALSE(menus.CurrentMenu());
}

TEST_F(MenuTest, NobodyGoesBackToAWindowThatIsDone)
{
    const auto comic = Window("comic", false);
    Window("result", false);
    menus.OpenMenu("comic");
    // Closing the window explicitly takes it out of the way back, so GoBack from "result" does not
    // reopen it.
    menus.CloseMenu(comic);
    menus.OpenMenu("result");
    menus.GoBack();
    EXPECT_FALSE(comic->IsOpenOrOpening());
}

TEST_F(MenuTest, PopupsStandOverTheCurrentWindow)
{
    Window("A", false);
    const auto first = Window("first", false, MenuWindowType::PopupWindow);
    const auto second = Window("second", false, MenuWindowType::PopupWindow);
    menus.OpenMenu("A");
    menus.OpenMenu("first");
    menus.OpenMenu("second");
    EXPECT_EQ(menus.CurrentPopupMenu(), second);
    menus.CloseLastPopup();
    EXPECT_EQ(menus.CurrentPopupMenu(), first);
    EXPECT_EQ(menus.CurrentMenu()->Object().Name(), "A");
    // A scene change drops the current window and the popup that is still open.
    KeltoSceneManager::LoadSceneStarted.Raise("menu");
    EXPECT_FALSE(menus.CurrentMenu());
    EXPECT_EQ(menus.OpenPopups(), 0);
}

TEST_F(MenuTest, WhatAHandlerOpensStandsOverTheWindowThatItHeardOf)
{
    Window("A", false);
    Window("B", false);
    // The count is 0 when A first opens, so B is opened from inside A's own event. On the way back
    // to A the count is no longer 0; without that condition the handler would open B again. SetUp
    // subscribed first, so "A opened" is logged before B's events.
    menus.MenuOpened.Add([this](MenuWindow& window) {
        if (window.Object().Name() == "A" && menus.WindowsInCycle() == 0)
            menus.OpenMenu("B");
    });
    menus.OpenMenu("A");
    EXPECT_EQ(menus.CurrentMenu()->Object().Name(), "B");
    menus.GoBack();
    EXPECT_EQ(menus.CurrentMenu()->Object().Name(), "A");
    EXPECT_EQ(Log(), "A open, A opened, A close, A closed, B open, B opened, B close, B closed, A open, A opened, ");
}

TEST_F(MenuTest, APopupClosedWhileItOpensIsNoLongerTheCurrentOne)
{
    Window("popup", true, MenuWindowType::PopupWindow);
    // By the time the close event is raised, the popup must already have given up its place as the
    // current one, although its slide out is still running. That is also why "closed" is missing
    // from the log.
    menus.MenuClose.Add([this] { EXPECT_FALSE(menus.CurrentPopupMenu()); });
    menus.OpenMenu("popup");
    gui.Run(0.1f);
    menus.CloseMenu("popup");
    EXPECT_EQ(Log(), "popup open, popup opened, popup close, ");
}

TEST_F(MenuTest, AnInterruptedTransitionIsToldAsDone)
{
    const auto window = Window("W", true);
    menus.OpenMenu("W");
    gui.Run(0.1f);
    EXPECT_TRUE(DragObserver::BlockTouches() && menus.IsAnimating());
    // Closing at 0.1 s of a 0.2 s slide first reports the opening as done, so listeners get
    // "opened" before "close". "closed" follows after the slide back.
    window->Close();
    EXPECT_EQ(Log(), "W open, W opened, W close, ");
    gui.Run(0.4f);
    EXPECT_EQ(Log(), "W closed, ");
    EXPECT_FALSE(DragObserver::BlockTouches());
    EXPECT_EQ(window->Position().x, 300);
    window->Open();
    gui.Frame();
    // A window destroyed halfway can't finish its slide, yet the static touch block must be
    // lifted, or input would stay dead.
    window->Object().DestroyNow(); // while it opens
    EXPECT_FALSE(DragObserver::BlockTouches());
}

TEST_F(MenuTest, AWindowClosedAtOnceWhileItOpensStaysAway)
{
    const auto window = Window("W", true);
    window->Open();
    gui.Run(0.1f);
    window->CloseImmediate();
    // The wait is longer than the rest of the slide, so an opening animation still at work would
    // show up as an x below 300.
    gui.Run(0.4f);
    EXPECT_EQ(window->Position().x, 300);
}

TEST_F(MenuTest, AClosedWindowStaysOutsideAScreenThatGrows)
{
    gui.New<ScreenChangeHandler>();
    const auto window = Window("W", false);
    window->defaultPlacementData.defaultOffscreenPosition = ScreenEdgePosition::Right;
    for (const int width : {300, 400})
    {
        engine::Screen::Current().width = width;
        gui.Frame();
        EXPECT_EQ(window->Position().x, float(width));
    }
}

TEST_F(MenuTest, AWindowThatClosesWhileTheScreenGrowsLeavesIt)
{
    gui.New<ScreenChangeHandler>();
    engine::Screen::Current().width = 300;
    const auto window = Window("W", true);
    // The window has found its animation without being given one. This is a reference into the
    // animation's own data, so the edits take effect directly.
    AnimationData& move = window->stageObjectAnimation->animationData.front();
    move.positionFromType = PositionType::ScreenEdgeOutside;
    move.positionFromEdge = ScreenEdgePosition::Right;
    window->stageObjectAnimation->boundsObject = window->Object().Add<BoundsObject>();
    menus.OpenMenu("W", false);
    menus.CloseMenu("W");
    gui.Run(0.1f);
    // The screen grows in the middle of the closing slide. Its right edge moves from 150 to 200,
    // so a goal worked out for the old width could leave the window in view.
    engine::Screen::Current().width = 400;
    gui.Run(0.2f);
    EXPECT_GE(window->Position().x, 200);
}

TEST_F(MenuTest, ElementsInsideComeAfterTheWindowAndGoBeforeIt)
{
    const engine::Handle<engine::SceneObject> object = gui.NewObject("W");
    object->SetActive(false);
    const engine::Handle<MenuWindow> window = object->Add<MenuWindow>();
    Slide(object);
    const engine::Handle<engine::SceneObject> element = gui.NewObject("element", object);
    element->Add<MenuElement>();
    Slide(element);
    object->SetActive(true);
    gui.Frame();
    window->Open();
    // The window's own slide takes 0.2 s, so at 0.24 s the element has just begun and "opened" is
    // still held back. Closing runs the other way round: after 0.1 s the element is moving while
    // the window still stands at 0.
    gui.Run(0.24f);
    EXPECT_GT(element->LocalPosition().x, 0);
    EXPECT_EQ(Log(), "W open, ");
    gui.Run(0.3f);
    EXPECT_EQ(element->LocalPosition().x, 0);
    EXPECT_EQ(Log(), "W opened, ");
    window->Close();
    gui.Run(0.1f);
    EXPECT_EQ(window->Position().x, 0);
    EXPECT_GT(element->LocalPosition().x, 0);
    gui.Run(0.5f);
    EXPECT_EQ(Log(), "W close, W closed, ");
}

TEST_F(MenuTest, SettingsAreOnTheDiskOnceTheirWindowIsClosed)
{
    const std::string file = gui.folder / "preferences";
    engine::Services::Current().preferences = std::make_shared<engine::PreferenceStore>(file);
    Window("Settings", false);
    menus.OpenMenu("Settings");
    engine::Preferences().SetInt("Sound", 1);
    menus.CloseMenu("Settings");
    // Nothing else here asks for a save, so closing the window must start it. The loop gives up
    // after 2000 waits, and a file that is still absent then shows up as a failure instead of a
    // hang.
    for (int i = 0; i < 2000 && !engine::FileExists(file); ++i) // written in the background
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(engine::ReadText(file), R"({"Sound":1})");
}

TEST(Credits, FadeAtBothEnds)
{
    struct Case
    {
        float lower, upper, alpha;
    };
    // The results follow the distance to the nearer end divided by the fade length of 2, held
    // between 0 and 1. From 1 to 3 that is 1 / 2 = 0.5; from 7 to 9 it is (10 - 9) / 2 = 0.5; from
    // 9 to 11 it would be negative and becomes 0.
    for (const Case& c : {Case{-1, 1, 0}, {1, 3, 0.5f}, {4, 6, 1}, {7, 9, 0.5f}, {8, 10, 0}, {9, 11, 0}})
        EXPECT_FLOAT_EQ(Credits::AlphaAt(c.lower, c.upper, 10, 2), c.alpha) << c.lower << " to " << c.upper;
}
}
