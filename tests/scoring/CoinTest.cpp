/*
 * Follows coins through a mission: picked up, counted for the run, paid into the purse, and kept
 * away afterwards. The count of the run and the purse are separate, and a restart, a pause or the
 * next step moves the coins from one to the other. Until then a rewind gives a coin back; once
 * paid, it stays taken, and the saved level state keeps it from returning in later runs.
 */
#include "levels/Mission.h"
#include "scoring/StoreManager.h"
#include "scoring/pickups/Pickup.h"

#include <gtest/gtest.h>

using namespace engine;

namespace Trevalo
{
namespace
{
// Finds only active coins; a taken one becomes inactive but stays in the world, as the count with
// Including::Inactive shows.
std::vector<Handle<PersistentCoin>> Coins() { return World::Current().FindAll<PersistentCoin>(); }
}

TEST(Coins, AreTakenOnceAndForGood)
{
    Mission mission("level01");
    ASSERT_EQ(Coins().size(), 4u);
    mission.Start();
    mission.Put(Coins().front()->Position(), 90);
    mission.Wait(1.5f);
    EXPECT_EQ(Coins().size(), 3u);
    EXPECT_EQ(PickupCoinManager::Instance().FoundInMission(), 5);
    // The coin is worth 5, but the purse stays empty until the restart below pays it in.
    EXPECT_EQ(Scoring::StoreManager::Instance().CurrencyCount(), 0);
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_EQ(Scoring::StoreManager::Instance().CurrencyCount(), 5);
    EXPECT_EQ(Coins().size(), 3u);
    EXPECT_EQ(World::Current().FindAll<PersistentCoin>(Including::Inactive).size(), 4u) << "with those of the first run";
    const auto state = Levels::PersistentLevelStateManager::Instance().LoadLevelState("level01", GameMode::Marvoss);
    // Only the coin that was taken has a state of its own; the others have none.
    EXPECT_EQ(std::ranges::count_if(state->ObjectsState, [](const auto& each) { return bool(each->ObjectState); }), 1) << "on the disk";
}

TEST(Coins, AreGivenBackWithTheTimeUnlessTheyAreInThePurse)
{
    Mission mission("level01");
    mission.Start();
    GameManager& game = mission.Game();
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    const PickupCoinManager& run = PickupCoinManager::Instance();
    const Handle<PersistentCoin> coin = Coins().front();
    const Vector3 start = game.Vehicle->Position();
    const SceneObject& look = *coin->Object().Children().front();
    const Vector3 place = look.LocalPosition();
    // The second round takes the same coin again, which works only because the first round ended
    // at a time before it was taken.
    for (const bool isPaused : {false, true})
    {
        mission.Put(start, 90);
        mission.Wait(1);
        const float before = game.ElapsedTime;
        mission.Put(coin->Position(), 90);
        mission.Wait(1.5f);
        EXPECT_EQ(run.FoundInMission(), 5);
        const float after = game.ElapsedTime;
        // Pausing pays the 5 into the purse, and from then on the rewind must leave both coin and
        // count alone.
        if (isPaused)
            MenuManager::Instance().OpenMenu("PauseMenu", false);
        mission.world.Frame();
        EXPECT_EQ(Scoring::StoreManager::Instance().CurrencyCount(), isPaused ? 5 : 0);
        recorder.StartRewind();
        // Back, forth and back again, so taking the coin is also replayed forwards. The times are
        // the stored values themselves, so comparing them exactly is sound.
        for (const float time : {before, after, before})
        {
            recorder.SetTime(time);
            EXPECT_EQ(run.FoundInMission(), time == after || isPaused ? 5 : 0);
            EXPECT_EQ(Coins().size(), time == after || isPaused ? 3u : 4u);
        }
        recorder.StopRewind(StopRewindMethod::Regular);
        // In the paused round the coin remains taken, so its place is not compared.
        if (!isPaused)
            EXPECT_EQ(look.LocalPosition(), place) << "it had flown off";
    }
}

TEST(Coins, StayAwayInLaterStepsAndRuns)
{
    Mission mission("level05");
    const std::size_t all = Coins().size();
    ASSERT_GT(all, 0u);
    mission.Start();
    mission.Put(Coins().front()->Position(), 90);
    mission.Wait(1);
    EXPECT_EQ(Coins().size(), all - 1);
    // The next step belongs to the same run: the count stays at 5 while the purse receives the
    // money.
    mission.Game().LoadLevel(true);
    mission.Load();
    EXPECT_EQ(mission.Game().CurrentLevelSettings->LevelName, "level05a");
    EXPECT_EQ(Scoring::StoreManager::Instance().CurrencyCount(), 5);
    EXPECT_EQ(PickupCoinManager::Instance().FoundInMission(), 5);
    // A restart goes back to the first step and clears the count, but neither returns the coin nor
    // pays for it twice.
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_EQ(PickupCoinManager::Instance().FoundInMission(), 0);
    EXPECT_EQ(mission.Game().CurrentLevelSettings->LevelName, "level05");
    EXPECT_EQ(Coins().size(), all - 1);
    EXPECT_EQ(Scoring::StoreManager::Instance().CurrencyCount(), 5);
}
}
