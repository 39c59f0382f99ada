/*
 * Puts driving controls under a simulated finger and checks what they report through PlayerInput
 * and how their pictures answer. The fixture owns the simulated screen, a disabled MissionRun and
 * the picture of the control under test. A test builds a control, presses, moves or lifts the
 * finger, lets frames or time pass, and then reads the result. The last two tests use no fixture:
 * one calls the tilt formula directly, the other loads missions and looks at their sprites.
 */
#include "controls/GearStick.h"
#include "controls/HandBrake.h"
#include "controls/Pedal.h"
#include "controls/SteeringAccelerometer.h"
#include "controls/SteeringWheelGUI.h"
#include "controls/ThrottleController.h"
#include "controls/TouchBrightness.h"
#include "engine/sprite/Sprite.h"
#include "flight/FlightManager.h"
#include "levels/Mission.h"
#include "run/MissionRun.h"
#include "ui/TestGui.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

#include <numbers>
#include <set>

using namespace engine;
using namespace Trevalo;

namespace
{
class DrivingControls : public testing::Test
{
protected:
    DrivingControls() { game->SetEnabled(false); } // it has no level to load

    template <class T>
    Handle<T> Control(const char* name, Vector2 size)
    {
        // The object is activated after its picture and its control have been added, and one frame
        // runs before the control is handed out. A test can therefore press at once.
        const Handle<SceneObject> object = gui.Touchable(name, {0, 0}, size);
        object->Get<ObserverCollider>()->cancelOnExitCollider = false;
        picture = gui.New<Sprite>("picture", object);
        const Handle<T> control = object->Add<T>();
        object->SetActive(true);
        gui.Frame();
        return control;
    }

    /// Drags a finger round the wheel. Degrees run counter-clockwise from straight up.
    void Circle(float from, float to)
    {
        // At 0 degrees the finger is at {0, 20}, at 90 degrees at {-20, 0}, which is to the left.
        // A negative angle therefore turns clockwise.
        const auto at = [](float degrees) {
            const float angle = degrees * std::numbers::pi_v<float> / 180;
            return Vector2{-std::sin(angle), std::cos(angle)} * 20;
        };
        gui.Down(at(from));
        // The small steps matter: after three full turns the finger is where it began, so a single
        // jump would show no turning. The way from one angle to the other must be a multiple of 15
        // degrees, give or take one, or the loop steps past the end and never stops.
        for (float angle = from; std::abs(angle - to) > 1; angle += to > from ? 15.0f : -15.0f)
            gui.Move(at(angle));
        gui.Move(at(to));
    }

    TestGui gui;
    Handle<GameManager> game = gui.New<MissionRun>();
    Handle<Sprite> picture;
};
}

TEST_F(DrivingControls, APedalIsPressedWhileItIsHeld)
{
    Control<Pedal>("Throttle", {20, 20});
    const PlayerInput& player = PlayerInput::Instance();
    // Game time stands still from here on, so the picture can only shrink by a clock that the time
    // scale doesn't touch.
    GameTime().SetScale(0);
    gui.Down({0, 0});
    EXPECT_EQ(player.Throttle(), 1);
    gui.Run(4);
    EXPECT_FLOAT_EQ(picture->Scale().y, 0.7f); // also while the game is paused
    gui.Up();
    EXPECT_EQ(player.Throttle(), 0);
    gui.Run(4);
    EXPECT_EQ(picture->Scale().y, 1);
}

TEST_F(DrivingControls, TheLetterIsThatOfTheGearThatARewindPutsIn)
{
    const Handle<GearStick> stick = Control<GearStick>("gear stick", {20, 20});
    const Handle<GearIndicator> letters = gui.New<GearIndicator>("letters");
    letters->gearStick = stick;
    letters->states = {gui.NewObject("R"), gui.NewObject("D")};
    // The first letter belongs to the lowest state and the second to the other one. As the gear is
    // set without an event, the letters have to find it out from the stick itself within one
    // frame.
    for (const int gear : {stick->maxState, stick->minState})
    {
        stick->SetStateWithoutEvent(gear);
        gui.Frame();
        EXPECT_EQ(letters->states[0]->IsActive(), gear == stick->minState);
        EXPECT_EQ(letters->states[1]->IsActive(), gear != stick->minState);
    }
}

TEST_F(DrivingControls, TheHandbrakeIsLooseHoweverTheFingerLeaves)
{
    // Control has switched this off. With it on, sliding out counts as letting go: x = 60 is well
    // outside a collider 20 wide.
    Control<HandBrake>("HandBrake", {20, 20})->Get<ObserverCollider>()->cancelOnExitCollider = true;
    for (const bool slides : {false, true})
    {
        gui.Down({0, 0});
        EXPECT_TRUE(PlayerInput::Instance().HandBrake());
        slides ? gui.Move({60, 0}) : gui.Up();
        EXPECT_FALSE(PlayerInput::Instance().HandBrake());
    }
}

TEST_F(DrivingControls, WhoLetsGoAfterACrashSeesNoWheel)
{
    Control<TouchBrightness>("wheel", {20, 20});
    const float idle = picture->Alpha();
    gui.Down({0, 0});
    EXPECT_GT(picture->Alpha(), idle);
    gui.Up();
    EXPECT_EQ(picture->Alpha(), idle);
    gui.Down({0, 0});
    // This is what a crash does to the picture while the finger is still down. Letting go must
    // then leave it invisible and not bring back the idle alpha.
    picture->SetAlpha(0);
    gui.Up();
    EXPECT_EQ(picture->Alpha(), 0);
}

TEST_F(DrivingControls, TheWheelTurnsToItsLockAndSpringsBack)
{
    const Handle<SteeringWheelGUI> wheel = Control<SteeringWheelGUI>("Steer", {50, 50});
    const PlayerInput& player = PlayerInput::Instance();
    // Three turns clockwise go beyond the lock, so the steering stays at 1. After the release it
    // is at about half after 0.5 and back at zero after 1.02 in all.
    Circle(0, -3 * 360);
    EXPECT_EQ(player.Steer(), 1);
    gui.Up();
    gui.Run(0.5f);
    EXPECT_NEAR(player.Steer(), 0.5f, 0.05f);
    gui.Run(0.52f);
    EXPECT_EQ(player.Steer(), 0);

    // From 100 to 370 degrees is a turn of 270 counter-clockwise. It passes 180 and 360 degrees,
    // where an angle worked out from the finger's place could jump by a full turn.
    Circle(100, 370); // over the lowest and the highest point
    EXPECT_NEAR(wheel->CurrentAngle(), 270, 1);
    // This point is about 2.2 from the centre, while the circle has a radius of 20. The angle must
    // stay as it was.
    gui.Move({1, 2}); // too near to the centre to turn it
    EXPECT_NEAR(wheel->CurrentAngle(), 270, 1);
    gui.Up();
    gui.Run(0.4f);
    EXPECT_LT(player.Steer(), 0);
    gui.Run(0.12f); // half the way takes half the time
    EXPECT_EQ(player.Steer(), 0);
}

TEST_F(DrivingControls, ALeverStaysWhereItIsLetGo)
{
    const Handle<FlightManager> flight = gui.New<FlightManager>("flight");
    const Handle<SceneObject> object = gui.Touchable("lever", {0, 0}, {20, 60});
    const Handle<ThrottleController> lever = object->Add<ThrottleController>();
    lever->leverTrans = gui.NewObject("knob", object);
    lever->leverTrans_MAX = gui.NewObject("full", object);
    // The local position of this object marks the upper end of the lever's way. With the end at
    // 20, a drag of 10 means half throttle.
    lever->leverTrans_MAX->SetLocalPosition({0, 20, 0});
    lever->barGreenParent = gui.NewObject("speed", object);
    object->SetActive(true);
    gui.Frame();
    gui.Down({0, 0});
    gui.Move({0, 10});
    gui.Run(3);
    gui.Up();
    // The second wait shows that the lever doesn't fall back once the finger is gone.
    gui.Run(3);
    EXPECT_NEAR(PlayerInput::Instance().Throttle(), 0.5f, 0.01f);
    flight->BreakButtonPressedEvent.Raise(true);
    gui.Run(3);
    EXPECT_EQ(PlayerInput::Instance().Throttle(), 0);
}

TEST(SteeringAccelerometer, HardlySteersAroundTheMiddle)
{
    struct Case
    {
        float tilt, steering;
    };
    // If the steering grew evenly up to 1 at a tilt of 0.5, a tilt of 0.2 would give 0.4. Only
    // 0.0576 is expected, and the same with the other sign for the other side.
    for (const Case& c : {Case{0, 0}, {0.2f, 0.0576f}, {-0.2f, -0.0576f}, {0.5f, 1}, {-0.5f, -1}})
        EXPECT_NEAR(TiltSteering(c.tilt, 1), c.steering, 1e-4f) << c.tilt;
    EXPECT_EQ(TiltGain(0.5f, 0), 1); // a vehicle whose steering can't be set
}

TEST(SteeringPicture, IsWhatTheDriverHoldsInHisHands)
{
    const std::pair<const char*, const char*> cases[]{{"level01", "wheel"}, {"level26", "handlebar"}, {"level51", "handlebar"}};
    for (const auto& [level, picture] : cases)
    {
        const Mission mission(level);
        // A set counts several sprites with the same picture once. A size of 1 together with the
        // expected name means that the other picture is absent.
        std::set<std::string> shown;
        for (const Handle<Sprite>& sprite : World::Current().FindAll<Sprite>())
            if (sprite->PictureName() == "wheel" || sprite->PictureName() == "handlebar")
                shown.insert(sprite->PictureName());
        EXPECT_TRUE(shown.contains(picture)) << level;
        EXPECT_EQ(shown.size(), 1u) << level;
    }
}
