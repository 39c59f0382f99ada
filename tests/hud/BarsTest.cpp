/*
 * Checks the bars of the HUD by setting the mission's state by hand and reading what they show.
 * Load fills the game's fields and raises LevelLoaded, ShownAt sets the elapsed time and runs one
 * frame, and the horizontal scale of the shared object bar is the fraction displayed. Two tests
 * call the formulas directly, without a HUD. Many steps switch an object off and on again, since
 * menus and stories do so in the middle of a mission and the state has to survive it.
 */
#include "TestHud.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Layers.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/Sprite.h"
#include "hud/bars/FireBar.h"
#include "hud/bars/ParkingIndicator.h"
#include "hud/bars/ProgressBar.h"
#include "hud/bars/ProgressBarSteady.h"
#include "hud/bars/TimeProgressBar.h"
#include "hud/bars/TsunamiBar.h"
#include "levels/DownTimer.h"
#include "mission/level/LevelData.h"
#include "navigation/Checkpoint.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/WaypointManager.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct BarsTest : testing::Test
{
    /// Loads a mission with this target time, and a time limit of three times that.
    void Load(float targetTime)
    {
        game->CurrentLevelSettings = std::make_shared<Levels::LevelSettings>();
        game->CurrentLevelSettings->TargetTime = targetTime;
        game->BestTime = std::abs(targetTime);
        game->TimeLimit = 3 * game->BestTime;
        // A negative target stands for a mission without a time limit: -30 still gives a best time
        // of 30 and a limit of 90, but the bars of time hide.
        game->IsInfiniteTime = targetTime < 0;
        game->ElapsedTime = 0;
        // Raised only after the fields are set, since the bars take the new times from them when
        // they hear of it.
        game->LevelLoaded.Raise();
        game->IsGameStarted = true;
    }
    float ShownAt(float time)
    {
        game->ElapsedTime = time;
        hud.Frame();
        return bar->LocalScale().x;
    }
    Handle<Sprite> Star()
    {
        const Handle<Sprite> star = hud.New<Sprite>("star");
        star->SetAtlas(Resources().Load<Atlas>("atlases/ui"));
        return star;
    }

    // Declared first, because the two members below are made from it.
    TestHud hud;
    Handle<GameManager> game = hud.game;
    Handle<SceneObject> bar = hud.NewObject("bar");
};

TEST(ProgressBar, GivesEachThresholdAThird)
{
    struct Case
    {
        std::vector<float> thresholds;
        std::size_t next;
        float time, fraction;
    };
    // With 90, 180 and 270 each threshold takes 0.333 of the bar: at 135, halfway through the
    // second, 1 - 1.5 * 0.333 = 0.5005 is left. After the last threshold the rest runs down to the
    // end, here 90: with just 60 passed, 0.667 remains, and at 75 half of that, 0.3335.
    for (const Case& c : {Case{{90}, 0, 0, 1}, Case{{90}, 0, 45, 0.8335f}, Case{{90}, 1, 90, 0}, Case{{90, 180, 270}, 1, 135, 0.5005f},
                          Case{{90, 180, 270}, 2, 270, 0.001f}, Case{{60}, 1, 75, 0.3335f}})
        EXPECT_NEAR(ProgressBar::Fraction(c.thresholds, c.next, 90, c.time), c.fraction, 1e-4f) << c.next << " at " << c.time;
}

TEST(ProgressBarSteady, HasItsStarInTheMiddle)
{
    struct Case
    {
        float bestTime, time, fraction;
    };
    // The first half lasts until the target of 60 and the second until the best time. With 90, the
    // bar is at 0.5 after 60 and at 0.25 after 75. If both times are equal there is no second
    // half, and the bar drops to 0 at 60.
    for (const Case& c : {Case{60, 0, 1}, Case{60, 30, 0.75f}, Case{60, 60, 0}, Case{90, 60, 0.5f}, Case{90, 75, 0.25f}})
        EXPECT_FLOAT_EQ(ProgressBarSteady::Fraction(60, c.bestTime, c.time), c.fraction) << c.time << " of " << c.bestTime;
}

TEST_F(BarsTest, EachTargetTimeCostsAStar)
{
    const Handle<ProgressBar> progress = hud.New<ProgressBar>("progress");
    progress->bar = bar;
    progress->stars = {Star(), Star(), Star()};
    hud.Frame();
    // Gives a star that is being lost 0.4 s to change its picture before the full ones are
    // counted.
    const auto kept = [&] {
        hud.Run(0.4f);
        return std::ranges::count(progress->stars, "star-full-small", &Sprite::PictureName);
    };
    Load(30);
    EXPECT_EQ(kept(), 3);
    EXPECT_NEAR(ShownAt(29), 0.678f, 1e-3f);
    EXPECT_EQ(kept(), 3);
    ShownAt(30);
    EXPECT_EQ(kept(), 2);
    EXPECT_NEAR(ShownAt(45), 0.5f, 1e-3f);
    // A further step raises LevelLoaded as well, but the time runs on. Neither the bar nor the
    // lost star may come back, unlike after the second Load below.
    game->IsGameStarted = false;
    game->LevelLoaded.Raise(); // the mission's next step
    EXPECT_NEAR(bar->LocalScale().x, 0.5f, 1e-3f);
    EXPECT_EQ(kept(), 2);
    game->IsGameStarted = true;
    // The last star stays, even at 95, beyond the limit of 90.
    for (const float time : {60.0f, 95.0f})
    {
        ShownAt(time);
        EXPECT_EQ(kept(), 1) << time;
    }
    Load(30);
    EXPECT_EQ(kept(), 3);
    ShownAt(30);
    progress->Object().SetActive(false); // a menu opens while the star is being lost
    progress->Object().SetActive(true);
    EXPECT_EQ(kept(), 2);
}

TEST_F(BarsTest, TheOneStarBlinksBeforeTheTimeIsUp)
{
    const Handle<ProgressBarSteady> progress = hud.New<ProgressBarSteady>("progress");
    bar->Add<Frame>();
    progress->bar = bar;
    progress->star = Star();
    progress->starHighlight = Star();
    hud.Frame();
    Load(30);
    // The limit is 90. Five seconds before it the highlight is still dark, three seconds before it
    // blinks, and at the limit it goes out together with the star.
    ShownAt(85);
    EXPECT_EQ(progress->starHighlight->Alpha(), 0);
    ShownAt(87);
    hud.Run(0.5f);
    EXPECT_GT(progress->starHighlight->Alpha(), 0.9f);
    ShownAt(90);
    hud.Run(0.3f);
    EXPECT_EQ(progress->starHighlight->Alpha(), 0);
    EXPECT_EQ(progress->star->PictureName(), "star-empty-small");
    Load(30);
    EXPECT_EQ(progress->star->PictureName(), "star-full-small");
    Load(-30);
    EXPECT_FALSE(progress->Object().IsActive());
}

TEST_F(BarsTest, TheLastTargetTimeRunsDown)
{
    const Handle<TimeProgressBar> progress = hud.New<TimeProgressBar>("progress");
    progress->bar = bar;
    hud.Frame();
    Load(30);
    // The bar stays full until twice the target, 60, and then empties until the limit of 90, so at
    // 75 half is left.
    EXPECT_EQ(ShownAt(59), 1);
    EXPECT_FLOAT_EQ(ShownAt(75), 0.5f);
    Load(-30);
    EXPECT_FALSE(progress->Object().IsActive());
    Load(30);
    EXPECT_TRUE(progress->Object().IsActive());
}

TEST_F(BarsTest, AFloodTakesThePlaceOfTheTime)
{
    const Handle<TsunamiBar> flood = hud.New<TsunamiBar>("flood");
    flood->bar = bar;
    flood->timeValue = hud.NewObject("time");
    flood->audioSource = hud.New<AudioSource>("screams");
    flood->screamSounds = {std::make_shared<AudioClip>()};
    hud.Frame();
    // The bars trade places by their layer, not by being switched off, so being active says
    // nothing about being seen.
    const auto isSeen = [](const SceneObject& object) { return object.Layer() == Layers::Current().Index("GUI"); };
    Load(100);
    Levels::DownTimer::TsunamiAvailble.Raise(false);
    EXPECT_TRUE(isSeen(*flood->timeValue) && !isSeen(flood->Object()));
    Levels::DownTimer::TsunamiAvailble.Raise(true);
    EXPECT_TRUE(!isSeen(*flood->timeValue) && isSeen(flood->Object()));
    flood->Object().SetActive(false); // hidden by the pause menu
    flood->Object().SetActive(true);
    // The limit is 300, so 150 is half of it. The flood must still follow the time after having
    // been hidden. Its scream comes later, between 0.5 and 0.8.
    EXPECT_FLOAT_EQ(ShownAt(150), 0.5f);
    EXPECT_FALSE(flood->audioSource->clip);
    EXPECT_FLOAT_EQ(ShownAt(240), 0.8f);
    EXPECT_TRUE(flood->audioSource->clip); // a scream was played
    game->LevelPreload.Raise();
    EXPECT_TRUE(isSeen(*flood->timeValue));
    // Once the next level is being prepared the flood no longer follows the time, so the scale
    // stays where it was.
    EXPECT_FLOAT_EQ(ShownAt(0), 0.8f);
}

TEST_F(BarsTest, AFireBurnsDownWhileItsWorkGrows)
{
    const Handle<FireBar> fire = hud.New<FireBar>("fire");
    const Handle<EmergencyCheckpoint> place = hud.New<EmergencyCheckpoint>("place");
    fire->bar = bar;
    fire->done = hud.NewObject("done");
    fire->graphicsAnimation = hud.New<StageObjectAnimation>("border");
    // The second entry is the one in use, and it starts from a height of 0. The border is set to
    // full height below, so finding 0 again shows that the animation was begun anew, although the
    // mission loaded while the border was hidden.
    fire->graphicsAnimation->animationData = {{}, {.isUsed = true, .scaleFrom = {1, 0, 1}}};
    SceneObject& border = fire->graphicsAnimation->Object();
    hud.Frame();
    Load(30);
    border.SetLocalScale({1, 1, 1});
    border.SetActive(false); // a story covers it
    Load(30);
    border.SetActive(true);
    EXPECT_EQ(border.LocalScale().y, 0);
    place->percentFinished = 0.75f;
    EmergencyCheckpoint::ActionStarted.Raise(*place);
    hud.Frame();
    // The two bars complement each other: with 0.75 of the work done, 0.25 of the fire is left.
    EXPECT_FLOAT_EQ(bar->LocalScale().x, 0.25f);
    EXPECT_FLOAT_EQ(fire->done->LocalScale().x, 0.75f);
    fire->Object().SetActive(false); // hidden by a pause
    fire->Object().SetActive(true);
    place->percentFinished = 0.875f;
    hud.Frame();
    EXPECT_FLOAT_EQ(fire->done->LocalScale().x, 0.875f);
    // After this the place is no longer followed: the bar keeps 1 - 0.875 = 0.125, although the
    // work then reaches 1, which would give 0.
    EmergencyCheckpoint::ActionStopped.Raise(*place);
    place->percentFinished = 1;
    hud.Frame();
    EXPECT_FLOAT_EQ(bar->LocalScale().x, 0.125f);
}

/// A checkpoint whose parking precision the test sets.
struct TestCheckpoint : Waypoints::Checkpoint
{
    float RequiredPrecision() const override { return 0.6f; }
    float ParkingPrecision() const override { return precision; }
    bool IsInFinishZone() const override { return isInside; }
    float precision = 0.8f;
    bool isInside = false;
};
const Registered<TestCheckpoint> registered;

TEST_F(BarsTest, TheParkingPrecisionIsThereOnlyInThePlace)
{
    const Handle<SceneObject> object = hud.NewObject("parking");
    // Kept inactive until its parts are assigned, so that the indicator does not wake up without
    // them.
    object->SetActive(false);
    const Handle<ParkingIndicator> parking = object->Add<ParkingIndicator>();
    const Handle<Frame> precision = hud.New<Frame>("precision", object);
    precision->SetAnchor(Anchor::MiddleLeft);
    parking->precisionBar = precision;
    parking->requiredPrecisionIndicator = hud.NewObject("required", object);
    parking->colorFinish = {1, 1, 0, 1};
    object->SetActive(true);
    const Handle<TestCheckpoint> place = hud.New<TestCheckpoint>("place");
    Waypoints::WaypointManager::Instance()->Waypoints = {place};
    Load(30);
    place->ParkingStarted.Raise(*place);
    const auto isSeen = [&] {
        hud.Frame();
        return object->Layer() == Layers::Current().Index("GUI");
    };
    // The start of parking alone does not show the indicator; the vehicle must also be inside the
    // place.
    EXPECT_FALSE(isSeen());
    place->isInside = true;
    EXPECT_TRUE(isSeen());
    // The bar approaches its value gradually, so it gets three seconds to reach 0.8. That is above
    // the required 0.6, so the colour must have turned to colorFinish, whose blue is 0.
    hud.Run(3);
    EXPECT_NEAR(precision->Object().LocalScale().x, 0.8f, 0.01f);
    EXPECT_NEAR(precision->Color().b, 0, 0.01f);
    Waypoints::WaypointManager::Instance()->WaypointVisited.Raise(*place, true);
    // The vehicle still counts as inside, so only the visit can have hidden the indicator.
    EXPECT_FALSE(isSeen());
}
}
