/*
 * Taps buttons through the whole touch path and checks when their commands run. Small test classes
 * write what happens to them into one shared text, which each check reads and empties, so the
 * order of events is tested along with their number. The cases cover the press animation, hiding,
 * hovering, conditions that must be met first, and groups of switches.
 */
#include "engine/data/ResourceStore.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/Frame.h"
#include "publisher/ads/adapters/QDSdk.h"
#include "ui/TestGui.h"
#include "ui/input/ButtonCommand.h"
#include "ui/input/ButtonCondition.h"
#include "ui/input/ConditionalButton.h"
#include "ui/input/MouseHover.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "ui/widgets/SwitchButton.h"
#include "ui/widgets/SwitchButtonGroup.h"

#include <gtest/gtest.h>

namespace Trevalo
{
namespace
{
std::string steps;
// Emptying the text on reading keeps one check's steps out of the next, also across tests.
std::string Steps() { return std::exchange(steps, {}); }

class Counts : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override { steps += "pressed "; }
};

// A condition that the test settles by hand. Asking for it just leaves a note with its priority,
// and the button goes on waiting until Succeed or Fail is called.
class Condition : public ButtonConditionAsync
{
public:
    bool holds = false;
    bool IsFullfiled() override { return holds; }
    void TryFulfilling() override { steps += "try" + std::to_string(conditionPriority) + " "; }
    void Succeed()
    {
        // Set before the event goes out, so that a listener that asks IsFullfiled gets true.
        holds = true;
        OnConditionFullfilled();
    }
    void Fail() { OnConditionFailedEvent(); }
};
}

TEST(Button, ACommandWaitsForThePressAnimation)
{
    TestGui gui;
    const engine::Handle<engine::SceneObject> object = gui.Touchable("button", {0, 0});
    const engine::Handle<Button> button = object->Add<Button>();
    button->stageObjectAnimation = object->Add<StageObjectAnimation>();
    button->stageObjectAnimation->animationTime = 0.3f;
    object->Add<Counts>();
    object->SetActive(true);
    int asked = 0;
    const engine::Subscription partner = QD::Sdk::InterstitialRequested.Add([&] { ++asked; });
    gui.Run(1);
    gui.Tap({0, 0});
    // This tap falls within the 0.3 seconds of the animation and adds no second press.
    gui.Tap({0, 0});
    EXPECT_EQ(Steps(), "pressed ");
    EXPECT_EQ(asked, 0); // the button's press event has no listener
    // The listener does nothing; that the event has one is enough for the next press to request an
    // interstitial.
    button->ButtonDown.Add([] {});
    gui.Run(0.3f);
    gui.Tap({0, 0});
    // The listener refers to a local variable, so it must be gone before the test returns.
    QD::Sdk::InterstitialRequested.Remove(partner);
    EXPECT_EQ(Steps(), "pressed ");
    EXPECT_EQ(asked, 1);
    button->SetEnabled(false);
    // Lets the animation run out, so that the silence below comes from the disabled button and not
    // from a press still in progress.
    gui.Run(1);
    gui.Tap({0, 0});
    EXPECT_EQ(Steps(), "");
}

TEST(Button, IsNotPressedWhenItIsHiddenUnderTheFinger)
{
    TestGui gui;
    const engine::Handle<engine::SceneObject> pause = gui.Touchable("pause", {0, 0});
    int presses = 0;
    pause->Add<Button>()->ButtonUp.Add([&] { ++presses; });
    pause->SetActive(true);
    gui.Frame();
    // The count isn't reset between the rounds: it must be 0 after the hidden one and 1 after the
    // other, so the order of the two matters.
    for (const bool isHidden : {true, false}) // hidden during the touch, as by a crash
    {
        gui.Down({0, 0});
        pause->SetActive(!isHidden);
        gui.Up();
        pause->SetActive(true);
        EXPECT_EQ(presses, !isHidden);
    }
}

TEST(MouseHover, LightensTheButtonUnderTheMouse)
{
    TestGui gui;
    gui.observer->Add<MouseHover>();
    const engine::Handle<engine::SceneObject> object = gui.Touchable("button", {0, 0});
    const engine::Handle<engine::Frame> face = gui.NewObject("up", object)->Add<engine::Frame>();
    face->SetAtlas(engine::Resources().Load<engine::Atlas>("atlases/ui"));
    face->SetPictureName("button-primary");
    object->Add<Button>()->buttonStates.stateUp = &face->Object();
    object->SetActive(true);
    struct Case
    {
        engine::Vector2 mouse;
        const char* picture;
    };
    // The mouse is given in pixels, not in GUI units. The button is 20 wide around pixel 100, so
    // 105 is still on it and 150 is off it.
    for (const Case& c :
         {Case{{100, 50}, "button-primary-hover"}, Case{{105, 50}, "button-primary-hover"}, Case{{150, 50}, "button-primary"}})
    {
        gui.input->MoveMouse(c.mouse);
        gui.Frame();
        EXPECT_EQ(face->PictureName(), c.picture) << c.mouse.x;
    }
}

TEST(ConditionalButton, AsksForOneConditionAfterTheOther)
{
    for (const bool all : {true, false})
    {
        TestGui gui;
        const engine::Handle<engine::SceneObject> object = gui.Touchable("button", {0, 0});
        const engine::Handle<ConditionalButton> button = object->Add<ConditionalButton>();
        button->conditionFullfiledAction = ConditionFullfiledAction::Immediate;
        button->logicMerger = all ? ConditionLogicMerger::AND : ConditionLogicMerger::OR;
        // Added in the reverse of their priorities, so the test can tell asking by priority from
        // asking in the order of adding.
        const engine::Handle<Condition> second = object->Add<Condition>();
        const engine::Handle<Condition> first = object->Add<Condition>();
        second->conditionPriority = 2;
        first->conditionPriority = 1;
        object->Add<Counts>();
        object->SetActive(true);
        gui.Frame();
        gui.Tap({0, 0});
        EXPECT_EQ(Steps(), "try1 ");
        // With AND, a success leads on to the next condition; with OR, a failure does, since one
        // success would be enough.
        all ? first->Succeed() : first->Fail();
        EXPECT_EQ(Steps(), "try2 ");
        // Meeting the last condition presses the button at once, because the action is Immediate.
        // The tap after it finds the conditions met and presses again without asking.
        second->Succeed();
        gui.Tap({0, 0});
        EXPECT_EQ(Steps(), "pressed pressed ");
    }
}

TEST(SwitchButtonGroup, LeavesOneOnAndTellsItLast)
{
    TestGui gui;
    const engine::Handle<engine::SceneObject> group = gui.NewObject("group");
    group->SetActive(false);
    std::vector<engine::Handle<SwitchButton>> switches;
    for (int i = 0; i < 2; ++i)
    {
        const engine::Handle<engine::SceneObject> object = gui.Touchable(std::to_string(i), {float(i) * 40, 0});
        switches.push_back(object->Add<SwitchButton>());
        switches.back()->defaultState = true;
        // The group is still inactive, so the switches don't wake before the group has its own
        // component.
        object->SetParent(group);
        object->SetActive(true);
    }
    group->Add<SwitchButtonGroup>();
    group->SetActive(true);
    for (const auto& button : switches)
        button->StateChange.Add([](bool state, SwitchButton& which) { steps += which.Object().Name() + (state ? "on " : "off "); });
    gui.Frame();
    EXPECT_EQ(Steps(), "0on 1off ");
    // Switch 0 goes off without an event of its own; just the new one is told.
    gui.Tap({40, 0});
    EXPECT_EQ(Steps(), "1on ");
    EXPECT_FALSE(switches[0]->State());
    gui.Tap({40, 0}); // the active one can't be switched off
    EXPECT_EQ(Steps(), "1off 1on ");
    EXPECT_TRUE(switches[1]->State());
}
}
