/*
 * Brings missions to a chosen result and checks what the end screen then shows, plays and pays
 * out. Ended::End() stores the stars earned before, starts the mission, sets the clock so that the
 * score is worth the wanted stars and waits for the end screen; after that the tests let the world
 * run for measured times and compare stars, texts, sounds or coins. Tests with several rounds
 * restart and load the level between them, since all rounds share one mission. Two tests do
 * without a played mission: one raises the game's events by hand, the other calls TextOfReward
 * directly.
 */
#include "hud/endscreen/EndScreen.h"

#include "audio/AudioManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/sprite/TextSprite.h"
#include "hud/endscreen/RewardNote.h"
#include "hud/hints/HintsManager.h"
#include "levels/Mission.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "scoring/StarsVisualization.h"
#include "scoring/StoreManager.h"
#include "services/AddCurrencyRewardAtEndOfGame.h"
#include "ui/input/ConditionalButton.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "ui/widgets/TextUtils.h"

#include <gtest/gtest.h>

using namespace engine;

namespace Trevalo
{
namespace
{
/// A mission that the test ends with a chosen result.
struct Ended : Mission
{
    // The base class is constructed first, so the screen is looked up after the mission's own
    // constructor has run.
    explicit Ended(const std::string& level = "level03") : Mission(level), screen(EndScreen::Instance()) {}

    /// Ends it with a time that is worth `stars` stars, 0 for a failure. `saved` stars were earned before.
    void End(int stars, int saved = 0)
    {
        // Set before LevelLoaded is raised, so that listeners to that event already find the saved
        // stars.
        Game().CurrentScoreData()->StarCount = saved;
        Game().LevelLoaded.Raise();
        Start();
        Game().ElapsedTime = 1;
        // The score is asked again after each added second, and the first time worth no more than
        // `stars` is kept. For a failure the loop is skipped and the clock stays at 1. A level in
        // which one second costs two stars could step past the wanted count, which the assertion
        // at the end would report.
        while (stars > 0 && Game().Score->CalculateStarsCount() > stars)
            Game().ElapsedTime += 1;
        Game().PlayEndGameAnimation(stars > 0 ? GameResult::Finished : GameResult::Failed);
        // Hear() runs at each check, so that sounds which start and end during this wait are noted
        // too. A failed assertion leaves End() but not the test that called it.
        ASSERT_TRUE(RunUntil([&] { return Hear(), Game().GameState() == GameState::EndGameScreen; }, 6));
        if (stars > 0)
            ASSERT_EQ(Game().Score->StarCount(), stars);
    }
    /// The stars, or medals, that can be seen: "110".
    std::string Shown() const
    {
        // Medals count if the visualization has any, otherwise the three plain stars do. Each
        // object's own switch is read, not whether its parents are active.
        std::string shown;
        if (screen->starsVisualization && !screen->starsVisualization->medals.empty())
            for (const auto& medal : screen->starsVisualization->medals)
                shown += medal->Object().IsActiveSelf() ? '1' : '0';
        else
            for (const auto& star : {screen->stars.star1, screen->stars.star2, screen->stars.star3})
                shown += star->IsActiveSelf() ? '1' : '0';
        return shown;
    }
    // Notes each new voice of the sources that don't loop, which leaves out looping music. The
    // sound is found by comparing the voice's clip with the clip of each known path. As the voice
    // number is the key, hearing the same voice again adds nothing.
    void Hear()
    {
        for (const auto& source : AudioManager::Instance()->Object().GetAll<AudioSource>())
            for (const Voice& voice : source->Voices())
                if (!source->loop && voice.number > lastVoice)
                    for (const auto& [sound, path] : AudioManager::resourcePaths)
                        if (voice.clip == AudioManager::Instance()->LoadAudioResource(path))
                            heard[voice.number] = NameOf(sound);
    }
    /// Names of the sounds since the last call.
    std::string Sounds()
    {
        Hear();
        std::string names;
        // The map is emptied and walked in the order of the voice numbers, so the names come out
        // in that order and lastVoice ends at the highest. Later calls of Hear() skip everything
        // up to that number, even if the voice is still there.
        for (const auto& [number, name] : std::exchange(heard, {}))
        {
            names += (names.empty() ? "" : " ") + name;
            lastVoice = number;
        }
        return names;
    }

    Handle<EndScreen> screen;
    std::map<std::uint64_t, std::string> heard;
    std::uint64_t lastVoice = 0;
};

TEST(EndScreen, CountsUpWhatAWonMissionBrought)
{
    Ended mission;
    const EndScreen& screen = *mission.screen;
    mission.End(3);
    EXPECT_EQ(mission.Sounds(), "Bong"); // played when the goal was reached
    EXPECT_EQ(MenuManager::Instance().CurrentMenu()->Object().Name(), "EndGameMenu");
    EXPECT_EQ(screen.levelName->Text(), "MISSION 3");
    EXPECT_TRUE(screen.elementsSuccess->IsActive() && !screen.elementsFailure->IsActive());
    EXPECT_EQ(screen.timeFont->Text(), "0:00.00");
    // The count-up of the time has to be complete after 1.25 s, with the first star lit. The
    // second star is due by 2 s and the third by 3.6 s, as the waits add up.
    mission.world.Run(1.25f);
    EXPECT_EQ(screen.timeFont->Text(), TextUtils::TimeFormater(mission.Game().Score->ScoredTime()));
    EXPECT_EQ(screen.targetTime->Text(), TextUtils::TimeFormater(mission.Game().BestTime));
    EXPECT_EQ(screen.personalBest->Text(), screen.timeFont->Text());
    EXPECT_EQ(mission.Shown(), "100");
    EXPECT_EQ(mission.Sounds(), "Star1");
    mission.world.Run(0.75f);
    EXPECT_EQ(mission.Shown(), "110");
    EXPECT_EQ(mission.Sounds(), "Star2");
    mission.world.Run(1.6f);
    EXPECT_EQ(mission.Shown(), "111");
    EXPECT_EQ(screen.timeScoreFont->Text(), TextUtils::IntFormater(float(mission.Game().Score->finalScore)));

    mission.Game().RestartLevel();
    mission.Load();
    mission.End(1, 3);
    // Stops in the frame in which either set of buttons appears. One star was won and three were
    // saved, so a single star must be visible by then, and already close to its final size.
    EXPECT_TRUE(mission.RunUntil([&] { return screen.buttonsSuccess->IsActive() || screen.buttonsFailure->IsActive(); }, 4));
    EXPECT_EQ(mission.Shown(), "100");
    EXPECT_NEAR(screen.stars.star1->LocalScale().x, 1, 0.1f) << "who presses Enter early would miss it";
}

TEST(EndScreen, ShowsThePointsLargeWhereTheyDecide)
{
    struct Case
    {
        const char* level;
        int stars;
        const char *points, *full;
    };
    // An empty `full` marks a mission that is decided by time, where the points must be hidden.
    // For level14 with one star the large text has to read "0 of 5,000".
    for (const Case& c : {Case{"level03", 3, "", ""}, Case{"level14", 1, "0", "5,000"}, Case{"level18", 2, "500", "800"}})
    {
        Ended mission(c.level);
        mission.End(c.stars);
        mission.world.Run(4);
        const SceneObject& won = *mission.screen->elementsSuccess;
        const SceneObject &byTime = *won.FindChild("by time"), &byPoints = *won.FindChild("by points");
        // Dereferencing "" gives the terminating zero, so this expects the points to be off in
        // that case. The next check wants one of the two groups on, and not both.
        EXPECT_EQ(byPoints.IsActive(), *c.full != 0) << c.level;
        EXPECT_NE(byPoints.IsActive(), byTime.IsActive()) << c.level;
        const auto text = [&](const char* name) { return byPoints.FindChild(name)->Get<TextSprite>()->Text(); };
        if (byPoints.IsActive())
            EXPECT_EQ(text("points") + " of " + text("target"), std::string(c.points) + " of " + c.full) << c.level;
    }
}

TEST(EndScreen, HasMusicOfItsOwnAfterTheFanfare)
{
    Ended mission;
    AudioManager& audio = *AudioManager::Instance();
    const AudioSource& music = *audio.Object().Get<AudioSource>();
    // A won mission and a failed one are played in turn, both in the same world, so the second
    // round also starts from what the first left behind.
    for (const int stars : {3, 0})
    {
        mission.End(stars);
        mission.world.Run(3);
        EXPECT_EQ(music.clip, audio.LoadAudioResource(AudioManager::music[1]));
        mission.world.Run(5);
        EXPECT_EQ(music.clip, audio.LoadAudioResource("Audio/Music/end"));
        EXPECT_GT(music.PlayPosition(), 1) << "the game is paused";
        mission.Game().RestartLevel();
        mission.Load();
        EXPECT_EQ(music.clip, audio.LoadAudioResource(AudioManager::music[1]));
        // The end music was playing 8 s after the end screen came up. Waiting as long after the
        // restart shows that no delayed change of music is carried into the new run.
        mission.world.Run(8);
        EXPECT_EQ(music.clip, audio.LoadAudioResource(AudioManager::music[1]));
    }
}

TEST(EndScreen, NoHintStaysBehindItNorBehindTheLastTalk)
{
    Ended mission;
    const StageObjectAnimation& hint = *Hints::HintsManager::Instance()->hintBorder;
    mission.Start();
    mission.Wait(1);
    EXPECT_GT(hint.CurrentTime(), 0);
    // No frame runs between the event and the check, so the hint has to be reset by the event
    // itself and not by a later update.
    mission.Game().EndGameAnimationStarted.Raise();
    EXPECT_EQ(hint.CurrentTime(), 0);
}

TEST(EndScreen, PutsUpTheSignAfterAFailure)
{
    Ended mission;
    const EndScreen& screen = *mission.screen;
    mission.End(0);
    EXPECT_TRUE(screen.elementsFailure->IsActive() && !screen.elementsSuccess->IsActive());
    // The waits add up to 0.45, 0.75 and 1.1 s: first there is no sign, then one that is too large
    // and half transparent, then one at its final size.
    mission.world.Run(0.45f);
    EXPECT_FALSE(screen.failSign->Object().IsActive()); // the game's own sounds fade out first
    mission.world.Run(0.3f);
    EXPECT_GT(screen.failSign->Object().LocalScale().x, 1);
    EXPECT_LT(screen.failSign->Alpha(), 1);
    mission.world.Run(0.35f);
    EXPECT_EQ(screen.failSign->Object().LocalScale().x, 1);
    EXPECT_EQ(mission.Sounds(), "Fail");
    EXPECT_EQ(screen.personalBest->Text(), "N/A");
    mission.world.Run(2);
    // End(0) leaves the clock at one second, and that time is shown even though the mission
    // failed.
    EXPECT_EQ(screen.timeFont->Text(), "0:01.00");
    EXPECT_EQ(screen.timeScoreFont->Text(), "");
    EXPECT_EQ(mission.Shown(), "000");
}

TEST(EndScreen, NoWordsOverTheStreetShineThroughIt)
{
    Ended mission("level01");
    // Looks for the sprite with exactly this text and returns its scale across; 0 means that it
    // can't be seen. The level must contain the text, because the result of the search is used at
    // once.
    const auto words = [&] {
        const auto all = mission.world.FindAll<TextSprite>();
        return (*std::ranges::find(all, "Coins buy new vehicles", [](const auto& each) { return each->Text(); }))->Object().LocalScale().x;
    };
    mission.Put({-139, 0.1f, -5}, 90);
    mission.Wait(0.5f);
    EXPECT_GT(words(), 0);
    mission.End(0);
    EXPECT_EQ(words(), 0);
}

TEST(EndScreen, NewMedalsFollowThoseThatTheLevelHad)
{
    struct Case
    {
        int stars, saved;
        const char* atOnce;
        const char* atLast;
    };
    Ended mission;
    // The visualization is added and assigned by hand. The first round gives it three medals; the
    // second empties the list, and then the screen falls back on its plain stars, as Shown() does.
    const Handle<StarsVisualization> visual = mission.screen->Object().Add<StarsVisualization>();
    mission.screen->starsVisualization = visual;
    for (const bool hasMedals : {true, false})
    {
        if (hasMedals)
            for (int i = 0; i < 3; ++i)
                visual->medals.push_back(mission.world.New<StageObjectAnimation>("medal"));
        else
            visual->medals.clear();
        // With medals, the screen opens with those earned before, up to what this run won: 3 won
        // and 1 saved gives "100", later "111". With plain stars the first new one is already
        // there, hence "110" for the same case. With 1 won and 3 saved both show "100", because
        // the result of this run counts.
        for (const Case& c : hasMedals ? std::vector{Case{2, 0, "000", "110"}, Case{3, 1, "100", "111"}, Case{1, 3, "100", "100"}}
                                       : std::vector{Case{2, 0, "100", "110"}, Case{3, 1, "110", "111"}, Case{1, 3, "100", "100"}})
        {
            mission.End(c.stars, c.saved);
            EXPECT_EQ(mission.Shown(), c.atOnce) << hasMedals << c.stars << c.saved;
            mission.world.Run(4);
            EXPECT_EQ(mission.Shown(), c.atLast) << hasMedals << c.stars << c.saved;
            mission.Game().RestartLevel();
            mission.Load();
        }
    }
}

// With one star saved, three stars bring coins for the new ones. With three saved nothing is new,
// so `earned` is 0 and the doubled sum must be 0 as well.
TEST(EndScreen, AVideoDoublesTheNewStarsRewardOnceARun)
{
    Ended mission;
    const Handle<ConditionalButton> button = AddCurrencyRewardAtEndOfGame::Instance()->doubleRewardButton;
    const auto coins = [] { return Scoring::StoreManager::Instance().CurrencyCount(); };
    for (const int saved : {1, 3})
    {
        const int before = coins();
        mission.End(3, saved);
        const int earned = coins() - before;
        EXPECT_EQ(earned > 0, saved < 3);
        EXPECT_FALSE(button->Object().IsActive()) << "no video is really shown";
        // The event is raised twice on purpose: a second press in the same run must not pay again.
        // It is raised directly because the button itself is hidden here.
        for (int i = 0; i < 2; ++i)
            button->ButtonUp.Raise(*button);
        EXPECT_EQ(coins() - before, 2 * earned);
        mission.Game().RestartLevel();
        mission.Load();
    }
}

TEST(EndScreen, TellsTheMissionAndTheRankInTheWorld)
{
    Ended mission;
    const Handle<TextSprite> rank = mission.screen->worldRank = mission.world.New<TextSprite>("rank");
    const Handle<TextSprite> chinese = mission.screen->levelName1 = mission.world.New<TextSprite>("chinese");
    struct Name
    {
        const char* level;
        const char* title;
        const char* chinese;
    };
    // The order matters, since the sprites keep their text from one case to the next. "level12b"
    // gives 12 without its letter. "tutorial" has no number, so its name becomes the title and the
    // Chinese text of the case before must stay.
    for (const Name& n :
         {Name{"level01", "MISSION 1", ""}, Name{"level12b", "MISSION 12", "任务12"}, Name{"tutorial", "tutorial", "任务12"}})
    {
        Settings::GameSettings::Instance().levelSettings.SetLevelName(n.level);
        mission.Game().LevelLoaded.Raise();
        mission.Game().GameFinished.Raise();
        EXPECT_EQ(mission.screen->levelName->Text(), n.title);
        EXPECT_EQ(chinese->Text(), n.chinese);
    }
    // 99999 is the largest rank that is written out, 100000 is the first that is shortened, and an
    // answer that isn't a number gives "N/A".
    for (const auto& [answer, shown] : {std::pair{"99999", "99999"}, {"100000", "100k+"}, {"many", "N/A"}})
    {
        Hubrex::GetWorldRankSucesfullEvent.Raise(answer);
        EXPECT_EQ(rank->Text(), shown);
    }
}
}

TEST(RewardNote, TellsWhatWasFoundAndWhatMoreStarsBring)
{
    struct Case
    {
        int found, left;
        const char* text;
    };
    // A part whose number is 0 is left out, and two zeros give an empty text. If both parts exist,
    // they are joined by a comma and the second goes without a plus sign.
    for (const Case& c : {Case{0, 0, ""}, Case{15, 0, "+15 found on the way"}, Case{0, 1600, "1,600 more with 3 stars"},
                          Case{5, 80, "+5 found on the way, 80 more with 3 stars"}})
        EXPECT_EQ(TextOfReward(c.found, c.left), c.text);
}
}
