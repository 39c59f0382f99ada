/*
 * Checks the formats and layout rules of cross promotion without showing any window. Configuration
 * documents, icon lists and answers about installed apps are parsed from text, damaged ones
 * included. The rest are calculations with fixed expected numbers: sizes and places of creatives,
 * the order of icons and games, and the height of the list. Two tests also read the documents that
 * the test server hands out, so a change to those files can fail here.
 */
#include "engine/TestWorld.h"
#include "engine/data/Content.h"
#include "engine/data/File.h"
#include "publisher/crosspromo/InteractiveIconsProvider.h"
#include "publisher/crosspromo/games/CreativeLayout.h"
#include "publisher/crosspromo/games/HXCrossPromoConfig.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "publisher/crosspromo/icons/IconList.h"
#include "publisher/crosspromo/icons/IconQueue.h"
#include "publisher/crosspromo/moregames/MoreGamesLayout.h"

#include <gtest/gtest.h>

using engine::Vector2;
using enum HXCrossPromoCreativeType;

namespace
{
constexpr Vector2 wide{1280, 720}, high{720, 1280};

// The file has to exist, because the result is dereferenced without a check.
std::string Served(const char* file) { return *engine::ReadText(engine::ContentFolderPath() + "/server/promotion/" + file); }

/// A configuration with this description of one game.
std::string Document(const std::string& game)
{
    return R"({"domain": "http://a", "campaigns": [{"name": "DEFAULT", "applications": [)" + game + "]}]}";
}

std::vector<std::string> Names(const HX::MoreGames::Apps& apps)
{
    std::vector<std::string> names;
    for (const HXMGAppInfo& app : apps)
        names.push_back(app.appId);
    return names;
}
}

TEST(CrossPromoConfig, TheServedDocumentHasEveryKindForEveryWindow)
{
    engine::TestWorld world;
    // Wide, high and square windows each need a creative of all five kinds.
    for (const Vector2 screen : {wide, high, Vector2{1000, 1000}})
    {
        HXCrossPromoConfig config(Served("campaigns.json"), screen);
        EXPECT_EQ(config.error, "");
        EXPECT_EQ(config.radioTracks.size(), 2u);
        ASSERT_TRUE(config.campaigns.contains("DEFAULT"));
        for (const HXCrossPromoCreativeType type : {rect, banner, screen_ad, video, interstitialVideo})
            EXPECT_TRUE(config.campaigns["DEFAULT"].GetNextApp(type, {}, nullptr)) << int(type);
    }
}

TEST(CrossPromoConfig, DamageTakesOnlyWhatFollows)
{
    engine::TestWorld world;
    const std::string good = R"(["1", [[100, [[0.5, 10, 5, "/p"]], 2]], 0, 1, "", 1])";
    // The middle game has a 7 where its list of creatives belongs. The campaign must survive with
    // the good game before it.
    HXCrossPromoConfig half(Document(good + R"(, ["2", 7, 0, 1, "", 1], )" + good), wide);
    ASSERT_TRUE(half.campaigns.contains("DEFAULT"));
    const auto app = half.campaigns["DEFAULT"].GetNextApp(rect, {}, nullptr);
    ASSERT_TRUE(app);
    // The link is the document's domain followed by the path of the creative.
    EXPECT_EQ(app->GetCreative(rect)->Link, "http://a/p");
    EXPECT_NE(HXCrossPromoConfig("{\"campaigns\": [", wide).error, "");
    // A hundred thousand open brackets must end in an error, not in a recursion that exhausts the
    // stack.
    EXPECT_NE(HXCrossPromoConfig(std::string(100'000, '['), wide).error, "");
}

TEST(CrossPromoLayout, ABoxLeavesAMarginAndAStripTakesTheLowestTenth)
{
    const HXCrossPromoCreative box{.Type = rect}, strip{.Type = banner};
    // The box fits into three quarters of the window and keeps its shape. Here that is 960 x 540,
    // so 640 shrinks to 540 by 0.84375, and 960 becomes 810.
    EXPECT_EQ(CreativeSize(box, {960, 640}, wide), (Vector2{810, 540}));
    EXPECT_EQ(CreativeSize(box, {640, 960}, high), (Vector2{540, 810}));
    const Vector2 size = CreativeSize(strip, {1000, 100}, wide);
    EXPECT_EQ(size, (Vector2{720, 72}));
    // Places are centres measured from the middle of the window. The lower edge is at -360, and
    // half of the strip's 72 above it is -324.
    EXPECT_EQ(CreativePlace(strip, size, wide), (Vector2{0, -324}));
    // The ratio is height to width: 960 wide at 0.667 is a lying picture and suits the wide
    // window, while 1.5 is a standing one. None of the three will do for fullscreen.
    const std::vector<CreativeVariant> sizes{{.ratio = 0.667f, .width = 960}, {.ratio = 1.5f, .width = 640}, {.ratio = 1, .width = 720}};
    EXPECT_EQ(ChooseVariant(rect, sizes, wide), 0u);
    EXPECT_EQ(ChooseVariant(rect, sizes, high), 1u);
    EXPECT_FALSE(ChooseVariant(fullscreen, sizes, wide));
}

TEST(IconList, KnowsItsThreeKindsOfLines)
{
    // The quotes keep the comma in the first title. A line with four fields is an alternative, a b
    // in the fifth field marks a banner, and the line that is too short is dropped.
    const std::vector<IconRow> rows = ParseIconList("7,a,b,2,1,\"One, two\",\"Three\",4.5,\n7,c,d,3,\n7,e,f,4,b,5,\nshort,\n");
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(rows[0].title, "One, two");
    EXPECT_EQ(rows[0].rating, 4.5f);
    EXPECT_EQ(rows[1].kind, IconRow::Kind::Alternative);
    EXPECT_EQ(rows[2].kind, IconRow::Kind::Banner);
    EXPECT_EQ(ParseIconList(Served("icons.csv")).size(), 12u);
}

TEST(IconQueue, ImportantGamesComeBackAtOnce)
{
    IconQueue queue;
    queue.SetApps({{"a", 1}, {"b", 5}, {"c", 6}});
    const auto any = [](const std::string&) { return true; };
    EXPECT_EQ(queue.GetNextIconAppId(any), "a");
    queue.PutToQueue("a");
    // Put back with priority 1, a comes before b and c, which have been waiting.
    EXPECT_EQ(queue.GetNextIconAppId(any), "a");
    EXPECT_EQ(queue.GetNextIconAppId([](const std::string& app) { return app == "c"; }), "c");
    // The filter that accepted only c also used up b, so nothing is left.
    EXPECT_EQ(queue.GetNextIconAppId(any), "");
}

TEST(IconRow, StandsAtTheEdgeOfAnyScreen)
{
    using Provider = InteractiveIconsProvider;
    const auto row = [](BannerPosition position, int width, int height) {
        std::vector<int> places;
        for (const Vector2 middle : Provider::LayOut(position, width, height).middles)
            places.push_back(int(middle.x));
        return places;
    };
    // Each icon takes 188, so five fit into 1080 and 140 remain. The first middle is 94 at the
    // left, 94 + 70 = 164 in the centre and 94 + 140 = 234 at the right.
    EXPECT_EQ(row(BannerPosition::bottom_left, 1080, 1920), (std::vector{94, 282, 470, 658, 846}));
    EXPECT_EQ(row(BannerPosition::bottom_center, 1080, 1920), (std::vector{164, 352, 540, 728, 916}));
    EXPECT_EQ(row(BannerPosition::bottom_right, 1080, 1920), (std::vector{234, 422, 610, 798, 986}));
    EXPECT_EQ(Provider::LayOut(BannerPosition::up_center, 1080, 1920).middles[0].y, 1826);
    EXPECT_EQ(row(BannerPosition::bottom_left, 1501, 800).size(), 4u);
    EXPECT_TRUE(row(BannerPosition::bottom_left, 50, 50).empty());
}

TEST(MoreGames, ListsTheMissingGamesFirst)
{
    HX::MoreGames::Apps apps;
    for (const auto& [id, priority] : {std::pair("own", 0), {"d", 4}, {"a", 1}, {"c", 3}, {"b", 2}})
        apps.push_back({.appId = id, .priority = priority});
    // Counts a and b as installed. The game's own entry has the lowest number, 0, and still must
    // not appear in any list.
    const auto isInstalled = [](const std::string& app) { return app < "c"; };
    using HX::MoreGames::ChooseApps, HX::MoreGames::ChooseBanners;
    using Ids = std::vector<std::string>;
    EXPECT_EQ(Names(ChooseApps(apps, {.ownApp = "own"}, isInstalled)), (Ids{"c", "d", "a", "b"}));
    // The limit cuts after sorting, so the missing games c and d stay and b goes.
    EXPECT_EQ(Names(ChooseApps(apps, {.maxApps = 3, .ownApp = "own"}, isInstalled)), (Ids{"c", "d", "a"}));
    EXPECT_EQ(Names(ChooseApps(apps, {.notInstalledFirst = false, .ownApp = "own"}, isInstalled)), (Ids{"a", "b", "c", "d"}));
    EXPECT_EQ(Names(ChooseApps(apps, {.showInstalled = false, .ownApp = "own"}, isInstalled)), (Ids{"c", "d"}));
    // Banners follow another rule: d and a come first in the unsorted list after own, and they are
    // returned by priority.
    EXPECT_EQ(Names(ChooseBanners(apps, {.maxBanners = 2, .showInstalledBanners = true, .ownApp = "own"}, isInstalled)), (Ids{"a", "d"}));
}

TEST(MoreGames, TheListFillsTheRoomThatThereIs)
{
    using namespace HX::MoreGames;
    EXPECT_EQ(ListHeight(7, 200, 1280, 720), 470);
    // Turning the screen adds 560 to its height but only 340 to the list, so the result is not
    // just the screen less a constant.
    EXPECT_EQ(ListHeight(7, 200, 720, 1280), 810);
    EXPECT_EQ(ListHeight(7, 300, 2400, 1080), 560);
    EXPECT_EQ(ListHeight(7, 800, 2400, 1080), 200);
    // Stars count from zero, and the fill is the rating less the index, held between 0 and 1: 1.5
    // gives 1, 0.5 stays, -0.5 gives 0.
    EXPECT_EQ(StarFill(3.5f, 2), 1);
    EXPECT_EQ(StarFill(3.5f, 3), 0.5f);
    EXPECT_EQ(StarFill(3.5f, 4), 0);
}

TEST(InstalledApps, AreKnownOnlyFromAWholeAnswer)
{
    using Ids = std::vector<std::string>;
    EXPECT_EQ(ParseAppList(R"({"Ss":true,"Data":{"As":["1","2"]}})"), (Ids{"1", "2"}));
    // A single entry that is not text spoils the whole answer. No list is returned then, which
    // differs from an empty one.
    for (const char* damaged : {"", "[]", R"({"Ss":false,"Data":{"As":[]}})", R"({"Ss":true,"Data":{"As":["1",2]}})", R"({"Ss":true})"})
        EXPECT_FALSE(ParseAppList(damaged)) << damaged;
    // The first line for an app wins, and lines without exactly two fields are skipped.
    EXPECT_EQ(ParseSchemes("1,first\n1,second\nnothing\n2,a,b\n"), (std::map<std::string, std::string>{{"1", "first"}}));
}
