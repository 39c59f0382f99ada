/*
 * Checks how on-screen levers and sticks turn the finger's way into the axes that PlayerInput
 * reports. DpadRules is tried as a plain calculation from an offset to two axes. The other tests
 * build a control with Make, fit it with its knob and its end marks, activate it and then move the
 * finger. Where a knob takes time to follow, the test lets time run before it reads the axes.
 */
#include "controls/AnalogBarController.h"
#include "controls/DrivingStick.h"
#include "controls/DynamicDpad.h"
#include "controls/InvertJoystickButton.h"
#include "controls/JoystickController.h"
#include "flight/FlightManager.h"
#include "run/MissionRun.h"
#include "ui/TestGui.h"
#include "ui/input/ObserverCollider.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
TEST(DpadRules, TurnTheFingersWayIntoAxes)
{
    const DpadRules plain{10, 20, 80}, precise{10, 20, 80, true}, steps{10, 20, 80, false, true}, biased{10, 20, 80, true, false, true};
    struct Case
    {
        const DpadRules& rules;
        Vector2 way;
        Vector2 axes;
    };
    // With 80 as the full way, the precise rules turn 40 into 40 / 80 = 0.5 and hold 200 at 1,
    // while the plain ones answer 1 for 40. In steps, -12 sideways counts fully and 9 not at all,
    // as it is below 10. The biased rules drop 15 sideways beside 60 upwards, but keep 30 as 30 /
    // 80 = 0.375.
    for (const Case& c : {Case{plain, {5, 5}, {0, 0}}, Case{plain, {40, 0}, {1, 0}}, Case{precise, {40, 0}, {0.5f, 0}},
                          Case{precise, {0, 200}, {0, 1}}, Case{steps, {-12, 40}, {-1, 1}}, Case{steps, {9, 40}, {0, 1}},
                          Case{biased, {15, 60}, {0, 0.75f}}, Case{biased, {30, 60}, {0.375f, 0.75f}}})
        EXPECT_TRUE(Length(c.rules.Axes(c.way) - c.axes) < 0.01f) << c.way.x << " " << c.way.y;
}

struct Levers : testing::Test
{
    template <class T>
    Handle<T> Make(const char* name)
    {
        // The object is handed out before it is activated, because the tests still have to set the
        // knob and the other parts that the control works with.
        const Handle<SceneObject> object = gui.Touchable(name, {0, 0}, {60, 60});
        return object->Add<T>();
    }
    // Members are initialised in the order of their declaration, so the simulated screen exists
    // before PlayerInput is asked for its instance. Keep this order.
    TestGui gui;
    PlayerInput& player = PlayerInput::Instance();
};

TEST_F(Levers, ABoatsLeverDrivesBothWaysAndRestsInTheMiddle)
{
    const Handle<AnalogBarController> lever = Make<AnalogBarController>("lever");
    lever->leverTrans = gui.NewObject("knob", &lever->Object());
    lever->leverTrans_MAX = gui.NewObject("full", &lever->Object());
    lever->leverTrans_MAX->SetLocalPosition({0, 20, 0});
    lever->Object().SetActive(true);
    gui.Frame();
    // The lever is pressed at -15 and then put back to the middle. The cases below show that this
    // early grab leaves no offset behind: a finger at 10 still gives exactly half throttle.
    lever->Object().SetPosition({0, -15, 0}); // grabbed while it slides in
    gui.Down({0, -15});
    gui.Up();
    lever->Object().SetPosition({0, 0, 0});
    struct Case
    {
        float y, throttle, brakes;
    };
    // The full way is 20, so 10 gives 0.5 and 25 is held at 1. A finger at 1 would give 0.05 but
    // is expected to rest at 0. That case also begins with the lever left at full throttle, so the
    // finger's place counts and not the distance it has moved.
    for (const Case& c : {Case{10, 0.5f, 0}, Case{25, 1, 0}, Case{1, 0, 0}, Case{-20, 0, 1}})
    {
        gui.Down({0, 0});
        gui.Move({0, c.y});
        gui.Run(2);
        gui.Up();
        gui.Run(2);
        EXPECT_NEAR(player.Throttle(), c.throttle, 0.02f) << c.y;
        EXPECT_NEAR(player.Brakes(), c.brakes, 0.02f) << c.y;
    }
    const Handle<GameManager> game = gui.New<MissionRun>("game");
    // The last case has left the lever at -20 with full brakes. The paused round has to come
    // first, because it expects that state to survive hiding, while the other round puts the lever
    // back to the middle.
    for (const bool isPaused : {true, false}) // whether a pause hides it, or something else
    {
        game->PauseLevel(isPaused);
        lever->Object().SetActive(false);
        lever->Object().SetActive(true);
        EXPECT_NEAR(player.Brakes(), isPaused, 0.02f);
        EXPECT_NEAR(lever->leverTrans->LocalPosition().y, isPaused ? -20 : 0, 0.01f) << "the lever says what it doesn't do";
    }
}

TEST_F(Levers, AFifthOfTheSticksWaySteersButDoesntDrive)
{
    const Handle<DrivingStick> stick = Make<DrivingStick>("stick");
    stick->joystickTotal = gui.NewObject("all", &stick->Object());
    stick->joystickPad = gui.NewObject("knob", stick->joystickTotal);
    stick->lockJoy = true;
    stick->Object().SetActive(true);
    gui.Frame();
    gui.Down({0, 0});
    // A fifth of the way sideways gives only about 0.12 instead of 0.2, and a tenth upwards gives
    // no throttle at all, so the stick has a dead zone on both axes.
    gui.Move({stick->joystickRange / 5, stick->joystickRange / 10});
    gui.Run(2);
    EXPECT_NEAR(player.Steer(), 0.12f, 0.02f);
    EXPECT_EQ(player.Throttle(), 0);
    // A fourteenth of the way sideways, about 0.07, is too little to steer. Nine tenths upwards
    // are already full throttle.
    gui.Move({stick->joystickRange / 14, stick->joystickRange * 0.9f});
    gui.Run(2);
    EXPECT_EQ(player.Steer(), 0) << "he has taken it beside its middle, and pushes it straight ahead";
    EXPECT_EQ(player.Throttle(), 1);
}

TEST_F(Levers, AStickComesUnderTheFingerAndDropsToNothing)
{
    const Handle<FlightManager> flight = gui.New<FlightManager>("flight");
    const Handle<JoystickController> stick = Make<JoystickController>("stick");
    stick->joystickTotal = gui.NewObject("all", &stick->Object());
    stick->joystickPad = gui.NewObject("knob", stick->joystickTotal);
    stick->joystickOuterRing = gui.NewObject("ring", stick->joystickTotal);
    // The finger will go up to y = 60, outside a collider 60 high around the origin, and must
    // still hold the stick.
    stick->Get<ObserverCollider>()->cancelOnExitCollider = false;
    stick->Object().SetActive(true);
    gui.Frame();
    gui.Down({10, 10});
    gui.Frame();
    // The way counts from where the finger came down: 20 - 10 = 10 sideways, and 50 upwards, which
    // is held at 1.
    gui.Move({20, 60}); // a little to the right, and past the upper end
    gui.Run(2);
    EXPECT_NEAR(player.CyclicLeftRight(), 10 / stick->joystickRange, 0.01f);
    EXPECT_NEAR(player.CyclicUpDown(), 1, 0.01f);
    EXPECT_TRUE(flight->joystickIsInUse);
    // The finger doesn't move here. Inverting must turn the sign of the axis under a stick that is
    // already held.
    flight->SetInvertInputMode(true);
    gui.Frame();
    EXPECT_NEAR(player.CyclicUpDown(), -1, 0.01f);
    gui.Up();
    gui.Frame();
    EXPECT_EQ(player.CyclicUpDown(), 0);
    EXPECT_FALSE(flight->joystickIsInUse);
    stick->Object().SetActive(false); // hidden by a menu
    stick->Object().SetActive(true);
    EXPECT_EQ(stick->joystickPad->LocalPosition(), Vector3()) << "nobody holds it up";
}

TEST_F(Levers, TheChoiceToInvertIsKept)
{
    const Handle<FlightManager> flight = gui.New<FlightManager>("flight");
    const auto make = [&] {
        const Handle<InvertJoystickButton> button = Make<InvertJoystickButton>("invert");
        button->visON = gui.NewObject("on", &button->Object());
        button->visOFF = gui.NewObject("off", &button->Object());
        button->Object().SetActive(true);
        gui.Frame();
        return button;
    };
    const Handle<InvertJoystickButton> button = make();
    EXPECT_FALSE(flight->IsInputModeInvert());
    gui.Down({0, 0});
    gui.Up();
    EXPECT_TRUE(flight->IsInputModeInvert());
    button->Object().DestroyNow();
    // Sets the manager back by hand, so that the inverted mode seen below can only come from the
    // choice that the new button has found again.
    flight->SetInvertInputMode(false);
    EXPECT_TRUE(make()->visON->IsActive());
    EXPECT_TRUE(flight->IsInputModeInvert());
}
}
