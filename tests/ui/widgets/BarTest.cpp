/*
 * Checks widgets that show a value or a remaining time, and the buttons that change them. Progress
 * bars are fed frame by frame until the display catches up. The slider tests share a fixture whose
 * two buttons outlive the bar, so a second bar can be built to see whether the value was stored.
 * The timer test opens a window through the menu manager and waits for a button press that no
 * touch causes.
 */
#include "engine/sprite/Sprite.h"
#include "menus/MenuWindowTimer.h"
#include "ui/TestGui.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "ui/widgets/BarProgress.h"
#include "ui/widgets/ElementsBar.h"
#include "ui/widgets/ElementsBarSlider.h"
#include "ui/widgets/PrefSlider.h"
#include "ui/widgets/RoundProgress.h"

#include <gtest/gtest.h>

namespace Trevalo
{
using engine::Handle;
using engine::SceneObject;

TEST(BarProgress, ZoneFollowsTheThresholds)
{
    const std::vector<BarProgress::ColorZone> zones{{.changeValue = 0.3f}, {.changeValue = 0.7f}};
    struct Case
    {
        float progress;
        int before, zone;
    };
    // Two thresholds make three zones: below 0.3, between, and from 0.7 on. Inside a zone the one
    // before has no influence, so 0.5 gives 1 from any of them. Exactly on 0.3 it does: zones 0
    // and 1 are kept, while coming from 2 leads to 0.
    for (const Case& c : {Case{0.1f, 0, 0},
                          {0.5f, 0, 1},
                          {0.5f, 1, 1},
                          {0.8f, 0, 2},
                          {0.8f, 1, 2},
                          {0.5f, 2, 1},
                          {0.1f, 2, 0},
                          {0.1f, 1, 0},
                          {0.7f, 0, 2},
                          {0.7f, 1, 2},
                          {0.7f, 2, 2},
                          {0.3f, 0, 0},
                          {0.3f, 1, 1},
                          {0.3f, 2, 0}})
        EXPECT_EQ(ZoneOf(c.progress, c.before, zones), c.zone) << c.progress << " after zone " << c.before;
}

TEST(BarProgress, FillsAndTakesTheColoursOfItsZones)
{
    TestGui gui;
    const Handle<SceneObject> object = gui.NewObject("distance");
    object->SetActive(false);
    const Handle<BarProgress> bar = object->Add<BarProgress>();
    bar->bar = gui.NewObject("fill", object);
    bar->barSprite = bar->bar->Add<engine::Sprite>();
    bar->colorZones = {{.changeValue = 0.5f, .color = {1, 0, 0, 1}}};
    std::string zones;
    bar->ZoneChanged.Add([&](int zone) { zones += std::to_string(zone); });
    object->SetActive(true);
    EXPECT_EQ(bar->bar->LocalScale().x, 0);
    // The display approaches its goal over many frames, hence the 200 rounds. From 0.5 on the
    // sprite is red, so green is 0 at 0.8; below that it has its own white again. The two changes
    // are reported as zones 1 and 0, and the starting zone is not reported.
    for (const float progress : {0.8f, 0.2f})
    {
        for (int i = 0; i < 200; ++i)
        {
            bar->SetProgress(progress);
            gui.Frame();
        }
        EXPECT_NEAR(bar->bar->LocalScale().x, progress, 0.01f);
        EXPECT_NEAR(bar->barSprite->Color().g, progress < 0.5f, 0.01f);
    }
    EXPECT_EQ(zones, "10");
}

class SliderTest : public testing::Test
{
protected:
    SliderTest()
    {
        // The order matters, as the bar takes the buttons by position: the left one raises the
        // value and the right one lowers it.
        for (const float x : {-50.0f, 50.0f})
        {
            const Handle<SceneObject> object = gui.Touchable("button", {x, 0});
            buttons.push_back(object->Add<Button>());
            object->SetActive(true);
        }
    }

    /// A bar of five elements for the sound volume, with two buttons and a stored value.
    Handle<ElementsBar> Bar()
    {
        const Handle<SceneObject> object = gui.NewObject("volume");
        object->SetActive(false);
        object->Add<PrefSlider>()->pref = PrefNames::Sound;
        object->Add<ElementsBarSlider>()->buttons = buttons;
        const Handle<ElementsBar> bar = object->Add<ElementsBar>();
        bar->elementCount = 5;
        // Extents are half sizes, so the bar is 50 wide and five elements get 10 units each, with
        // centres from -20 to 20.
        bar->bounds.extents = {25, 5, 0};
        gui.NewObject("element", object)->Add<engine::Sprite>();
        object->SetActive(true);
        gui.Frame();
        return bar;
    }

    TestGui gui;
    std::vector<Handle<Button>> buttons;
};

TEST_F(SliderTest, ShowsAsManyElementsAsItsValueSays)
{
    const Handle<ElementsBar> bar = Bar();
    ASSERT_EQ(bar->elements.size(), 5u);
    EXPECT_EQ(bar->elements[0]->Position().x, -20);
    EXPECT_EQ(bar->elements[4]->Position().x, 20);
    struct Case
    {
        float value;
        int shown;
    };
    // The value times five is rounded, and a half goes to the even number: 2.5 gives 2, 3.5 gives
    // 4 and 4.5 gives 4. Values outside 0 to 1 are held at none or five.
    for (const Case& c : {Case{0.5f, 2}, {0.7f, 4}, {0.9f, 4}, {7, 5}, {-1, 0}})
    {
        bar->SetValue(c.value);
        EXPECT_EQ(std::ranges::count_if(bar->elements, [](const auto& element) { return element->IsEnabled(); }), c.shown) << c.value;
    }
}

TEST_F(SliderTest, StepsFasterWhileHeldAndIsRemembered)
{
    Handle<ElementsBar> bar = Bar();
    EXPECT_EQ(bar->Value(), 0.5f); // the default value
    bar->SetValueInt(0);
    // The press itself makes one step. The next comes between 0.4 and 0.5 s later, and then two
    // more follow within 0.4 s, so the repeats get faster. After the release and a tap, the second
    // of waiting shows that no step is still pending.
    gui.Down({-50, 0});
    EXPECT_EQ(bar->ValueInt(), 1);
    gui.Run(0.4f);
    EXPECT_EQ(bar->ValueInt(), 1);
    gui.Run(0.1f);
    EXPECT_EQ(bar->ValueInt(), 2);
    gui.Run(0.4f);
    EXPECT_EQ(bar->ValueInt(), 4);
    gui.Up();
    gui.Tap({50, 0});
    gui.Run(1);
    EXPECT_EQ(bar->ValueInt(), 3);
    // The bar is destroyed and built anew, so the 3 can come only from the stored preference.
    bar->Object().DestroyNow();
    EXPECT_EQ(Bar()->ValueInt(), 3);
}

TEST(MenuWindowTimer, PressesTheButtonWhenTheTimeIsUp)
{
    TestGui gui;
    const Handle<SceneObject> window = gui.NewObject("Continue");
    window->SetActive(false);
    window->Add<engine::HitBox>();
    window->Add<MenuWindow>();
    const Handle<Button> button = gui.Touchable("no", {0, 0})->Add<Button>();
    button->Object().SetParent(window);
    button->Object().SetActive(true);
    const Handle<MenuWindowTimer> timer = window->Add<MenuWindowTimer>();
    timer->menuWindowName = "Continue";
    timer->menuTimeoutButton = button;
    timer->roundProgress = window->Add<RoundProgress>();
    const Handle<StageObjectAnimation> circle = gui.New<StageObjectAnimation>("circle");
    circle->animationData.resize(2);
    circle->animationData[1].isUsed = true; // the circle shrinks
    timer->roundProgress->stageObjectAnimation = circle;
    window->SetActive(true);
    int pressed = 0;
    button->ButtonUp.Add([&] { ++pressed; });
    MenuManager& menus = MenuManager::Instance();
    gui.Frame();

    menus.OpenMenu("Continue");
    gui.Run(4);
    menus.CloseMenu("Continue");
    gui.Run(2);
    EXPECT_EQ(pressed, 0); // closed before the time was up
    // The time starts afresh with this opening; the 4 s from before would otherwise run out during
    // the next wait. Pausing doesn't count, so the checks stand at 4 + 0.9 = 4.9 s and 5.1 s,
    // either side of the press.
    menus.OpenMenu("Continue");
    gui.Run(4);
    gui.SetPaused(true);
    gui.Run(4);
    gui.SetPaused(false);
    gui.Run(0.9f);
    EXPECT_EQ(pressed, 0);
    gui.Run(0.2f);
    EXPECT_EQ(pressed, 1);
}
}
