/*
 * Runs the interactive icons manager in a test world against a loopback server that hands out the
 * icon list and the pictures. The fixture starts Hubrex, enables icons and loads a list of seven
 * games; most tests wait until all seven are available before they go on. They then register
 * places, change the window, replace the list or report installed games, and compare the icons,
 * overlay pictures and loaded textures that remain. Loading takes real time, so each wait runs
 * frames until its condition holds or a deadline passes.
 */
#include "engine/TestWorld.h"
#include "engine/data/Content.h"
#include "engine/data/File.h"
#include "engine/data/PreferenceStore.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneManager.h"
#include "publisher/crosspromo/icons/HXInteractiveIconsManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "server/LoopbackServer.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <gtest/gtest.h>

#include <thread>

namespace
{
class InteractiveIcons : public testing::Test
{
protected:
    InteractiveIcons()
    {
        Hubrex::StartHubrex();
        Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"ENABLE_ICONS", "TRUE"}});
        icons = HXInteractiveIconsManager::Instance();
        icons->timeOfLaunch = 0;
        std::string list;
        for (char game = '1'; game <= '7'; ++game)
        {
            const std::string picture = server.Address(std::string("/81020010") + game + "_icon.jpg");
            // A line holds the game's number, its picture twice, a 1 and a 5, so the games are
            // told apart by their number alone.
            list += std::string(1, game) + "," + picture + "," + picture + ",1,5,\n";
        }
        server.Set("/list", {.body = list});
        icons->LoadRemoteIconsList(server.Address("/list"));
    }
    // The current screen is global, so a size set by one test would otherwise reach the next.
    ~InteractiveIcons() override { engine::Screen::Current() = {}; }
    template <class Test>
    bool Until(Test test, int seconds = 30)
    {
        // The condition is checked before the first frame, so one that already holds costs none.
        // The limit is in real seconds, not game time.
        for (const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
             !test() && std::chrono::steady_clock::now() < end;)
        {
            world.Frame();
            std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
        return test();
    }

    // Declared before the world, so it is destroyed after it, and the world still has its server
    // while it ends.
    engine::LoopbackServer server{engine::ContentFolderPath() + "/server/promotion"};
    engine::TestWorld world;
    engine::Handle<HXInteractiveIconsManager> icons;
};
}

TEST_F(InteractiveIcons, AThousandRotationsKeepOnlyWhatIsSeen)
{
    int shown = 0;
    // Weak pointers watch the pictures without keeping them alive, so those that have not expired
    // are the ones the program still holds.
    std::vector<std::weak_ptr<engine::Texture>> pictures;
    // Declared after the counter and the list that the handlers use, so the handlers are released
    // first.
    const engine::Living listener;
    Hubrex::InteractiveIconWasShownEvent.AddOwned(listener.Life(), [&] { ++shown; });
    HXNewResourceManager::ResourceLoadedEvent.AddOwned(
        listener.Life(), [&](const HXNewResourceManager::Picture& picture, const std::string&) { pictures.push_back(picture); });
    for (const int x : {100, 300, 500})
        icons->RegisterIconPlace(x, 100, 90);
    icons->SetRefreshTime(0.5f);
    ASSERT_TRUE(Until([&] { return shown >= 1000; }, 120)) << shown;
    // Ends the rotation, so the number of pictures can settle at one for each of the three places.
    icons->SetRefreshTime(0);
    const auto kept = [&] { return std::ranges::count(pictures, false, &std::weak_ptr<engine::Texture>::expired); };
    EXPECT_TRUE(Until([&] { return kept() == 3; })) << kept();
    icons->UnregisterAllIconPlaces(0);
    world.Frame();
    EXPECT_EQ(kept(), 0);
    EXPECT_FALSE(HXCameraControler::Instance()->Object().FindChild("icon"));
}

TEST_F(InteractiveIcons, KeepTheirPlaceInAWindowThatChanges)
{
    engine::Screen::Current() = {1000, 500};
    ASSERT_TRUE(Until([&] { return icons->GetAvailableIconsCount() == 7; }));
    engine::Preferences().SetInt("HAVE_XML_FROM_SERVER", 1); // normally set when the server's configuration arrives
    icons->RegisterIconPlace(100, 100, 90);
    // Positions count from the middle of the screen. Adding half the width turns them back into
    // the distances from the left edge that the places were registered with.
    const auto places = [&] {
        std::set<int> all;
        for (const engine::Handle<HXOverlayPicture>& picture : world.FindAll<HXOverlayPicture>())
            all.insert(int(picture->Object().LocalPosition().x + HXCameraControler::Instance()->ScreenSize().x / 2));
        return all;
    };
    EXPECT_TRUE(Until([&] { return places() == std::set{100}; }, 5)) << testing::PrintToString(places());
    engine::Screen::Current() = {2000, 500}; // the existing icon moves along
    icons->RegisterIconPlace(300, 100, 90);  // registered by a window that already has the new size
    // The first icon keeps its share of the width, 100 * 2000 / 1000 = 200, while the second stays
    // at the 300 it was given for the new size.
    EXPECT_TRUE(Until([&] { return places() == std::set{200, 300}; }, 5)) << testing::PrintToString(places());
}

/// A new list replaces the old one with its pictures, whatever its length. A response without any game is ignored.
TEST_F(InteractiveIcons, PicturesGoWithTheirGames)
{
    const auto kept = [] { return HXNewResourceManager::TagsWith("HXII_"); };
    ASSERT_TRUE(Until([&] { return icons->GetAvailableIconsCount() == 7; }));
    // The valid list has to come last, since it ends the seven games that the others must leave
    // alone. The first has enough commas to look like rows.
    for (const std::string list :
         {"<html>a,b,c,d,e,\na,b,c,d,e,</html>", "", "{\"error\": 5}", "7,/a.jpg,/a.jpg,1,5,\n9,/b.jpg,/b.jpg,1,5,\n"})
    {
        EXPECT_EQ(kept().size(), 7u);
        server.Set("/other", {.body = list});
        const std::size_t asked = server.Asked().size();
        icons->LoadRemoteIconsList(server.Address("/other"));
        ASSERT_TRUE(Until([&] { return server.Asked().size() > asked; }));
        // The request being counted does not mean that its answer has been handled, so one more
        // real second of frames follows.
        Until([] { return false; }, 1);
        EXPECT_EQ(icons->GetAvailableIconsCount(), list[0] == '7' ? 2 : 7);
        // Only the accepted list may replace the stored file.
        EXPECT_EQ(*engine::ReadText(engine::Preferences().Text("HX_INTERACTIVE_ICONS_FILE")) == list, list[0] == '7');
    }
    EXPECT_TRUE(Until([&] { return kept() == std::vector<std::string>{"HXII_7", "HXII_9"}; }));
}

TEST_F(InteractiveIcons, ShowNoGameThatThePlayerHas)
{
    ASSERT_TRUE(Until([&] { return icons->GetAvailableIconsCount() == 7; }));
    // The answer is set before the configuration names the server. Two of the seven games are
    // installed, which leaves five.
    server.Set("/cpdev/read", {.body = R"({"Ss": true, "Data": {"As": ["3", "5"]}})"});
    Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"app_info_server", server.Address("")}});
    EXPECT_TRUE(Until([&] { return icons->GetAvailableIconsCount() == 5; })) << icons->GetAvailableIconsCount();
}

TEST_F(InteractiveIcons, OnesOfTheSceneComeAndGoWithIt)
{
    const engine::Handle<Trevalo::StageObjectAnimation> board = world.New<Trevalo::StageObjectAnimation>("board");
    board->sceneIconId = 7;
    const engine::Handle<HXOverlayPicture> picture = world.New<HXOverlayPicture>("picture", &board->Object());
    picture->Object().SetLocalScale({20, 20, 1});
    ASSERT_TRUE(Until([&] { return icons->GetAvailableIconsCount() == 7; }));
    engine::Preferences().SetInt("HAVE_XML_FROM_SERVER", 1); // normally set when the server's configuration arrives
    Hubrex::RegisterSceneInteractiveIcon(8);                 // no such icon
    Hubrex::RegisterSceneInteractiveIcon(7);
    world.Frame();
    EXPECT_EQ(world.FindAll<HXInteractiveIcon>().size(), 1u);
    // The icon has to fill the picture already in the scene and keep its scale of 20.
    EXPECT_TRUE(Until([&] { return picture->Object().IsActive() && picture->Object().LocalScale().x == 20; }));
    board->Object().Destroy();
    world.Frame();
    // No scene is really loaded. The event stands in for one, after the board is already gone.
    engine::Scenes().SceneLoaded.Raise("another");
    world.Frame();
    EXPECT_TRUE(world.FindAll<HXInteractiveIcon>().empty());
}
