/*
 * Plays missions and checks what stands in the hint box, when the box is open, and what becomes of
 * hints after a restart, a rewind or the end of a mission. The text is read from hintBorderText,
 * and the y scale of hintBorder tells whether the box is open (1) or closed (0). The siren tells
 * in several tests that a hint has really been reached. Rewinds go through the recorder in a fixed
 * order: StartRewind, SetTime for the moment, then StopRewind.
 */
#include "hud/hints/HintsManager.h"

#include "levels/LevelLoader.h"
#include "levels/Mission.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/ParkingPrecision.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/WaypointManager.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "vehicles/car/Siren.h"
#include "vehicles/driver/ControlWords.h"
#include "vehicles/driver/InputManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(Hints, ThoseThatWaitedAreForgottenInTheNextRun)
{
    Mission mission("level19");
    // A reference, so it shows the current text whenever it is read, while begins below is a copy
    // from the first run.
    const std::string& typed = Hints::HintsManager::Instance()->hintBorderText->Text();
    mission.Wait(1);
    const std::string begins = typed.substr(0, 3);
    Hints::HintsManager::Instance()->ShowHint(1); // a hint on the road comes while the task is still being typed
    mission.Game().RestartLevel();
    mission.Load();
    mission.Wait(1);
    // Typing is still going on, so only the first letters are compared. A hint left over from the
    // first run would give another beginning.
    EXPECT_EQ(typed.substr(0, 3), begins);
}

TEST(Hints, TheTaskIsTypedByTheClockAndStaysUntilOneHasDrivenOff)
{
    Mission mission("level14");
    const std::string& typed = Hints::HintsManager::Instance()->hintBorderText->Text();
    // A tap on a key comes first, so that the text names a key. After UseScreen the same task has
    // to be worded without it.
    mission.world.input->Hold(engine::Key::Left);
    mission.world.Frame();
    mission.world.input->Release(engine::Key::Left);
    // Sixteen frames of 0.3 s make 4.8 s. Text that grew by one letter a frame would have sixteen
    // letters by now, whereas typing by the clock reaches the end.
    for (int frame = 0; frame < 16; ++frame)
        mission.world.Frame(0.3f); // a slow machine
    EXPECT_TRUE(typed.ends_with("SPACE!_")) << typed;
    InputManager::UseScreen();
    mission.Wait(10);
    EXPECT_EQ(typed.find("SPACE"), std::string::npos) << "he has the mouse alone";
    const StageObjectAnimation& box = *Hints::HintsManager::Instance()->hintBorder;
    EXPECT_EQ(box.Object().LocalScale().y, 1);
    // The box outlasted ten seconds of standing still. From the start it has to be open after 2 s
    // and closed after 4 s.
    mission.Start();
    mission.Wait(2);
    EXPECT_EQ(box.Object().LocalScale().y, 1);
    mission.Wait(2);
    EXPECT_EQ(box.Object().LocalScale().y, 0);
}

TEST(Hints, WhereToSearchIsReadAtOnceAndUntilSomebodyIsFound)
{
    Mission mission("level73");
    mission.Start();
    const EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    // The car takes the place and the heading of the checkpoint, which then has up to 10 s to
    // finish.
    mission.Put(call.Position(), call.Object().EulerAngles().y);
    ASSERT_TRUE(mission.RunUntil([&] { return call.isFinished; }, 10));
    mission.Wait(1);
    mission.Load();
    mission.Start();
    // The waits add up: the text is checked 1 s and 13 s after the start. It has to be complete
    // the first time and still there the second time.
    for (const float seconds : {1, 12})
    {
        mission.Wait(seconds);
        EXPECT_TRUE(Hints::HintsManager::Instance()->hintBorderText->Text().ends_with("LIGHT._")) << seconds;
        EXPECT_EQ(Hints::HintsManager::Instance()->hintBorder->Object().LocalScale().y, 1) << seconds;
    }
}

TEST(Hints, ThoseThatWaitedGoBackWithTheTime)
{
    Mission mission("level60");
    mission.Start();
    mission.Wait(1);
    // This moment lies before the call of ShowHint and waiting lies after it, so a rewind to one
    // has to drop the hint and a rewind to the other has to keep it.
    const float before = mission.Game().ElapsedTime;
    mission.Wait(0.5f);
    Hints::HintsManager::Instance()->ShowHint(1); // the hint about the hospital, while the task is still being typed
    mission.Wait(0.5f);
    const float waiting = mission.Game().ElapsedTime;
    mission.Wait(0.5f);
    // The same moment comes twice because a hint told after the first rewind has to wait again
    // after the second. The moment before the hint comes last, since a rewind goes back.
    for (const auto& [moment, isTold] : {std::pair{waiting, true}, {waiting, true}, {before, false}})
    {
        GameStateRecorder::Instance()->StartRewind();
        GameStateRecorder::Instance()->SetTime(moment);
        GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular);
        EXPECT_FALSE(IsSirenOn()) << "the task comes first";
        EXPECT_EQ(mission.RunUntil([] { return IsSirenOn(); }, 10), isTold);
    }
}

TEST(Hints, APlaceThatLiesAheadAgainSpeaksAgain)
{
    Mission mission("level19");
    mission.Start();
    mission.Wait(8); // until the task has been typed
    engine::TextSprite& typed = *Hints::HintsManager::Instance()->hintBorderText;
    // Emptying the text first means that whatever is found a second later was typed because of the
    // place.
    const auto isToldAtThePlace = [&] {
        typed.SetText("");
        mission.Put({-150, 0.1f, -6}, 90);
        mission.Wait(1);
        return !typed.Text().empty();
    };
    const float before = mission.Game().ElapsedTime;
    EXPECT_TRUE(isToldAtThePlace());
    GameStateRecorder::Instance()->StartRewind();
    GameStateRecorder::Instance()->SetTime(before);
    GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular);
    // Some frames pass at the restored moment before the car is put at the place again.
    mission.Wait(0.1f);
    EXPECT_TRUE(isToldAtThePlace());
}

TEST(Hints, WhatStoodThereIsTypedAgainAfterARewind)
{
    Mission mission("level60");
    mission.Start();
    mission.Wait(2);
    const float typing = mission.Game().ElapsedTime;
    const StageObjectAnimation& box = *Hints::HintsManager::Instance()->hintBorder;
    // The box has just closed here, so silent is a moment without text. The hint is shown 0.1 s
    // later and is thus gone after a rewind to any of the moments below.
    ASSERT_TRUE(mission.RunUntil([&] { return box.Object().LocalScale().y == 0; }, 10));
    const float silent = mission.Game().ElapsedTime;
    mission.Wait(0.1f);
    Hints::HintsManager::Instance()->ShowHint(1); // the hint about the hospital
    ASSERT_TRUE(mission.RunUntil([] { return IsSirenOn(); }, 2));
    for (const auto& [moment, stands] : {std::pair{silent, 0}, {typing, 1}, {silent, 1}}) // text that is typed again stays longer
    {
        // After the rewind to typing, silent lies ahead again. The game has to run past the moment
        // before it can go back to it.
        mission.RunUntil([&] { return mission.Game().ElapsedTime > moment; }, 10);
        GameStateRecorder::Instance()->StartRewind();
        GameStateRecorder::Instance()->SetTime(moment);
        GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular);
        mission.Wait(1.5f);
        EXPECT_EQ(box.Object().LocalScale().y, stands) << moment;
        EXPECT_FALSE(IsSirenOn()) << moment;
    }
}

TEST(Hints, AFindIsToldOnceInEachTry)
{
    Mission mission("level28");
    mission.Start();
    mission.Wait(1);
    int told = 0;
    // The count has to reach 2 in the second try, so the subscription must outlast RestartLevel
    // and Load.
    PointOfInterest::HintFound.AddOwned(mission.Game().Life(), [&] { ++told; });
    // Stops while one point is left, so the search is not completed.
    const auto findAll = [] {
        for (const engine::Handle<PointOfInterest>& point : PointsOfInterestManager::Instance()->GetAllPoints())
            if (PointsOfInterestManager::Instance()->RemainingPoints() > 1)
                point->SetVisited(true);
    };
    findAll();
    mission.Wait(1);
    const float after = mission.Game().ElapsedTime;
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // Goes back, forward and back again within a single rewind. The points are then found a second
    // time in the same try, and told still has to be 1.
    for (const float time : {0.5f, after, 0.5f})
        recorder.SetTime(time);
    recorder.StopRewind(StopRewindMethod::Regular);
    findAll();
    EXPECT_EQ(told, 1);
    mission.Game().RestartLevel();
    mission.Load();
    findAll();
    EXPECT_EQ(told, 2);
}

TEST(Hints, NameTheSideOnWhichOneSeesIt)
{
    const engine::TestWorld world;
    const std::string text = "Turn <left> at the lights, and <right> into School Lane.";
    EXPECT_EQ(InWordsForControls(text), "Turn left at the lights, and right into School Lane.");
    // Mirroring swaps the words in angle brackets; the brackets themselves disappear either way.
    // In the last check x is 3, which would be right, but is named left in the mirrored view.
    PlayerInput::Instance().SetReverseSteering(true); // a mirrored view
    EXPECT_EQ(InWordsForControls(text), "Turn right at the lights, and left into School Lane.");
    EXPECT_EQ(Levels::WayInWords({3, 0, 1}), "Further to the left");
}

TEST(Hints, NoneIsTypedAgainOnceTheMissionIsGivenUp)
{
    Mission mission("level60");
    mission.Start();
    mission.Wait(2);
    // The rewind is still open when the mission fails, as no StopRewind follows. At 2 s the task
    // was being typed, and it must not come back.
    GameStateRecorder::Instance()->StartRewind();
    mission.Game().PlayEndGameAnimation(GameResult::Failed);
    mission.Wait(1);
    EXPECT_EQ(Hints::HintsManager::Instance()->hintBorder->Object().LocalScale().y, 0);
}

TEST(Hints, TheSirenOfOneMissionIsNotHeardInTheNextOne)
{
    Mission mission("level16");
    mission.Start();
    // Without a siren in the first mission, the silence checked at the end would prove nothing.
    ASSERT_TRUE(mission.RunUntil([] { return IsSirenOn(); }, 5));
    mission.Game().PlayEndGameAnimation();
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 15));
    mission.listens = true;
    // LoadLevel gets just the name of the scene, so the level has to be chosen in the settings
    // beforehand.
    Settings::Chosen().SetLevelName("level17");
    LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
    mission.Wait(2);
    EXPECT_TRUE(Mission::IsTold());
    EXPECT_FALSE(IsSirenOn());
}

TEST(Hints, WhatComesNextIsToldWhenTheStopIsDone)
{
    Mission mission("level60");
    mission.Start();
    mission.Wait(8); // until the task has been typed
    engine::TextSprite& typed = *Hints::HintsManager::Instance()->hintBorderText;
    mission.Put({-182.4f, 0.1f, 53.6f}, 118); // a place on the route
    mission.Wait(0.5f);
    // Removes what was typed up to the place on the route, so any text seen later belongs to the
    // stop.
    typed.SetText("");
    mission.Put({-124.4f, 0.1f, 49.5f}, 180);
    mission.Wait(2);
    EXPECT_EQ(typed.Text(), "") << "he isn't helped yet";
    // The text has to stay empty for the first 2 s at the stop and to come within a second after
    // the last waypoint is done.
    EXPECT_TRUE(mission.RunUntil([] { return Waypoints::WaypointManager::Instance()->VisitedAll(); }, 6));
    mission.Wait(1);
    EXPECT_NE(typed.Text(), "");
}
}
