/*
 * Tests that coins, items and mission records stay consistent through purchases, refusals, damaged
 * data and sudden ends of the program. The fixture writes store events into one text, so a single
 * comparison checks which came and in what order. Where saving matters, a second StoreManager
 * reads the values back. The purse test goes further: a forked child plays until it is killed, and
 * the parent then opens the same files and balances the accounts.
 */
#include "engine/TestWorld.h"
#include "engine/data/Number.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "run/MissionRun.h"
#include "scoring/GarageConfig.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/StoreManager.h"
#include "scoring/VehicleOrder.h"
#include "scoring/pickups/Pickup.h"
#include "services/AddCurrencyRewardAtEndOfGame.h"

#include <gtest/gtest.h>

#include <csignal>
#include <limits>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace engine;

namespace Trevalo::Scoring
{
namespace
{
class Store : public testing::Test
{
protected:
    void SetUp() override
    {
        Settings::GameSettings::Instance(); // chooses a mode
        StoreManager& store = StoreManager::Instance();
        store.CurrencyCountChanged.Add([this](int coins) { story += ToText(coins) + " "; });
        store.ItemUnlocked.Add([this](StoreItemID item) { story += NameOf(item) + " "; });
        store.ItemUnlockFailed.Add([this](StoreItemID) { story += "failed "; });
        store.GameItemPurchased.Add([this](GameItemID) { story += "items "; });
    }
    // Returns the events so far and empties the text, so a later call would tell just what came
    // after.
    std::string Story() { return std::exchange(story, ""); }

    TestWorld world;
    std::string story;
};
}

TEST_F(Store, SellsVehiclesOnceAndForEnoughCoins)
{
    StoreManager& store = StoreManager::Instance();
    store.SetCurrencyCount(499);
    // The price is 500, as 1200 coins become 700 below, so 499 is one too few.
    EXPECT_FALSE(store.TryCurrencyPurchase(StoreItemID::unlock_RIB));
    store.SetCurrencyCount(1200);
    EXPECT_TRUE(store.TryCurrencyPurchase(StoreItemID::unlock_RIB));
    EXPECT_FALSE(store.TryCurrencyPurchase(StoreItemID::unlock_RIB));
    // The new number of coins is announced before the vehicle. The last attempt fails although 700
    // coins would do, because the vehicle is already owned.
    EXPECT_EQ(Story(), "499 failed 1200 700 unlock_RIB failed ");
    EXPECT_EQ(StoreManager().CurrencyCount(), 700) << "not saved";
    EXPECT_EQ(TryGetNextVehicle(VehicleType::RIB), VehicleType::Marvoss);
    EXPECT_EQ(LatestUnlockedVehicleIndex(), 1);
    EXPECT_EQ(TryGetFirstLockedVehicle(), VehicleType::Marvoss);
    GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(VehicleType::Princes);
    // A locked vehicle that is chosen in the garage comes before the Marvoss, which was the answer
    // a moment ago.
    EXPECT_EQ(TryGetFirstLockedVehicle(), VehicleType::Princes);
}

TEST_F(Store, SellsLifeRingsAndRefusesWhatMakesNoSense)
{
    StoreManager& store = StoreManager::Instance();
    store.SetCurrencyCount(5);
    struct Case
    {
        int count;
        bool sold;
        int coins, rings;
    };
    // A ring costs one coin, so 6 are too many for 5 coins. A negative count must not pay out
    // coins, and a huge one must not get through either. The first four cases have to leave purse
    // and rings as they were, since the last one builds on them.
    for (const Case& c : {Case{0, false, 5, 0}, {-3, false, 5, 0}, {6, false, 5, 0}, {1 << 30, false, 5, 0}, {3, true, 2, 3}})
    {
        EXPECT_EQ(store.TryCurrencyPurchase(GameItemID::continue_level, c.count), c.sold) << c.count;
        EXPECT_EQ(store.CurrencyCount(), c.coins);
        EXPECT_EQ(store.GetGameItemCount(GameItemID::continue_level), c.rings);
    }
    store.UseGameItem(GameItemID::continue_level);
    EXPECT_EQ(StoreManager().GetGameItemCount(GameItemID::continue_level), 2) << "not saved";
    Hubrex::GetAllOfferWallPointsEvent.Raise(0);
    EXPECT_EQ(store.CurrencyCount(), 2) << "a wall that owes nothing takes nothing";
    Hubrex::GetAllOfferWallPointsEvent.Raise(10);
    // The expected 14 are the 2 rings left, plus one for each of the 10 points and the 2 coins
    // still in the purse.
    EXPECT_EQ(store.GetGameItemCount(GameItemID::continue_level), 14);
}

TEST_F(Store, AFullPurseStaysFull)
{
    StoreManager& store = StoreManager::Instance();
    store.SetCurrencyCount(std::numeric_limits<int>::max() - 5);
    // The plain sum would exceed the range of int, so the purse has to stop at the largest value.
    store.AddCurrency(100);
    EXPECT_EQ(store.CurrencyCount(), std::numeric_limits<int>::max());
}

TEST_F(Store, AVehiclesMissionsStayOpenWhenTheirRecordIsLost)
{
    StoreManager::Instance().UnlockItem(StoreItemID::unlock_RIB);
    Preferences().SetText("Scores/Marvoss_Normal", "damaged");
    LevelScoreDataManager& scores = LevelScoreDataManager::Instance();
    // The cache is cleared so that the next load has to read the damaged text.
    scores.ClearScoresCache();
    const ScoreList records = scores.LoadModeScores();
    // Index 9 is mission 10, the last of the RIB, and stays open because the RIB is owned. Index
    // 10 is mission 11, the first with the Marvoss.
    EXPECT_EQ(records[9]->LevelState, LevelState::Unlocked);
    EXPECT_EQ(records[10]->LevelState, LevelState::Locked);
}

namespace
{
/// A coin beside the route. The level remembers it by its number.
struct LyingCoin : PersistentCoin
{
    using PersistentCoin::OnPickedUp;

    // The same number means the same coin in the level's memory, even if it is laid again in a
    // later life.
    void Lay(int number)
    {
        value = 7;
        const auto entry = std::make_shared<Levels::LevelElementSerializable>();
        (*entry->ElementParameters)[std::string("GUID")] = std::string("coin ") + ToText(number);
        SetElementSerializable(entry);
    }
};

// Counts the entries in the saved state of level01 that have a state of their own, which picked-up
// coins leave behind.
int CoinsFound()
{
    const auto state = Levels::PersistentLevelStateManager::Instance().LoadLevelState("level01", GameMode::Marvoss);
    return int(std::ranges::count_if(state->ObjectsState, [](const auto& each) { return bool(each->ObjectState); }));
}
}

/// Kills the program at random moments, as a crash would. Afterwards, coins and purchases must always add up.
TEST(Purse, OutlivesAnEndAtAnyMoment)
{
    const TestFolder folder;
    const std::string file = folder / "preferences";
    // Child and parent both play through this, with the same folder and preferences file, so one
    // finds what the other left. The inner block ends the world while the preferences still exist,
    // and they are released after it.
    const auto play = [&](auto&& use) {
        const TestServices services;
        services.files->persistentData = folder / "data";
        Services::Current().preferences = std::make_shared<PreferenceStore>(file);
        {
            World world;
            Settings::GameSettings::Instance();
            Settings::Chosen().SetGameMode(GameMode::Marvoss);
            Settings::Chosen().SetLevelName("level01");
            use(world, StoreManager::Instance());
        }
        Services::Current().preferences = nullptr;
    };
    RandomSource chance(7);
    int before = 0;
    for (int life = 0; life < 200; ++life)
    {
        int begun[2]; // the child has to finish one round, however busy the machine is
        ASSERT_EQ(pipe(begun), 0);
        // The parent has no world or preferences open at this point, so the child opens the files
        // by itself. It never gets to the parent's part below, as its loop has no way out but
        // _exit or the kill.
        const pid_t child = fork();
        if (child == 0)
        {
            std::freopen("/dev/null", "w", stdout);
            setenv("TMPDIR", folder.path.c_str(), 1); // who is killed can't delete temporary files
            play([&](World& world, StoreManager& store) {
                const Handle<GameManager> game = world.NewObject("game")->Add<MissionRun>();
                game->SetEnabled(false); // it has no level to load
                // Coins are numbered from 0, so the count of those found is also the number of the
                // next one.
                int coin = CoinsFound();
                for (bool isFirst = true;; ++coin)
                {
                    {
                        // Both numbers are saved as one step. If a kill could separate them, the
                        // parent's sum would be wrong by 400.
                        const PreferenceStore::Together earned;
                        Preferences().SetInt("earned", Preferences().Int("earned") + 400);
                        store.SetCurrencyCount(store.CurrencyCount() + 400);
                    }
                    store.TryCurrencyPurchase(GameItemID::continue_level, 3);
                    for (const StoreItemID item : ValuesOf<StoreItemID>())
                        store.TryCurrencyPurchase(item);
                    const Handle<LyingCoin> found = world.NewObject("coin")->Add<LyingCoin>();
                    found->Lay(coin);
                    world.Step();
                    found->OnPickedUp();
                    game->GameRestart.Raise();
                    world.Step();
                    Preferences().Wait(); // nobody plays faster than the preferences are saved
                    // The byte is sent after the first round has been saved, so each life leaves
                    // something behind.
                    if (std::exchange(isFirst, false) && write(begun[1], "x", 1) != 1)
                        _exit(1);
                }
            });
        }
        char byte = 0;
        EXPECT_EQ(read(begun[0], &byte, 1), 1);
        close(begun[0]);
        close(begun[1]);
        // The delay of up to 12 ms lets the kill fall at different points of a round.
        std::this_thread::sleep_for(std::chrono::microseconds(chance.Int(0, 12000)));
        kill(child, SIGKILL);
        // The child has to be gone before anyone opens its files again.
        waitpid(child, nullptr, 0);
        if (life % 10 != 9)
            continue;
        play([&](World&, StoreManager& store) {
            // No ring is used in this test, and each costs one coin, so their number is also what
            // was spent on them.
            int spent = store.GetGameItemCount(GameItemID::continue_level);
            for (const StoreItemID item : ValuesOf<StoreItemID>())
                spent += store.IsItemOwned(item) ? StoreManager::GetItemCurrencyCost(item) : 0;
            // What is neither earned nor explained by purchases came from coins on the road. With
            // 400 earned, 404 in the purse and 3 rings, that is 404 + 3 - 400 = 7, one coin.
            const int earned = Preferences().Int("earned"), found = store.CurrencyCount() + spent - earned;
            EXPECT_EQ(found % 7, 0) << "life " << life;
            EXPECT_GE(found / 7, CoinsFound()) << "a coin is away and not paid";
            // A kill between paying and remembering makes the coin lie there again. That can
            // happen once in a life, and life + 1 of them have ended.
            EXPECT_LE(found / 7, CoinsFound() + life + 1) << "more than one was paid twice in a life";
            EXPECT_GE(earned, before);
            before = earned;
        });
    }
    EXPECT_GT(before, 0);
    // Guards against a test that passes because hardly anything was played.
    play([](World&, StoreManager&) { EXPECT_GT(CoinsFound(), 50); });
}

/// With the shipped rewards and prices: one star in each of the first five missions pays for the second vehicle, two stars in each of a
/// later vehicle's missions for the next one.
TEST_F(Store, AVehiclesMissionsPayForTheNextOne)
{
    const auto mode = GameConfiguration::GameConfigDataManager::Instance().Config().FindMode(GameMode::Marvoss);
    const std::vector<StoreItemID> items = ValuesOf<StoreItemID>();
    for (std::size_t i = 0; i < items.size(); ++i)
    {
        int coins = 0, before = 0;
        for (std::size_t mission = i * 5 + 1; mission <= i * 5 + 5; ++mission)
        {
            const int reward = *mode->TryGetCustomViewParameter("level" + ToText(int(mission), 2), "reward")->As<int>();
            // Divisible by four, a quarter for a star loses nothing to rounding.
            EXPECT_EQ(reward % 4, 0);
            // The reward must rise from mission to mission within a vehicle. As before starts at
            // 0, the first has to be positive.
            EXPECT_GT(reward, std::exchange(before, reward)) << "mission " << mission;
            coins += EarnedReward(reward, 0, i == 0 ? 1 : 2);
        }
        EXPECT_GE(coins, StoreManager::GetItemCurrencyCost(items[i])) << "vehicle " << i + 1;
    }
}
}
