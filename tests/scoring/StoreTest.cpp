#include "core/game/GameConfigDataManager.h"
#include "core/game/GameSettings.h"
#include "engine/TestWorld.h"
#include "engine/data/Number.h"
#include "scoring/AddCurrencyRewardAtEndOfGame.h"
#include "scoring/IAPStoreData.h"
#include "scoring/StoreManager.h"
#include "scoring/VehicleOrder.h"
#include "sdk/facade/Hubrex.h"
#include "vehicles/garage/GarageConfig.h"

#include <gtest/gtest.h>

#include <csignal>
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
    std::string Story() { return std::exchange(story, ""); }

    TestWorld world;
    std::string story;
};
}

TEST_F(Store, SellsVehiclesOnceAndForEnoughCoins)
{
    StoreManager& store = StoreManager::Instance();
    store.SetCurrencyCount(499);
    EXPECT_FALSE(store.TryCurrencyPurchase(StoreItemID::unlock_RIB));
    store.SetCurrencyCount(1200);
    EXPECT_TRUE(store.TryCurrencyPurchase(StoreItemID::unlock_RIB));
    EXPECT_FALSE(store.TryCurrencyPurchase(StoreItemID::unlock_RIB));
    EXPECT_EQ(Story(), "499 failed 1200 700 unlock_RIB failed ");
    EXPECT_EQ(StoreManager().CurrencyCount(), 700) << "not saved";
    EXPECT_EQ(TryGetNextVehicle(VehicleType::RIB), VehicleType::Marvoss);
    EXPECT_EQ(LatestUnlockedVehicleIndex(), 1);
    EXPECT_EQ(TryGetFirstLockedVehicle(), VehicleType::Marvoss);
    GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(VehicleType::Princes);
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
    EXPECT_EQ(store.GetGameItemCount(GameItemID::continue_level), 14);
}

/// As when the machine fails: in each case the books are right.
TEST(Purse, OutlivesAnEndAtAnyMoment)
{
    const TestFolder folder;
    const std::string file = folder / "preferences";
    const auto play = [&](auto&& use) {
        const TestServices services;
        Services::Current().preferences = std::make_shared<PreferenceStore>(file);
        {
            World world;
            Settings::GameSettings::Instance();
            use(StoreManager::Instance());
        }
        Services::Current().preferences = nullptr;
    };
    RandomSource chance(7);
    int before = 0;
    for (int life = 0; life < 200; ++life)
    {
        int begun[2]; // the first coins are there, however busy the machine is
        ASSERT_EQ(pipe(begun), 0);
        const pid_t child = fork();
        if (child == 0)
        {
            std::freopen("/dev/null", "w", stdout);
            play([&](StoreManager& store) {
                for (bool isFirst = true;;)
                {
                    {
                        const PreferenceStore::Together earned;
                        Preferences().SetInt("earned", Preferences().Int("earned") + 400);
                        store.SetCurrencyCount(store.CurrencyCount() + 400);
                    }
                    if (std::exchange(isFirst, false) && write(begun[1], "x", 1) != 1)
                        _exit(1);
                    store.TryCurrencyPurchase(GameItemID::continue_level, 3);
                    for (const StoreItemID item : ValuesOf<StoreItemID>())
                        store.TryCurrencyPurchase(item);
                }
            });
        }
        char byte = 0;
        EXPECT_EQ(read(begun[0], &byte, 1), 1);
        close(begun[0]);
        close(begun[1]);
        std::this_thread::sleep_for(std::chrono::microseconds(chance.Int(0, 12000)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        if (life % 10 != 9)
            continue;
        play([&](StoreManager& store) {
            int spent = store.GetGameItemCount(GameItemID::continue_level);
            for (const StoreItemID item : ValuesOf<StoreItemID>())
                spent += store.IsItemOwned(item) ? StoreManager::GetItemCurrencyCost(item) : 0;
            const int earned = Preferences().Int("earned");
            EXPECT_EQ(store.CurrencyCount() + spent, earned) << "life " << life;
            EXPECT_GE(earned, before);
            before = earned;
        });
    }
    EXPECT_GT(before, 0);
}

/// With the rewards and prices of the program's own files.
TEST_F(Store, EachVehiclePaysForTheNextOneAsLongAsOneDrivesWell)
{
    const auto mode = GameConfiguration::GameConfigDataManager::Instance().Config().FindMode(GameMode::Marvoss);
    const auto play = [&](std::size_t vehicle, const std::array<int, 5>& stars) {
        int coins = 0;
        for (std::size_t i = 0; i < 5; ++i)
        {
            const Any* reward = mode->TryGetCustomViewParameter("level" + ToText(int(vehicle * 5 + i + 1), 2), "reward");
            EXPECT_EQ(*reward->As<int>() % 4, 0);
            coins += EarnedReward(*reward->As<int>(), 0, stars[i]);
        }
        return coins;
    };
    int purse = 0, lazyPurse = 0;
    for (std::size_t i = 0; i < IAPStoreData::iapCurrencyCost.size(); ++i)
    {
        purse += play(i, {2, 2, 2, 2, 3});
        EXPECT_GE(purse, IAPStoreData::iapCurrencyCost[i]) << "vehicle " << i + 1;
        purse -= IAPStoreData::iapCurrencyCost[i];
    }
    lazyPurse = play(0, {1, 1, 1, 1, 1});
    EXPECT_LT(lazyPurse, IAPStoreData::iapCurrencyCost[0]);
}
}
