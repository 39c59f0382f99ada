/*
 * Plays touches on colliders and compares the events they raise, in order, with a written log. A
 * target notes its name with each event, and reading the log empties it. The tests follow a finger
 * from choosing a target, through moving and leaving, to its release, then add second fingers,
 * blocked touches, a second observer, and the elements that handle dragging in their own way.
 */
#include "ui/TestGui.h"
#include "ui/input/DragSlider.h"
#include "ui/input/ExtendedObserverCollider.h"
#include "ui/layout/BoundsObject.h"

#include <gtest/gtest.h>

namespace Trevalo
{
namespace
{
class FingerTest : public testing::Test
{
protected:
    void Listen(const std::string& name, ObserverCollider& collider)
    {
        const auto note = [&](ObserverCollider::TouchEvent& event, const char* what) {
            // The name is copied into the listener, which outlives this call; the word for the
            // event is a literal and can be kept as a pointer.
            event.Add([this, name, what] { log += name + " " + what + ", "; });
        };
        note(collider.TouchDown, "down");
        note(collider.TouchUp, "up");
        note(collider.TouchCancel, "cancel");
        note(collider.BeginMove, "begin");
        note(collider.Moving, "moving");
        note(collider.EndMove, "end");
    }
    engine::Handle<ObserverCollider> Target(const std::string& name, engine::Vector2 at, float z = 0)
    {
        const engine::Handle<engine::SceneObject> object = gui.Touchable(name, at, {20, 20}, z);
        object->SetActive(true);
        const engine::Handle<ObserverCollider> collider = object->Get<ObserverCollider>();
        Listen(name, *collider);
        return collider;
    }
    std::string Log() { return std::exchange(log, {}); }

    TestGui gui;
    std::string log;
};
}

TEST_F(FingerTest, GoesToTheNearestTargetThatTakesIt)
{
    // The camera stands at z -100, so z -5 is nearer than 5. The back target reaches from x -5 to
    // 15, so a tap at 0 hits both.
    const engine::Handle<ObserverCollider> front = Target("front", {0, 0}, -5);
    Target("back", {5, 0}, 5);
    gui.Tap({0, 0});
    front->SetEnabled(false);
    gui.Tap({0, 0});
    EXPECT_EQ(Log(), "front down, front up, back down, back up, ");
}

TEST_F(FingerTest, LeavingTheTargetCancelsUnlessItMayBeLeft)
{
    const engine::Handle<ObserverCollider> target = Target("t", {0, 0});
    gui.Down({0, 0});
    gui.Move({3, 0});
    gui.Move({4, 0});
    // The target ends at x 10. Leaving it ends the move and cancels the touch, and the later
    // release adds nothing.
    gui.Move({40, 0});
    gui.Up();
    EXPECT_EQ(Log(), "t down, t begin, t moving, t end, t cancel, ");
    target->cancelOnExitCollider = false;
    gui.Down({0, 0});
    gui.Move({40, 0});
    gui.Up();
    EXPECT_EQ(Log(), "t down, t begin, t end, t up, ");
}

TEST_F(FingerTest, ASecondFingerTakesOnlyWhatAllowsIt)
{
    Target("a", {0, 0});
    const engine::Handle<ObserverCollider> b = Target("b", {50, 0});
    gui.Down({0, 0}, 1);
    // Neither target allows a second touch yet, so this finger gets nothing, not even on its
    // release.
    gui.Down({50, 0}, 2);
    gui.Up(2);
    EXPECT_EQ(Log(), "a down, ");
    b->multiColliderTouch = true;
    // Now b allows it and takes over: a is cancelled, and lifting finger 1 raises no event.
    gui.Down({50, 0}, 2);
    gui.Up(1);
    EXPECT_EQ(Log(), "a cancel, b down, ");
    // The other way round, b is held and stays held while a is pressed and released.
    gui.Down({0, 0}, 1);
    gui.Up(1);
    gui.Up(2);
    EXPECT_EQ(Log(), "a down, a up, b up, ") << "a thumb still rests on the wheel when the pause or the rewind asks for a button";
}

TEST_F(FingerTest, BlocksAreCountedAndCancelWhatIsHeld)
{
    Target("t", {0, 0});
    gui.Down({0, 0});
    DragObserver::SetBlockTouches(true);
    DragObserver::SetBlockTouches(true);
    gui.Up();
    DragObserver::SetBlockTouches(false);
    // One of the two blocks is still in place, so this tap reaches nothing.
    gui.Tap({0, 0});
    DragObserver::SetBlockTouches(false);
    DragObserver::SetBlockTouches(false); // one call too many isn't remembered
    // If the surplus call had been counted, this one would merely make up for it and touches would
    // be free.
    DragObserver::SetBlockTouches(true);
    EXPECT_TRUE(DragObserver::BlockTouches());
    EXPECT_EQ(Log(), "t down, t cancel, ");
}

TEST_F(FingerTest, WhoReachesForAStickWhileTouchesAreBlockedHasItThen)
{
    Target("button", {0, 0});
    // The one difference between the two targets, and so what decides whether a resting finger is
    // picked up when the block ends.
    Target("stick", {50, 0})->cancelOnExitCollider = false;
    for (const float x : {0.0f, 50.0f})
    {
        DragObserver::SetBlockTouches(true);
        gui.Down({x, 0});
        gui.Frame();
        // In the second round this also shows that the button got nothing after its block had
        // ended.
        EXPECT_EQ(Log(), "");
        DragObserver::SetBlockTouches(false);
        gui.Frame();
        gui.Frame();
        gui.Up();
    }
    EXPECT_EQ(Log(), "stick down, stick up, ");
}

TEST_F(FingerTest, TheOverlayIsTouchedWhileTheGameIsBlocked)
{
    Target("game", {0, 0});
    Target("overlay", {0, 0})->Object().SetLayer(31);
    // A mask has one bit per layer: 1 covers layer 0, and bit 31 below covers the overlay's layer.
    // Both targets lie in the same place, so just the masks separate them.
    gui.observer->Get<DragObserver>()->LayerMask = 1;
    const engine::Handle<DragObserverHXGUI> overlay = gui.New<DragObserverHXGUI>("overlay");
    overlay->Cam = DragObserver::Instance()->Cam;
    overlay->LayerMask = 1u << 31;
    // This blocks the game's observer but not the overlay's, which has a switch of its own, set
    // further down.
    DragObserver::SetBlockTouches(true);
    gui.Tap({0, 0});
    DragObserver::SetBlockTouches(false);
    overlay->BlockTouches = true;
    gui.Tap({0, 0});
    EXPECT_EQ(Log(), "overlay down, overlay up, game down, game up, ");
}

TEST_F(FingerTest, TellsATapFromADrag)
{
    const engine::Handle<engine::SceneObject> object = gui.NewObject("element");
    object->Add<engine::HitBox>()->size = {60, 60, 0};
    const engine::Handle<ExtendedObserverCollider> collider = object->Add<ExtendedObserverCollider>();
    Listen("e", *collider);
    gui.Down({0, 0});
    gui.Move({2, 0});
    // 4 units from the start is still a tap, while 10 units below makes it a drag. The box reaches
    // 30 units to each side, so the finger never leaves it.
    gui.Move({4, 0});
    gui.Up();
    EXPECT_EQ(Log(), "e down, e up, ");
    gui.Down({0, 0});
    gui.Move({2, 0});
    gui.Move({10, 0});
    gui.Move({0, 0}); // moving back doesn't make it a tap
    gui.Up();
    EXPECT_EQ(Log(), "e down, e begin, e cancel, e moving, e end, ");
    gui.Down({0, 0});
    gui.Move({20, 0});
    gui.Up();
    EXPECT_EQ(Log(), "e down, e begin, e end, e cancel, ") << "a flick of three frames";
}

TEST_F(FingerTest, KeepsHoldOfASliderThoughItStraysFromTheTrack)
{
    const engine::Handle<engine::SceneObject> track = gui.Touchable("track", {0, 0}, {60, 10});
    const engine::Handle<BoundsObject> bounds = track->Add<BoundsObject>();
    bounds->boundsMode = BoundsCalculation::BoundsRelative;
    // The slider runs from x -25 to 25, so x 0 gives 0.5 even at y 15, which is above the track.
    // At -80 the value stops at 0.
    bounds->boundsSize = {50, 5, 0};
    const engine::Handle<DragSlider> slider = track->Add<DragSlider>();
    slider->sliderHandle = gui.NewObject("handle");
    track->SetActive(true);
    gui.Frame();
    gui.Down({20, 0});
    gui.Move({10, 0});
    gui.Move({0, 15});
    EXPECT_EQ(slider->Value(), 0.5f);
    gui.Move({-80, 0});
    EXPECT_EQ(slider->Value(), 0);
}
}
