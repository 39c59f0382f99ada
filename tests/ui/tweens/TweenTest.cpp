/*
 * Checks the easing curves first and then the animations that move, scale and fade objects over
 * time. The curves are plain functions and need no world; the other tests create a TestGui and let
 * time pass with Run. Checks between two Run calls catch an animation halfway, and those after the
 * full duration expect the exact goal. Some tests set the clock's scale to 0, which shows that the
 * animation in question does not depend on game time.
 */
#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextSprite.h"
#include "ui/TestGui.h"
#include "ui/layout/BoundsObject.h"
#include "ui/tweens/AnimMaster.h"
#include "ui/tweens/Animator.h"
#include "ui/tweens/Equations.h"
#include "ui/tweens/GuiTranslateObject.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(Equations, RunFromStartToEnd)
{
    for (int i = 0; i <= 40; ++i)
    {
        const Ease ease = Ease(i);
        // The exponential curves stop just short of 1. EaseInExpo reaches 0.999, and EaseOutInExpo
        // uses such a curve for its second half, so its gap is half as big: 0.5 + 0.999 / 2 =
        // 0.9995.
        const float end = ease == Ease::EaseInExpo ? 0.999f : ease == Ease::EaseOutInExpo ? 0.9995f : 1;
        EXPECT_NEAR(Equations::ChangeFloat(0, 0, 1, 1, ease), 0, 1e-6f) << engine::NameOf(ease);
        EXPECT_NEAR(Equations::ChangeFloat(1, 0, 1, 1, ease), end, 1e-6f) << engine::NameOf(ease);
        // After Ease(0) the curves come in groups of four, and the last two of a group pass
        // through 0.5 at half time. Ease(3) gives (3 - 1) % 4 = 2 and is checked, while Ease(1)
        // gives 0 and is not. EaseInOutExpo is left out because its middle is 0.50025.
        if (i > 0 && (i - 1) % 4 >= 2 && ease != Ease::EaseInOutExpo)
            EXPECT_EQ(Equations::ChangeFloat(0.5f, 0, 1, 1, ease), 0.5f) << engine::NameOf(ease);
    }
}

TEST(Equations, HaveTheirShapes)
{
    struct Case
    {
        Ease ease;
        float t, value;
    };
    // In and out curves mirror each other, so the bounces at half time add up to 1: 49/64 + 15/64.
    // Linear at time 2 gives 2, which shows that time is not clamped to the duration. Values
    // outside the enum give 0.
    for (const Case& c : {Case{Ease::EaseOutBounce, 0.5f, 49.0f / 64},
                          {Ease::EaseInBounce, 0.5f, 15.0f / 64},
                          {Ease::EaseInBack, 0.5f, -0.0877f},
                          {Ease::EaseOutBack, 0.5f, 1.0877f},
                          {Ease::EaseInOutExpo, 0.5f, 0.50025f},
                          {Ease::EaseOutElastic, 0.1f, 1.25f},
                          {Ease::Linear, 2, 2},
                          {Ease(41), 0.5f, 0},
                          {Ease(-1), 0.5f, 0}})
        EXPECT_NEAR(Equations::ChangeFloat(c.t, 0, 1, 1, c.ease), c.value, 1e-3f) << int(c.ease);
}

TEST(Animator, EndsExactlyAndInRealTime)
{
    TestGui gui;
    const engine::Handle<engine::SceneObject> star = gui.NewObject("star");
    const engine::Handle<BoundsObject> host = star->Add<BoundsObject>();
    gui.Clock().SetScale(0);
    host->StartRoutine(AnimationContainers::Animator::ScaleToRealTime(star, {2, 2, 2}, 0.25f));
    EXPECT_EQ(star->LocalScale().x, 1);
    gui.Run(0.2f);
    EXPECT_GT(star->LocalScale().x, 1.5f);
    gui.Run(0.1f);
    // After 0.3 s the 0.25 s are over, and the comparison is exact: the last step has to land on
    // the goal and not on a value close to it.
    EXPECT_EQ(star->LocalScale().x, 2);
    host->StartRoutine(AnimationContainers::Animator::ScaleTo(star, {1, 1, 1}, 0));
    EXPECT_EQ(star->LocalScale().x, 1); // a duration of 0 takes effect at once
}

TEST(StageObjectAnimation, SlidesInFromTheEdgeAndOut)
{
    TestGui gui;
    const engine::Handle<engine::SceneObject> object = gui.NewObject("panel");
    object->SetActive(false);
    object->SetPosition({10, 5, 0});
    const engine::Handle<BoundsObject> bounds = object->Add<BoundsObject>();
    bounds->boundsMode = BoundsCalculation::BoundsRelative;
    bounds->boundsSize = {20, 10, 0};
    const engine::Handle<StageObjectAnimation> animation = object->Add<StageObjectAnimation>();
    animation->boundsObject = bounds;
    AnimationData move;
    move.isUsed = true;
    move.positionFromType = PositionType::ScreenEdgeOutside;
    move.positionFromEdge = ScreenEdgePosition::Left;
    move.positionToType = PositionType::CurrentPosition;
    animation->animationData = {move};
    object->SetActive(true);
    int finished = 0;
    animation->AnimationFinished.Add([&] { ++finished; });
    animation->Play();
    // Play puts the object at its start before a frame has run. The left edge is at -100 and half
    // the width of 20 is added, which gives -110; y stays at 5.
    EXPECT_EQ(object->Position(), (engine::Vector3{-110, 5, 0}));
    gui.Run(0.26f);
    EXPECT_GT(object->Position().x, 0);
    EXPECT_TRUE(animation->IsPlaying());
    gui.Run(0.3f);
    EXPECT_EQ(object->Position(), (engine::Vector3{10, 5, 0}));
    EXPECT_EQ(finished, 1);
    animation->PlayReverse();
    gui.Run(0.6f);
    EXPECT_EQ(object->Position(), (engine::Vector3{-110, 5, 0}));
    animation->wrapMode = AnimationWrapMode::PingPong;
    animation->Play();
    gui.Run(3);
    // The first Play and PlayReverse account for the two. Ping-pong turns round at the ends
    // without reporting an end, so it adds nothing in three seconds and has to be stopped by hand.
    EXPECT_EQ(finished, 2);
    animation->Stop();
}

TEST(StageObjectAnimation, FadesWhatIsLeft)
{
    TestGui gui;
    const engine::Handle<StageObjectAnimation> fade = gui.NewObject("panel")->Add<StageObjectAnimation>();
    for (const char* name : {"mark", "dial"})
        fade->sprites.push_back(gui.NewObject(name)->Add<engine::Sprite>());
    for (const char* name : {"name", "speed"})
        fade->spriteFonts.push_back(gui.NewObject(name)->Add<engine::TextSprite>());
    // The start values are taken once the lists are filled. CurrentAlpha refers to them, and
    // PlayReverse leads back to them, here to 1.
    fade->InitStartValues();
    AnimationData gone;
    gone.isUsed = true;
    gone.alphaFromType = gone.fontAlphaFromType = AlphaType::CurrentAlpha;
    gone.alphaTo = gone.fontAlphaToTop = gone.fontAlphaToBot = 0;
    fade->animationData = {{}, {}, {}, {}, gone, {}, gone}; // the fifth entry fades sprites, the seventh fonts
    fade->Play();
    gui.Run(0.2f);
    // The first entry of each list is destroyed halfway through the fade. The second must still
    // reach its goal, so a dead handle may neither end the loop nor be used.
    fade->sprites[0]->Object().DestroyNow();
    fade->spriteFonts[0]->Object().DestroyNow();
    gui.Run(0.4f);
    EXPECT_EQ(fade->sprites[1]->Color().a, 0);
    fade->PlayReverse();
    gui.Run(0.6f);
    EXPECT_EQ(fade->sprites[1]->Color().a, 1);
    EXPECT_EQ(fade->spriteFonts[1]->Color().a, 1);
}

TEST(AnimMaster, TellsHowEachTweenEnded)
{
    TestGui gui;
    gui.Clock().SetScale(0);
    std::string story;
    // The events are static while the handlers hold a reference to the local `story`. The
    // subscriptions are kept so that they can be removed before `story` goes out of scope.
    std::vector<std::pair<engine::Event<int>*, engine::Subscription>> listening;
    for (const auto& [event, what] : {std::pair{&AnimMaster::stopAnimationEvent, "arrived"},
                                      {&AnimMaster::interruptAnimationEvent, "stopped"},
                                      {&AnimMaster::animatedObjectIsNullEvent, "gone"}})
        listening.emplace_back(event, event->Add([&story, what](int id) { story += what + std::to_string(id) + " "; }));
    const engine::Handle<engine::SceneObject> thing = gui.NewObject("thing"), other = gui.NewObject("other");
    const int scaled = AnimMaster::ScaleTo(thing, {0.9f, 0.9f, 1}, 0.05f);
    const int stopped = AnimMaster::MoveTo(thing, {5, 0, 0}, 1);
    AnimMaster::MoveTo(other, {5, 0, 0}, 1);
    AnimMaster::StopTasklet(stopped);
    EXPECT_TRUE(AnimMaster::TaskletStillAlive(scaled));
    EXPECT_FALSE(AnimMaster::TaskletStillAlive(stopped));
    other->DestroyNow();
    gui.Run(0.2f);
    // Numbers follow the order in which the tweens were started. Stopping is reported at once, the
    // destroyed object when time next runs, and the arrival after 0.05 s. `thing` keeps scaling
    // although its move was stopped, so the two tweens on it are independent.
    EXPECT_EQ(story, "stopped2 gone3 arrived1 ");
    for (const auto& [event, subscription] : listening)
        event->Remove(subscription);
    EXPECT_EQ(thing->LocalScale(), (engine::Vector3{0.9f, 0.9f, 1}));
    EXPECT_EQ(thing->Position(), engine::Vector3());

    AnimMaster::CurveMove(thing, {4, 0, 0}, 2, 1, {0, 2, 0});
    gui.Run(1);
    // A quadratic curve that starts and ends at height 0 with its control point at 2 has the
    // height 2 * 0.5 * 0.5 * 2 = 1 halfway.
    EXPECT_NEAR(thing->Position().y, 1, 0.01f);
}

TEST(GuiTranslateObject, SlidesAwayAndBack)
{
    TestGui gui;
    const engine::Handle<engine::SceneObject> sign = gui.NewObject("sign");
    sign->SetActive(false);
    const engine::Handle<GuiTranslateObject> slide = sign->Add<GuiTranslateObject>();
    // With `delta` set this is an offset from the object's own place. The z of 5 is not applied:
    // the hidden position below keeps z at 0.
    slide->hideOrDeltaPos = {0, -200, 5};
    slide->delta = slide->hideAtAwake = slide->disableObjectAfterHide = true;
    sign->SetActive(true);
    EXPECT_EQ(sign->Position(), (engine::Vector3{0, -200, 0}));
    slide->Show();
    gui.Run(2.1f);
    EXPECT_EQ(sign->Position(), engine::Vector3());
    slide->Hide();
    gui.Run(2.1f);
    EXPECT_FALSE(sign->IsActive());
}
}
