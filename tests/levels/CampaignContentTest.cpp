#include "core/data/Serializer.h"
#include "engine/TestWorld.h"
#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"
#include "levels/LevelDataManager.h"
#include "scoring/IAPStoreData.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;
using namespace Trevalo;

namespace
{
Levels::PlacedElements ElementsOf(const std::string& path)
{
    return *DataManagement::Serializer::Deserialize<Levels::LevelData>(Levels::LevelDataManager::Instance().ReadDataFile(path))->Elements;
}
std::string NameOf(int number) { return (number < 10 ? "level0" : "level") + std::to_string(number); }
}

TEST(CampaignContent, AVehiclesMissionsHoldAFifthOfTheNextOnesPrice)
{
    TestWorld world;
    int price = 0;
    for (int vehicle = 0; vehicle < 15; ++vehicle)
    {
        if (vehicle < 14) // the last ones are worth as much as those before
            price = std::max(price, Scoring::IAPStoreData::iapCurrencyCost[std::size_t(vehicle)]);
        int worth = 0;
        for (int number = vehicle * 5 + 1; number <= vehicle * 5 + 5; ++number)
        {
            int found = 0;
            for (const char* folder : {"Levels/Marvoss/", "Levels/steps/"})
                for (const std::string& name : Resources().Names(folder))
                    if (name.starts_with(NameOf(number)))
                        for (const auto& [path, entries] : ElementsOf(folder + name))
                            if (path.starts_with("Pickups/Coin"))
                                found += std::stoi(path.substr(12)) * int(entries->size());
            EXPECT_GT(found, 0) << NameOf(number);
            worth += found;
        }
        EXPECT_EQ(worth, price / 5) << "vehicle " << vehicle;
    }
}

TEST(CampaignContent, EverythingThatALevelCanHoldStandsInAMission)
{
    TestWorld world;
    std::set<std::string> used;
    for (const char* folder : {"Levels/Marvoss/", "Levels/steps/"})
        for (const std::string& name : Resources().Names(folder))
            if (name.starts_with("level"))
                for (const auto& [path, entries] : ElementsOf(folder + name))
                    used.insert(path);
    const std::set<std::string> forAircraft{"Finish/Landing", "Waypoint/SkyRing"};
    for (const char* folder : {"Emergency", "Finish", "Ghosts", "Guidance", "Hazard", "Hint", "Pickups", "PointOfInterest", "Props",
                               "Rules", "Search", "Story", "Traffic", "Waypoint"})
        for (const std::string& name : Resources().Names(std::string("Prefabs/PerLevel/") + folder + "/"))
            if (const std::string path = std::string(folder) + "/" + name; !forAircraft.contains(path))
                EXPECT_TRUE(used.contains(path)) << path << " stands in none";
}

TEST(CampaignContent, EachMissionHasAHintThatFits)
{
    TestWorld world;
    const Json hints = Json::Parse(*Resources().Load<std::string>("LevelHints/Assets/Marvoss_Hints"))["levelHints"];
    ASSERT_EQ(hints.AllItems().size(), 75u);
    for (const Json& level : hints.AllItems())
        for (const Json& hint : level["stepHints"].AllItems())
        {
            const std::string text = hint["hint_text"].Text();
            EXPECT_TRUE(!text.empty() && text.size() <= 66) << level["levelName"].Text() << ": " << text; // two lines of 36 letters
        }
}
