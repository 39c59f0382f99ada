/*
 * Checks the campaign's data against rules of its design, without driving a mission. The tests go
 * through the files in the two level folders, and ElementsOf turns a file into a map from the path
 * of an element's kind to the elements placed. Texts are measured by Place, and the stops of boats
 * come from the same routes that CampaignDriver follows. Each test creates a TestWorld first,
 * because resources and text sprites are used from then on. Failures name the level, vehicle, path
 * or text at fault, so that the data can be corrected.
 */
#include "CampaignDriver.h"
#include "LevelNames.h"
#include "base/records/Serializer.h"
#include "engine/TestWorld.h"
#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Text.h"
#include "engine/math/Degrees.h"
#include "engine/sprite/Font.h"
#include "engine/sprite/TextSprite.h"
#include "hud/hints/HintsManager.h"
#include "levels/story/StoryLevelElement.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"
#include "scoring/StoreManager.h"
#include "vehicles/driver/ControlWords.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;
using namespace Trevalo;

namespace
{
// Takes the folder and name joined, and returns a copy, which outlives the level data it was read
// from.
Levels::PlacedElements ElementsOf(const std::string& path)
{
    return *DataManagement::Serializer::Deserialize<Levels::LevelData>(Levels::LevelDataManager::Instance().ReadDataFile(path))->Elements;
}

/// The room for a text: height of its letters and width in HUD units, and number of lines.
struct Place
{
    float size, width;
    int lines;

    // Lays the words out with the real font, so the width is the one the engine computes. The text
    // is not wrapped here: only line breaks already in it count, and there must be fewer of them
    // than lines. Room for 4 lines thus allows 3 breaks.
    bool Holds(const std::string& words) const
    {
        const Handle<TextSprite> text = World::Current().Only<TextSprite>();
        text->SetFont(Resources().Load<Font>("fonts/Lato-Black"));
        text->SetSize(size);
        text->SetText(words);
        return text->LocalRect().width <= width && std::ranges::count(words, '\n') < lines;
    }
};
}

TEST(CampaignContent, AVehiclesMissionsHoldAFifthOfTheNextOnesPrice)
{
    TestWorld world;
    int price = 0;
    for (int vehicle = 0; vehicle < 15; ++vehicle)
    {
        // The highest price so far counts, so a cheaper item later on does not lower the goal:
        // after prices of 1000 and 800, the goal is still 1000 / 5 = 200.
        if (vehicle < 14) // no vehicle follows the last one, so the price before it counts
            price = std::max(price, Scoring::StoreManager::GetItemCurrencyCost(Scoring::StoreItemID(vehicle)));
        int worth = 0;
        // Five missions belong to each vehicle: 1 to 5 to vehicle 0, and 71 to 75 to vehicle 14.
        for (int number = vehicle * 5 + 1; number <= vehicle * 5 + 5; ++number)
        {
            // A mission may have several steps, each in its own file, so every file whose name
            // starts with the mission's name adds its coins. The value of a coin follows the 12
            // characters of "Pickups/Coin": three entries of "Pickups/Coin50" would add 150.
            int found = 0;
            for (const char* folder : {"Levels/Marvoss/", "Levels/steps/"})
                for (const std::string& name : Resources().Names(folder))
                    if (name.starts_with(NameOfLevel(number)))
                        for (const auto& [path, entries] : ElementsOf(folder + name))
                            if (path.starts_with("Pickups/Coin"))
                                found += std::stoi(path.substr(12)) * int(entries->size());
            // The sum for the vehicle would not reveal a single mission without coins.
            EXPECT_GT(found, 0) << NameOfLevel(number);
            worth += found;
        }
        // The division drops the remainder, so a price of 1003 also asks for exactly 200.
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
    // Paths listed here are skipped altogether. A new prefab that no mission uses has to be added,
    // or the test fails.
    const std::set<std::string> inOtherLevels{"Finish/Landing",    "Waypoint/SkyRing", // for aircraft
                                              "Traffic/Crossroad", "Traffic/OnChain",
                                              "Traffic/Trial",     "Traffic/Trigger"}; // only in the trial levels
    // Only these folders are searched, so a new folder of prefabs must be added here to be
    // checked.
    for (const char* folder : {"Emergency", "Finish", "Ghosts", "Guidance", "Hazard", "Hint", "Pickups", "PointOfInterest", "Props",
                               "Rules", "Search", "Story", "Traffic", "Waypoint"})
        for (const std::string& name : Resources().Names(std::string("Prefabs/PerLevel/") + folder + "/"))
            if (const std::string path = std::string(folder) + "/" + name; !inOtherLevels.contains(path))
                EXPECT_TRUE(used.contains(path)) << path << " stands in none";
}

/// The player must see who needs help, and the water jet must reach the fire.
TEST(CampaignContent, BoatsStopWithTheirBowAtWhoNeedsThem)
{
    TestWorld world;
    struct Case
    {
        const char* path;
        // The first two bound the distance from the last point of the route to the object; the
        // third is the largest angle between the route's last stretch and the direction to the
        // object.
        float near, far, aside; ///< metres, degrees
    };
    int stops = 0;
    for (const char* folder : {"Levels/Marvoss/", "Levels/steps/"})
        for (const std::string& name : Resources().Names(folder))
            if (const Json ways = CampaignDriver::WaysOf(name); ways["afloat"].Bool())
                for (const Case& c :
                     {Case{"Emergency/Call", 6, 9, 50}, Case{"Emergency/Swimmer", 6, 9, 50}, Case{"Emergency/Fire", 12, 20, 15}})
                    if (const auto elements = ElementsOf(folder + name); elements.contains(c.path))
                        for (const auto& place : *elements.find(c.path)->second)
                        {
                            int index = 0;
                            Vector3 there;
                            using Exchange = Levels::ParameterExchange;
                            Exchange(*place->ElementParameters, Exchange::Direction::Load)
                                .Required("index", index)
                                .Required("EmObjectPosition", there);
                            const auto& legs = ways["legs"].AllItems();
                            // A leg ends once the active waypoint's index reaches its "until", so
                            // the object at index 2 is served at the end of the leg with "until"
                            // 3.
                            const auto leg = std::ranges::find(legs, index + 1, [](const Json& each) { return each["until"].Int(); });
                            ASSERT_NE(leg, legs.end()) << name;
                            const auto& points = (*leg)["way"].AllItems();
                            // Counts from the end: 1 is the last point, 2 the one before, so a
                            // route needs two points. They are stored as x and z.
                            const auto point = [&](std::size_t fromEnd) {
                                const Json& at = points[points.size() - fromEnd];
                                return Vector3{at[0].Float(), 0, at[1].Float()};
                            };
                            // Heights are left out, so the distance is measured on the ground.
                            const Vector3 stop = point(1), way = Vector3{there.x, 0, there.z} - stop;
                            const float away = Length(way);
                            EXPECT_TRUE(away >= c.near && away <= c.far) << name << ": " << away << " m";
                            // Both vectors have length 1, so their product is the cosine of the
                            // angle between them, which grows as the angle shrinks. For 15 degrees
                            // it must exceed about 0.966, for 50 degrees about 0.643.
                            EXPECT_GT(Dot(way / away, Normalized(stop - point(2))), std::cos(c.aside / degreesPerRadian)) << name;
                            ++stops;
                        }
    // Without this, the test would also pass if the loops found nothing to check.
    EXPECT_GT(stops, 10);
}

TEST(CampaignContent, EachMissionHasAHintThatFits)
{
    TestWorld world;
    const Place box{3.6f, 42.5f, 4};
    const Json hints = Json::Parse(*Resources().Load<std::string>("LevelHints/Assets/Marvoss_Hints"))["levelHints"];
    ASSERT_EQ(hints.AllItems().size(), 75u);
    for (const Json& level : hints.AllItems())
        for (const Json& hint : level["stepHints"].AllItems())
        {
            // The wording depends on the controls, and each variant has to fit.
            for (const ControlsInUse controls : {ControlsInUse::Keys, ControlsInUse::Pad, ControlsInUse::Screen})
            {
                // Capitals come last, so that the words put in for the controls are measured in
                // capitals too.
                const std::string text = Upper(InWordsFor(controls, hint["hint_text"].Text()));
                // An empty text would fit any box, so it is ruled out separately.
                EXPECT_TRUE(!text.empty() && box.Holds(Hints::TypedText(text, text.size(), 19)))
                    << level["levelName"].Text() << ": " << text;
            }
        }
}

// Looks only at the hints: the first one for a step with a fire must be of an urgent type. No
// siren is sounded here.
TEST(CampaignContent, TheSirenIsOnOnTheWayToEachFire)
{
    TestWorld world;
    const std::vector<Hints::LevelHint> hints = Resources().Load<Hints::LevelHintAsset>("LevelHints/Assets/Marvoss_Hints")->levelHints;
    int fires = 0;
    for (const char* folder : {"Levels/Marvoss/", "Levels/steps/"})
        for (const std::string& name : Resources().Names(folder))
            if (name.starts_with("level") && ElementsOf(folder + name).contains("Emergency/Fire"))
            {
                const auto [level, step] = Hints::GetLevelParams(name);
                const auto& steps = std::ranges::find(hints, level, &Hints::LevelHint::levelName)->stepHints;
                // Later hints of the same step are not considered.
                const auto first = std::ranges::find(steps, step, &Hints::StepHint::step_number);
                EXPECT_TRUE(Hints::IsUrgent(first->hintType)) << name;
                ++fires;
            }
    EXPECT_GT(fires, 10);
}

TEST(CampaignContent, TitlesFitTheirRowAndStoriesTheirBubble)
{
    TestWorld world;
    // A title must not contain a line break; a line in a bubble may contain one.
    const Place row{4.4f, 68, 1}, bubble{6.4f, 184, 2};
    const auto missions = GameConfiguration::GameConfigDataManager::Instance().Config().FindMode(Settings::Chosen().GameMode());
    for (int number = 1; number <= 75; ++number)
    {
        const Any* title = missions->TryGetCustomViewParameter(NameOfLevel(number), "description");
        EXPECT_TRUE(row.Holds(*title->As<std::string>())) << *title->As<std::string>();
        // Only the first story element of a file is read. Each entry of a dialogue's lines is
        // measured by itself, as a bubble of its own.
        for (const char* folder : {"Levels/Marvoss/", "Levels/steps/"})
            for (const std::string& name : Resources().Names(folder))
                if (const auto elements = ElementsOf(folder + name);
                    name.starts_with(NameOfLevel(number)) && elements.contains("Story/Story"))
                    for (const auto& [key, story] : *elements.find("Story/Story")->second->front()->ElementParameters)
                        for (const auto& said : story.As<Story::StoryData>()->dialogText)
                            for (const std::string& line : said->lines)
                                EXPECT_TRUE(bubble.Holds(line)) << name << ": " << line;
    }
}
