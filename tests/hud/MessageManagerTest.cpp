/*
 * Checks the countdown and the warning to turn round, and how they share the display with other
 * messages. The fixture connects a MessageManager to a display, a vehicle and a trailer; the tests
 * raise the events of these and of the game. Shown gives the text on the display, and Told gives
 * the countdown events since it was last asked.
 */
#include "hud/messages/MessageManager.h"

#include "TestHud.h"
#include "levels/BoatZoneFinish.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct MessageManagerTest : testing::Test
{
    MessageManagerTest()
    {
        const Handle<SceneObject> model = hud.NewObject("label");
        model->SetActive(false);
        model->Add<TextSprite>();
        model->Add<Label>();
        display->label = model->Add<MessageLabel>();
        // Writes "early" if the countdown still counts as running when its end is announced, so
        // the tests also check that order.
        manager->CountdownFinished.Add([this] { told += manager->CountDownRunning ? "early " : "finished "; });
        manager->CountdownCanceled.Add([this] { told += "canceled "; });
        vehicle->SetEnabled(false);
        game->Vehicle = vehicle;
        game->Trailers = {trailer};
        hud.Frame();
        game->LevelLoaded.Raise();
    }
    /// The message that is shown now.
    std::string Shown()
    {
        // Joins the texts of all enabled labels, so a warning and a digit that stand there
        // together come out as one string.
        std::string shown;
        for (const Handle<TextSprite>& text : display->Object().FindAllBelow<TextSprite>())
            if (text->IsEnabled())
                shown += text->Text();
        return shown;
    }
    // Empties the record as well, so the next check sees just what has happened since.
    std::string Told() { return std::exchange(told, ""); }

    // Members are made in this order, so hud has to come before the objects that are created in
    // it.
    TestHud hud;
    Handle<GameManager> game = hud.game;
    Handle<GameStateRecorder> recorder = hud.New<GameStateRecorder>("recorder");
    Handle<MessageDisplayManager> display = hud.New<MessageDisplayManager>("messages");
    Handle<MessageManager> manager = hud.New<MessageManager>("manager");
    Handle<Vehicle> vehicle = hud.New<Vehicle>("vehicle");
    Handle<Trailer> trailer = hud.New<Trailer>("trailer");
    SceneObject& zone = *hud.NewObject("zone");
    std::string told;
};

TEST_F(MessageManagerTest, CountsDownWhileTheGameIsPaused)
{
    // Game time stands still, and the digits have to change all the same. Three steps of 0.62 s,
    // 1.86 s in all, are enough for the whole countdown.
    GameTime().SetScale(0);
    manager->PlayCountDown();
    for (const char* digit : {"3", "2", "1"})
    {
        EXPECT_EQ(Shown(), digit);
        EXPECT_EQ(Told(), "");
        hud.Run(0.62f);
    }
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(Told(), "finished ");
    hud.Run(2);
    EXPECT_EQ(Told(), "");
}

TEST_F(MessageManagerTest, ACountdownIsStoppedOrBeginsAgain)
{
    manager->PlayCountDown();
    hud.Run(0.7f);
    manager->PlayCountDown();
    // The first countdown would be over by now, 2.4 s after it began. The second one, 1.7 s old,
    // is at its last digit.
    hud.Run(1.7f);
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(Shown(), "1");
    manager->StopCountDown();
    EXPECT_EQ(Shown(), "");
    game->GameFinished.Raise();
    game->GameRestart.Raise();
    hud.Run(2);
    // Each of the three calls announces a cancellation, even though no countdown is running any
    // more at the last two.
    EXPECT_EQ(Told(), "canceled canceled canceled ");
}

TEST_F(MessageManagerTest, WarnsWhoArrivesTheWrongWayRoundUntilHeHasTurned)
{
    vehicle->SetCorrectApproachAngle(true);
    vehicle->EndGameTriggerEntered.Raise(zone);
    EXPECT_EQ(Shown(), "");
    // The vehicle stands right but its trailer doesn't, which is enough for a warning. It has no
    // time limit and goes once the trailer has turned.
    trailer->EndGameTriggerEntered.Raise(zone);
    hud.Run(10);
    EXPECT_EQ(Shown(), "转身！");
    trailer->CorrectApproachAngle = true;
    hud.Frame();
    EXPECT_EQ(Shown(), "");
    vehicle->SetCorrectApproachAngle(false);
    vehicle->EndGameTriggerEntered.Raise(zone);
    EXPECT_EQ(Shown(), "转身！");
}

TEST_F(MessageManagerTest, NothingIsLeftToDoAtTheEnd)
{
    trailer->EndGameTriggerEntered.Raise(zone);
    EXPECT_EQ(Shown(), "转身！");
    game->EndGameAnimationStarted.Raise();
    EXPECT_EQ(Shown(), "");
}

TEST_F(MessageManagerTest, ANewTryKnowsNothingOfTheOneBefore)
{
    trailer->EndGameTriggerEntered.Raise(zone);
    EXPECT_EQ(Shown(), "转身！");
    game->LevelPreload.Raise();
    // The trailer that caused the warning is gone before the next frames run, so the manager must
    // have let go of it at LevelPreload.
    trailer->Object().Destroy();
    hud.Run(1);
    EXPECT_EQ(Shown(), "");
    vehicle->EndGameTriggerEntered.Raise(zone);
    EXPECT_EQ(Shown(), "转身！");
}

TEST_F(MessageManagerTest, AWarningWaitsForAnotherMessageAndHidesNoDigit)
{
    display->DisplayMessage("Bump");
    trailer->EndGameTriggerEntered.Raise(zone);
    EXPECT_EQ(Shown(), "Bump");
    // The warning isn't lost while "Bump" is displayed; it follows within 2 s.
    hud.Run(2);
    EXPECT_EQ(Shown(), "转身！");
    manager->PlayCountDown();
    EXPECT_EQ(Shown(), "转身！3");
    // Every countdown ends within its 2 s, so after 8 s the warning has to stand there alone.
    for (int pause = 0; pause < 4; ++pause)
    {
        manager->PlayCountDown();
        hud.Run(2);
    }
    EXPECT_EQ(Shown(), "转身！");
}

TEST_F(MessageManagerTest, AMenuThatOpensLeavesOtherMessagesAlone)
{
    display->DisplayMessage("Bump");
    // No countdown is running, so there is no message for this to remove.
    manager->StopCountDown();
    EXPECT_EQ(Shown(), "Bump");
}

TEST_F(MessageManagerTest, NothingIsToldOfWhatThePlayerHasTurnedBack)
{
    display->DisplayMessage("Bump");
    EXPECT_EQ(Shown(), "Bump");
    recorder->Resumed.Raise();
    EXPECT_EQ(Shown(), "");
}

TEST_F(MessageManagerTest, ABoatMayDockEitherWay)
{
    game->FinishMonitor = hud.New<Levels::BoatZoneFinish>("dock");
    // The vehicle hasn't got the correct angle, which gives a warning in the tests above. With a
    // BoatZoneFinish as the finish there must be none.
    vehicle->EndGameTriggerEntered.Raise(zone);
    EXPECT_EQ(Shown(), "");
}
}
