/*
 * Plays the whole game against a local server and checks its promotion of other games: full-screen
 * pictures, strips, icons, films and the window with more games. A test first changes server
 * answers or preferences if it needs to, then starts the game, answers the consent question, and
 * taps or presses keys like a player. Results are read from the scene, from the addresses the game
 * tried to open and from what the server was asked or told. Preferences and stored pictures
 * outlast Quit, and many tests rely on that, because pictures of the start come from the third
 * start on. Waits for loading go through Until with a limit, while fixed waits cover delays that
 * belong to the behaviour under test.
 */
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/data/File.h"
#include "engine/net/HttpLimits.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/sprite/TextSprite.h"
#include "publisher/ads/AdServices.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/ads/adapters/NorvelBanner.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/analytics/PlayedServer.h"
#include "publisher/common/pictures/HXNewResourceManager.h"
#include "publisher/crosspromo/HXCrossPromoMechanism.h"
#include "publisher/crosspromo/HXCrossPromoProvider.h"
#include "publisher/crosspromo/HXVideoCard.h"
#include "publisher/crosspromo/icons/HXInteractiveIcon.h"
#include "publisher/crosspromo/moregames/AppBanner.h"
#include "publisher/crosspromo/moregames/AppIcon.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "services/ShowInMode.h"
#include "services/ads/AdManager.h"
#include "services/ads/AdvertIconPlacement.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"

namespace Trevalo
{
namespace
{
// Adds to the played game what these tests need: counting icons, tapping adverts, and turning
// opened addresses and server records into game ids that can be compared.
class OtherGames : public PlayedServer
{
protected:
    static engine::Handle<HXCrossPromoObject> Creative() { return HXCrossPromoMechanism::Instance()->crossPromoObj; }
    int Icons()
    {
        int count = 0;
        // Icon objects exist even while they show nothing, so they are counted by IsInUse, which
        // adds 0 or 1.
        for (const engine::Handle<HXInteractiveIcon>& icon : world->FindAll<HXInteractiveIcon>())
            count += icon->IsInUse();
        return count;
    }
    /// Ids of the games whose pages were opened since the last call.
    std::string Opened()
    {
        const std::string pages = publisher.Address("/games.html#");
        std::string games;
        // The exchange empties the list, so a page is reported once. Ids are joined without a
        // separator: two pages opened by one tap give an 18-character string that equals no single
        // id, and the comparison fails.
        for (const std::string& address : std::exchange(services.opened, {}))
            games += address.starts_with(pages) ? address.substr(pages.size()) : "not a game: " + address;
        return games;
    }
    /// Taps the full-screen advert, and returns the id of its game.
    std::string TapCreative(float x, float y)
    {
        std::string game;
        const engine::Living listener;
        // The handler lives as long as this call, so the click has to be raised before TapPixel
        // returns. A tap that hits no advert leaves the id empty.
        Creative()->ClickEvent.AddOwned(listener.Life(), [&](const HXShownCreative& shown) {
            game = shown.creative.Link.substr(shown.creative.Link.rfind('/') + 1, 9);
        });
        // Forgets pages opened earlier, so that a following Opened() speaks of this tap alone.
        services.opened.clear();
        TapPixel(x, y);
        return game;
    }
    /// Everything that the server was asked for or told, sorted, since the order of connections varies. Leaves out random game ids.
    std::vector<std::string> Told() const
    {
        std::vector<std::string> told;
        for (std::string line : Arrived(""))
        {
            // Shown and requested games are picked at random, so their nine-character ids become a
            // star: "displayed AA in 810200103 unrecognized 1 1" turns into "displayed AA in *
            // unrecognized 1 1". Clicks keep their ids, since the test knows what it tapped.
            const std::size_t game = line.find(" 8102001");
            if (game != line.npos && (line.starts_with("displayed") || line.starts_with("requested")))
                line.replace(game + 1, 9, "*");
            if (line.starts_with("requested")) // drops the number of earlier requests for that game
                line.resize(line.rfind(' '));
            // Compared after the id and the trailing number are gone, so this has to stay below
            // both replacements.
            const bool isOfTheStart = line == "requested AA in * unrecognized 1"; // missing if the tracker starts later
            if (!line.starts_with("displayed II") && !isOfTheStart)               // their number depends on the time
                told.push_back(line);
        }
        // A set, because how often an address is asked for may vary; the records above keep their
        // repetitions. Paths are cut at the query or at "com.", whichever comes first. If neither
        // occurs, both searches give npos and the path stays whole.
        std::set<std::string> asked;
        for (const std::string& path : publisher.Server().Asked())
            if (!path.ends_with(".jpg") && !path.starts_with("/trackcp/") && !path.starts_with("/tapped/"))
                asked.insert("asked " + path.substr(0, std::min(path.find('?'), path.find("com."))));
        told.insert(told.end(), asked.begin(), asked.end());
        std::ranges::sort(told);
        return told;
    }
    /// Id of the game whose video was fetched last.
    std::string Film() const
    {
        std::string game;
        // Later matches overwrite earlier ones. "/promotion/810200103_film.jpg" gives "810200103",
        // and with no film asked for the result is empty, which callers can poll for.
        for (const std::string& path : publisher.Server().Asked())
            if (path.ends_with("_film.jpg"))
                game = path.substr(path.rfind('/') + 1, 9);
        return game;
    }
    void AnswerConsents()
    {
        // A missing preference counts as 1, a first start. Once the answer is stored as 0, the
        // call returns without waiting, so tests can make it after any start. If the question
        // doesn't appear within five seconds, nothing is tapped.
        if (engine::Preferences().Int("HX_CONSENT_FIRST_START", 1) == 1 && Until([] { return IsOpen("Consent"); }, 5))
        {
            Tap({59, -10.5f}); // the switch for advertising
            Tap({43.5f, -42});
            EXPECT_TRUE(Until([] { return engine::Preferences().Int("HX_CONSENT_FIRST_START") == 0; }, 5)) << "the server has it";
        }
    }
    void TryAgainFromTheEndScreen()
    {
        StartMission();
        GameManager::Instance()->StartGame();
        Wait(0.5f);
        GameManager::Instance()->PlayEndGameAnimation();
        // A failed ASSERT leaves just this helper; the calling test goes on to its Quit.
        ASSERT_TRUE(Until([] { return GameManager::Instance()->GameState() == GameState::EndGameScreen; }, 20));
        Wait(3);
        EXPECT_FALSE(Creative()->IsDisplayed());
        Tap({59, -48}); // the buttons stand where the strip would be
        EXPECT_TRUE(Until([] { return GameManager::Instance()->GameState() != GameState::EndGameScreen; }, 5));
    }
    void Press(engine::Key key)
    {
        // The key stays down for a while and is then up for a while, so that frames pass in both
        // states and the game sees a press and a release.
        services.input->Hold(key);
        Wait(0.1f);
        services.input->Release(key);
        Wait(0.1f);
    }
    void PressEscape() { Press(engine::Key::Escape); }
    /// Pixels from the screen's centre, y up.
    void TapPixel(float x, float y) { Tap({x / 6, y / 6}); }
};
}

// One long walk through all kinds of adverts, ending with a comparison of everything the server
// was told. The order of steps matters: the numbers in those records come from what was shown
// before, and the last start needs the cache filled by the others.
TEST_F(OtherGames, TheWayFromTheThirdStartToTheWindow)
{
    for (int i = 0; i < 2; ++i)
    {
        Start();
        AnswerConsents();
        Wait(3);
        EXPECT_FALSE(Creative()->IsDisplayed()) << "start " << i;
        Quit();
    }
    // The question was answered in the loop, so it isn't waited for here.
    Start();
    ASSERT_TRUE(Until([] { return Creative()->IsDisplayed(HXCrossPromoCreativeType::rect); }, 10));
    // The picture has to ignore a tap at 0.8 seconds and accept one about half a second later.
    // Changing either wait moves the tap to the other side of that limit.
    Wait(0.8f);
    TapCreative(0, 0);
    EXPECT_EQ(Opened(), "") << "it has only just come: this was for what lay there before";
    Wait(0.5f);
    const std::string first = TapCreative(0, 0);
    EXPECT_EQ(Opened(), first);
    EXPECT_FALSE(Creative()->IsDisplayed());

    ASSERT_TRUE(Until([&] { return Icons() >= 3; }, 20));
    Wait(1);
    const std::vector<engine::Handle<HXInteractiveIcon>> icons = world->FindAll<HXInteractiveIcon>();
    // The greatest id is taken, so an icon whose id is still empty, which sorts first, loses
    // against one that has a game.
    const engine::Handle<HXInteractiveIcon> icon = *std::ranges::max_element(icons, {}, [](const auto& one) { return one->Appid; });
    const std::string small = icon->Appid;
    // The place counts in pixels from the lower left corner, while TapPixel counts from the
    // centre. An icon at x 100 is tapped at -540, which is -90 in scene units.
    TapPixel(float(icon->place.x) - 640, float(icon->place.y) - 360);
    EXPECT_EQ(Opened(), small);
    // The same icon object is reused: it has to come back into use with a different id.
    EXPECT_TRUE(Until([&] { return icon->IsInUse() && icon->Appid != small; }, 5)) << "the next one takes its place";

    EXPECT_TRUE(AdManager::IsMoreGamesAvailable());
    EXPECT_EQ(Hubrex::CountMoreGames(), 7);
    AdManager::ShowMoreGames();
    ASSERT_TRUE(Until([] { return IsOpen("MoreGames"); }, 20));
    EXPECT_TRUE(Until([&] { return Icons() == 0; }, 5)) << "the window lies over them";
    ASSERT_TRUE(Until([&] { return world->FindAll<HX::MoreGames::AppIcon>().size() >= 7; }, 5));
    // Positions are read further down, so the banner must have taken its room before that;
    // otherwise the tap would land where a game used to be.
    ASSERT_TRUE(Until([&] { return world->Find<HX::MoreGames::AppBanner>()->IsSetUp(); }, 20)) << "it pushes the games down";
    const auto games = world->FindAll<HX::MoreGames::AppIcon>();
    const auto baker = std::ranges::find(games, std::string("Night Baker"), [](const auto& game) { return game->App().title; });
    // The game is tapped once its frame is active. The end iterator is checked first, since the
    // wait dereferences it.
    ASSERT_TRUE(baker != games.end() && Until([&] { return (*baker)->appFrame->IsActive(); }, 20));
    Wait(1);
    Tap({(*baker)->Position().x, (*baker)->Position().y});
    EXPECT_EQ(Opened(), "810200101");
    const engine::Vector3 banner = world->Find<HX::MoreGames::AppBanner>()->Position();
    Tap({banner.x, banner.y});
    EXPECT_NE(Opened(), "");
    const engine::Vector3 cross = world->Find("MoreGames")->FindBelow("close")->Position();
    // The lowest game is dragged up to the height of the cross, so that the list scrolls and other
    // games pass beneath the cross. The factor 6 and the added 640 and 360 turn scene units into
    // pixels from the corner.
    const auto lowest = std::ranges::min(games, {}, [](const auto& game) { return game->Position().y; })->Position();
    services.input->TouchDown({640 + 6 * lowest.x, 360 + 6 * lowest.y}, 0);
    Wait(0.1f);
    services.input->TouchMove({640 + 6 * lowest.x, 360 + 6 * cross.y}, 0); // moves other games to where the cross is now
    Wait(0.1f);
    services.input->TouchUp(0);
    Wait(0.1f);
    // Games scrolled under the cross must not catch its touches: the hit test has to find the
    // cross on top.
    EXPECT_EQ(DragObserver::Instance()->HitTest({640 + 6 * cross.x, 360 + 6 * cross.y, 0})->Object().Name(), "close");

    const engine::Handle<HXCrossPromoProvider> provider = world->Find<HXCrossPromoProvider>();
    provider->CacheVideo("");
    provider->ShowVideoForCoin("");
    const engine::Handle<engine::SceneObject> countdown = world->Find<HXVideoCard>()->Object().FindBelow("countdown");
    // Text in the countdown is the sign that the film is running. Tapping while it still loads
    // would prove nothing about the film.
    ASSERT_TRUE(Until([&] { return !countdown->Get<engine::TextSprite>()->Text().empty(); }, 5));
    Wait(1.2f);
    TapPixel(0, 0);
    // Read after the film has started, when the last film fetched is the one on screen.
    const std::string film = Film();
    EXPECT_EQ(Opened(), film);

    StartMission();
    std::string strip;
    // The first mission ends with interval 0 and a strip, the second with interval 2 and a card in
    // the scene. The strip has to come first, because its id goes into the comparison below.
    for (const bool isCard : {false, true})
    {
        PluginAgents::RemotePrefsAgent::SetInt("PLAYS_INTERVAL_PER_MODE_" + engine::NameOf(Settings::Chosen().GameMode()), isCard ? 2 : 0);
        GameManager::Instance()->StartGame();
        Wait(0.5f);
        GameManager::Instance()->PlayEndGameAnimation();
        ASSERT_TRUE(Until([] { return GameManager::Instance()->GameState() == GameState::EndGameScreen; }, 20));
        if (isCard)
        {
            const engine::Handle<ShowInMode> cards = world->Find<ShowInMode>();
            ASSERT_TRUE(cards->IsShowing);
            const auto card = std::ranges::find_if(cards->objects, [](const auto& one) { return one.collider->Object().IsActive(); });
            ASSERT_NE(card, cards->objects.end());
            // The card stands in the scene, so its position goes through the camera to pixels from
            // the corner, and then to pixels from the centre for the tap.
            const engine::Vector3 at = DragObserver::Instance()->Cam->WorldToScreen(card->collider->Object().Position());
            Wait(3);
            TapPixel(at.x - 640, at.y - 360);
            // The id in the card's data may have blanks around it, but the opened address doesn't.
            EXPECT_EQ(Opened(), engine::Trim(card->appID));
        }
        else
        {
            ASSERT_TRUE(Until([] { return Creative()->IsDisplayed(HXCrossPromoCreativeType::banner); }, 10));
            Wait(3);
            strip = TapCreative(0, -330);
            EXPECT_NE(strip, "");
            EXPECT_EQ(Opened(), strip);
            // Also makes sure that the second strip has been reported, as two such lines are
            // expected below.
            EXPECT_TRUE(Until([&] { return Arrived("displayed AA bn").size() == 2; }, 5)) << "the next one takes its place";
            GameManager::Instance()->RestartLevel();
            Wait(3);
        }
    }
    // The list has to be in sorted order, as Told() sorts. Random ids appear in it through the
    // variables filled along the way, and the last two lines use min and max because either game
    // may have the smaller id.
    EXPECT_EQ(Told(), (std::vector<std::string>{"asked /configs/campaign.xml",
                                                "asked /configs/main.xml",
                                                "asked /geo/me",
                                                "asked /promotion/campaigns.json",
                                                "asked /promotion/icons.csv",
                                                "asked /rest/consent/getxml",
                                                "asked /rest/consent/saveuser",
                                                "asked /rest/consent/user/required/",
                                                "clicked AA bn " + strip + " END_SCREEN 3 1",
                                                "clicked AA in " + first + " unrecognized 1 1",
                                                "clicked AA mg Night Baker 0",
                                                "clicked AA vi " + film + " 1",
                                                "clicked II ii " + small + " 1 1",
                                                "consents given: [3]",
                                                "displayed AA bn * END_SCREEN 3 1",
                                                "displayed AA bn * END_SCREEN 3 1",
                                                "displayed AA in * unrecognized 1 1",
                                                "displayed AA mg 0",
                                                "displayed AA vi * 1",
                                                "installed",
                                                "requested AA bn * END_SCREEN 3",
                                                "requested AA bn * unrecognized 3",
                                                "requested AA in * auto 1",
                                                "tapped: " + std::min(first, strip),
                                                "tapped: " + std::max(first, strip)}));
    Quit();

    // With the server gone, icons can't be loaded anew, so what appears was stored by the earlier
    // starts.
    publisher.Server().Stop();
    Start();
    EXPECT_TRUE(Until([&] { return Icons() >= 3; }, 20)) << "they come from the cache";
}

TEST_F(OtherGames, APictureThatLiesReadyMayComeInAPauseAndAfterAMission)
{
    const std::string main = *engine::ReadText(publisher.Server().Folder() + "/configs/main.xml");
    // Takes the place of the opening tag and so repeats it. The three settings choose the own
    // pictures for a pause and by default, and set the interval at the end of a mission to 1.
    const std::string ads = "<config><AD_VARIANT_ON_PAUSE>AA</AD_VARIANT_ON_PAUSE><AD_VARIANT_DEFAULT>AA</AD_VARIANT_DEFAULT>"
                            "<END_GAME_AD_INTERVAL>1</END_GAME_AD_INTERVAL>";
    // The stored configuration has {server} where an address belongs. An answer set by hand needs
    // it filled in, or the game would have no usable addresses for the rest.
    publisher.Server().Set("/configs/main.xml",
                           {engine::ReplaceAll(engine::ReplaceAll(main, "<config>", ads), "{server}", publisher.Address(""))});
    const auto isReady = [] { return HXCrossPromoMechanism::Instance()->IsCachedInterstitial("DEFAULT"); };
    Start();
    AnswerConsents();
    // The picture must be ready before the pause, since it has one second to appear after the menu
    // opens.
    ASSERT_TRUE(Until(isReady, 20));
    StartMission();
    MenuManager::Instance().OpenMenu("PauseMenu");
    Wait(1);
    EXPECT_TRUE(Creative()->IsDisplayed());
    // Two presses are needed: the first closes the picture and leaves the game paused, the second
    // closes the pause menu.
    PressEscape();
    EXPECT_FALSE(Creative()->IsDisplayed());
    EXPECT_TRUE(GameManager::Instance()->IsPaused()) << "the key was for the picture";
    PressEscape();
    // Also waits for another picture, because the first one has been used up by the pause.
    ASSERT_TRUE(Until([&] { return isReady() && !GameManager::Instance()->IsPaused(); }, 20));
    GameManager::Instance()->StartGame();
    Wait(0.5f);
    GameManager::Instance()->PlayEndGameAnimation(GameResult::Failed);
    EXPECT_TRUE(Until([] { return Creative()->IsDisplayed(); }, 10));
}

TEST_F(OtherGames, NoneCoversTheQuestionOfTheFirstStart)
{
    // Brings the game to its third start, where a picture is due, with the question still
    // unanswered.
    for (int i = 0; i < 2; ++i)
    {
        Start();
        Quit(); // without answering the question
    }
    Start();
    ASSERT_TRUE(Until([] { return IsOpen("Consent"); }, 10));
    Wait(3);
    // Neither the picture of the start nor one asked for directly may appear while the question is
    // open.
    AdManager::ShowFullScreen("FROM_BACKGROUND");
    Wait(1);
    EXPECT_FALSE(Creative()->IsDisplayed() || AdManager::IsScreenTaken());
    AnswerConsents();
    // The held-back picture isn't lost: it follows once the question is answered.
    EXPECT_TRUE(Until([] { return Creative()->IsDisplayed(); }, 10));
}

TEST_F(OtherGames, AdsComeAlsoForWhoLeavesThatQuestionOpen)
{
    Start();
    ASSERT_TRUE(Until([] { return IsOpen("Consent"); }, 10));
    // Closes the question without an answer. The same request that is refused while the question
    // is open must now take the screen.
    PressEscape();
    Wait(1);
    AdManager::ShowFullScreen("FROM_BACKGROUND");
    EXPECT_TRUE(Until([] { return AdManager::IsScreenTaken(); }, 5));
}

TEST_F(OtherGames, IconsStandWhereTheMenuHasRoomInAnyWindow)
{
    for (int i = 0; i < 2; ++i) // at the first start, icons only come after a while
    {
        Start();
        AnswerConsents();
        if (i == 0)
            Quit();
    }
    ASSERT_TRUE(Until([&] { return Icons() >= 3; }, 20));
    // Compares the horizontal pixel positions of icons with those of the places meant for the
    // given menu. Sets make the order irrelevant, and a missing, extra or misplaced icon makes
    // them differ.
    const auto expectInRooms = [&](IconPlacementVariant menu) {
        std::set<int> rooms, icons;
        for (const engine::Handle<AdvertIconPlacement>& room : world->FindAll<AdvertIconPlacement>())
            if (room->iconVariant == menu)
                rooms.insert(int(DragObserver::Instance()->Cam->WorldToScreen(room->Position()).x));
        for (const engine::Handle<HXInteractiveIcon>& icon : world->FindAll<HXInteractiveIcon>())
            icons.insert(icon->place.x);
        EXPECT_EQ(icons, rooms) << engine::NameOf(menu) << " " << engine::Screen::Current().width;
    };
    // A high and a wide window, then the usual size. The empty one comes last so that the rest of
    // the test runs on the default screen.
    for (const engine::Screen window : {engine::Screen{800, 1000}, {1600, 700}, {}})
    {
        engine::Screen::Current() = window;
        Wait(0.1f);
        expectInRooms(IconPlacementVariant::MenuScenePlayMenu);
    }
    MenuManager::Instance().OpenMenu("CommonCurrencyEnoughMenu", true);
    EXPECT_TRUE(Until([&] { return Icons() == 0; }, 2)) << "over the darkened menu";
    MenuManager::Instance().CloseMenu("CommonCurrencyEnoughMenu", true);
    EXPECT_TRUE(Until([&] { return Icons() >= 3; }, 5));
    StartMission();
    GameManager::Instance()->PlayEndGameAnimation(GameResult::Failed);
    ASSERT_TRUE(Until([] { return IsOpen("EndGameMenu"); }, 20));
    // The end screen has room for a single icon, unlike the main menu with at least three.
    EXPECT_TRUE(Until([&] { return Icons() == 1; }, 5)) << "on the end screen";
    expectInRooms(IconPlacementVariant::GameSceneEndGameMenu);
}

TEST_F(OtherGames, IconsReturnToTheMenuThoughACampaignFileIsGone)
{
    // The main configuration still arrives, so the game gets ready although one of the files it
    // names is missing.
    publisher.Server().Set("/configs/campaign.xml", {.status = "404 Not Found"});
    engine::Preferences().SetInt("HX_FIRST_FIRST", 1); // at the first start, icons only come after a while
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return Hubrex::IsHubrexReady(); }, 10));
    MenuManager::Instance().OpenMenu("Levels");
    Wait(1);
    MenuManager::Instance().GoBack();
    EXPECT_TRUE(Until([&] { return Icons() >= 3; }, 10));
}

TEST_F(OtherGames, TheWindowMarksWhatThePlayerHas)
{
    const std::string main = *engine::ReadText(publisher.Server().Folder() + "/configs/main.xml");
    // Adds the address of the service that knows the player's games. It goes in before {server} is
    // replaced, so that the new entry is filled in as well.
    const std::string withInfo = engine::ReplaceAll(main, "</config>", "<app_info_server>{server}</app_info_server></config>");
    publisher.Server().Set("/configs/main.xml", {engine::ReplaceAll(withInfo, "{server}", publisher.Address(""))});
    // AnswerConsents isn't called in this test, as no question is expected with this country.
    publisher.Server().Set("/geo/me", {R"({"country": "US"})"}); // no consent is needed there
    // Sets what the server will say and asks for nothing itself. The argument is the inside of a
    // JSON array, so ids come with their quotes, separated by commas.
    const auto fetch = [&](const std::string& games) {
        publisher.Server().Set("/cpdev/read", {R"({"Ss": true, "Data": {"As": [)" + games + "]}}"});
    };
    const auto marked = [&] {
        std::set<std::string> games;
        // IsActiveSelf looks at the mark's own switch, whatever the state of the objects above it.
        for (const engine::Handle<HX::MoreGames::AppIcon>& game : world->FindAll<HX::MoreGames::AppIcon>())
            if (game->HasApp->IsActiveSelf())
                games.insert(game->App().title);
        return games;
    };
    fetch("\"810200101\"");
    Start();
    ASSERT_TRUE(Until([] { return Hubrex::AppIsInstalled("810200101") && Hubrex::CountMoreGames() == 7; }, 10));
    AdManager::ShowMoreGames();
    ASSERT_TRUE(Until([] { return IsOpen("MoreGames"); }, 20));
    EXPECT_EQ(marked(), std::set<std::string>{"Night Baker"});
    fetch("\"810200101\", \"810200103\"");
    // Coming back makes the game ask again which games the player has. The window stays open
    // meanwhile, so its marks have to change in place.
    world->SetPaused(true); // by the store's page
    world->SetPaused(false);
    EXPECT_TRUE(Until([&] { return marked() == std::set<std::string>{"Cone Garden", "Night Baker"}; }, 10));
}

TEST_F(OtherGames, TheWindowOpensOnlyWhereItWasAskedFor)
{
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return Hubrex::CountMoreGames() == 7; }, 10));
    AdManager::ShowMoreGames();
    // The window opens after its pictures have loaded. By then the player is in another menu,
    // where it must not appear, even after twenty seconds.
    MenuManager::Instance().OpenMenu("Levels"); // before the first picture has loaded
    Wait(20);
    EXPECT_FALSE(IsOpen("MoreGames"));
    MenuManager::Instance().GoBack();
    Wait(1);
    // The dropped request must not block a new one.
    AdManager::ShowMoreGames();
    EXPECT_TRUE(Until([] { return IsOpen("MoreGames"); }, 10));
}

TEST_F(OtherGames, AnUprightWindowShowsAllOfThem)
{
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return Hubrex::CountMoreGames() == 7; }, 10));
    AdManager::ShowMoreGames();
    ASSERT_TRUE(Until([] { return IsOpen("MoreGames") && engine::World::Current().Find<HX::MoreGames::AppBanner>()->IsSetUp(); }, 20));
    Wait(1);
    // Held across the change of size, so the same list is measured before and after its new
    // layout.
    const engine::HitBox& list = *world->Find("MoreGames")->FindBelow("list")->Get<engine::HitBox>();
    engine::Screen::Current() = {540, 900};
    // Two frames pass before measuring, to let the layout follow the new screen.
    Frame();
    Frame();
    // Three rows of 30 units. Seven games fit into them with three to a row.
    EXPECT_EQ(list.size.y, 90) << "three rows";
    // The screen size is shared state that would otherwise carry over to what runs next. An EXPECT
    // above, unlike an ASSERT, makes sure this line is reached.
    engine::Screen::Current() = {};
}

TEST_F(OtherGames, TheArrowKeysLeadToTheLastGameOfTheWindow)
{
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return Hubrex::CountMoreGames() == 7; }, 10));
    AdManager::ShowMoreGames();
    ASSERT_TRUE(Until([] { return IsOpen("MoreGames") && engine::World::Current().Find<HX::MoreGames::AppBanner>()->IsSetUp(); }, 20));
    Wait(2);
    for (int i = 0; i < 6; ++i) // the strip, three rows, and one press too many
    {
        Press(engine::Key::Down);
        Wait(1);
    }
    // The surplus press must not move the choice away from the last row, so Return opens the
    // seventh game.
    Press(engine::Key::Return);
    EXPECT_EQ(Opened(), "810200107");
}

TEST_F(OtherGames, AVideoGivesTheTouchesBack)
{
    Start();
    AnswerConsents();
    // NextVideo gives an optional that is empty until campaigns have loaded. It is dereferenced
    // below, so the test stops here if none comes.
    ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video).has_value(); }, 10));
    int ends = 0;
    const engine::Living listener;
    world->Only<CrossPromoAdsManager>()->VideoSuccessEvent.AddOwned(listener.Life(), [&] { ++ends; });
    EXPECT_TRUE(HXVideoCard::Play(*HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video)));
    // The film is left to run to its end without a key or a tap, and success has to be reported
    // exactly once by then.
    EXPECT_TRUE(Until([&] { return ends == 1; }, 30));
}

TEST_F(OtherGames, APictureGivesTheTouchesBackAlsoIfAnotherWasWantedMeanwhile)
{
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->IsCachedInterstitial("DEFAULT"); }, 10));
    // The second request comes while the first picture is still on its way or already there. A
    // single Escape must free the screen, so the requests may not add up to two pictures or two
    // claims on the touches.
    for (int i = 0; i < 2; ++i) // from the testers' screen, and on the return from another program
        world->Find<HXCrossPromoProvider>()->ShowAd("");
    Wait(0.1f);
    EXPECT_TRUE(AdManager::IsScreenTaken());
    PressEscape();
    EXPECT_FALSE(AdManager::IsScreenTaken());
}

TEST_F(OtherGames, AFilmThatNeverComesKeepsNobodyWaiting)
{
    // Each of the seven games has its film answered with silence, so whichever is picked never
    // arrives.
    for (char game = '1'; game <= '7'; ++game)
        publisher.Server().Set(std::string("/promotion/81020010") + game + "_film.jpg", {.isSilent = true});
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video).has_value(); }, 10));
    const engine::Handle<HXCrossPromoProvider> provider = world->Find<HXCrossPromoProvider>();
    std::string story;
    const engine::Living listener;
    provider->VideoWatchedWithSuccessEvent.AddOwned(listener.Life(), [&](int) { story += "reward "; });
    provider->VideoWatchingCaneceledEvent.AddOwned(listener.Life(), [&] { story += "cancelled "; });
    provider->CacheVideo("");
    provider->ShowVideoForCoin("");
    // The wait has to begin after the film was really asked for, or the free menu below would
    // prove nothing.
    ASSERT_TRUE(Until([&] { return !Film().empty(); }, 5));
    Wait(1);
    // The same spot opens the levels in other tests. It has to react here too, although a film is
    // pending.
    Tap({-66, -10.5f});
    EXPECT_TRUE(Until([] { return IsOpen("Levels"); }, 5)) << "the menu lies free";
    PressEscape();
    // One cancellation and no reward: leaving must neither pay the player nor report the end
    // twice.
    EXPECT_EQ(story, "cancelled ");

    provider->CacheVideo("");
    provider->ShowVideoForCoin("");
    ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->IsCachedInterstitial("DEFAULT"); }, 10));
    provider->ShowAd("");
    // The first round takes the old "cancelled " out of the story and moves the clock by 29
    // seconds. The second finds the story still empty and adds 2 more, and after these 31 seconds
    // the film has to be given up.
    for (const int seconds : {29, 2}) // after a longer wait, the player is doing something else
    {
        EXPECT_EQ(std::exchange(story, ""), seconds == 29 ? "cancelled " : "");
        services.clock->Advance(std::chrono::seconds(seconds));
        Wait(0.1f);
    }
    EXPECT_EQ(story, "cancelled ");
    EXPECT_TRUE(AdManager::IsScreenTaken()) << "by the picture that came meanwhile";
    // A film that never arrived must not be counted as shown.
    EXPECT_TRUE(Arrived("displayed AA vi").empty());
}

TEST_F(OtherGames, EveryFilmCanBeClosedInTheEnd)
{
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video).has_value(); }, 10));
    HXShownCreative film = *HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video);
    // The film claims to last an hour and to allow closing only at its end, so neither can be what
    // lets the player out. The change is made to a copy, and the stored campaigns keep their
    // values.
    film.creative.videoDuration = film.creative.videoExitTime = 3600;
    std::string story;
    const engine::Living listener;
    const engine::Handle<CrossPromoAdsManager> player = world->Only<CrossPromoAdsManager>();
    player->VideoShownEvent.AddOwned(listener.Life(), [&] { story += "shown "; });
    player->VideoCloseEvent.AddOwned(listener.Life(), [&] { story += "closed "; });
    EXPECT_TRUE(HXVideoCard::Play(film));
    ASSERT_TRUE(Until([&] { return !story.empty(); }, 5));
    // The first Escape goes down 29 seconds after the film appeared and must do nothing. With the
    // 0.2 seconds of that press and one more second, the next goes down at about 30.2 and must
    // close it. The limit therefore lies between the two.
    Wait(29);
    PressEscape();
    EXPECT_EQ(story, "shown ");
    Wait(1);
    PressEscape();
    EXPECT_EQ(story, "shown closed ");
}

TEST_F(OtherGames, AFilmInPlaceOfAPictureComesUnpreparedAndGoesWithItsCampaign)
{
    // The handle doubles as the answer: it is empty until the provider exists.
    const auto hasStarted = [&] { return world->Find<HXCrossPromoIVProvider>(); };
    Start();
    AnswerConsents();
    // The result isn't needed here. The test goes on when the provider has appeared in the world.
    Hubrex::Instance()->platformHubrex->ads->providers->ContainsKey("AAV");
    ASSERT_TRUE(Until([&] { return hasStarted() && HXCrossPromoMechanism::Instance()->IsAfterInitialization; }, 10));
    const engine::Handle<HXCrossPromoIVProvider> provider = hasStarted();
    // Shown without a CacheInterstitial call before it, which is the unprepared case.
    EXPECT_TRUE(provider->ShowAd(""));
    ASSERT_TRUE(Until([] { return AdManager::IsScreenTaken(); }, 5));
    Wait(6);
    PressEscape();
    provider->CacheInterstitial("");
    EXPECT_TRUE(provider->IsInterstitialCached());
    // A well-formed answer without campaigns takes the earlier ones away, unlike an answer that
    // can't be read. What the provider had ready a moment ago must then no longer be offered.
    publisher.Server().Set("/promotion/campaigns.json", {"{}"});
    HXCrossPromoMechanism::Instance()->RefreshConfig(publisher.Address("/promotion/campaigns.json"));
    ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->IsAfterInitialization; }, 10));
    EXPECT_FALSE(provider->IsInterstitialCached() || provider->ShowAd(""));
}

TEST_F(OtherGames, TheKeyThatClosesAFilmDoesntLeaveTheEndScreenToo)
{
    const auto next = [] { return HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video); };
    Start();
    AnswerConsents();
    // The film is closed once over the main menu and once over the end screen, which also listens
    // to Escape.
    for (const bool isAfterMission : {false, true})
    {
        if (isAfterMission)
        {
            StartMission();
            GameManager::Instance()->PlayEndGameAnimation();
            ASSERT_TRUE(Until([] { return IsOpen("EndGameMenu"); }, 20));
        }
        ASSERT_TRUE(Until([&] { return next().has_value(); }, 10));
        EXPECT_TRUE(HXVideoCard::Play(*next()));
        ASSERT_TRUE(Until([] { return AdManager::IsScreenTaken(); }, 5));
        // Escape closes the film after this wait; pressed earlier, it might be ignored.
        Wait(6);
        PressEscape();
        EXPECT_FALSE(AdManager::IsScreenTaken());
    }
    // The press was used up by the film, so the menu beneath must still be open.
    EXPECT_TRUE(IsOpen("EndGameMenu"));
}

TEST_F(OtherGames, ThePictureOfTheStartComesSoonOrNextTime)
{
    for (int i = 0; i < 2; ++i)
    {
        Start();
        AnswerConsents();
        Quit();
    }
    const std::string folder = publisher.Server().Folder() + "/promotion";
    // Half a second of delay leaves a gap in which the picture is due but hasn't arrived. The test
    // needs it to move the clock in between.
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (const std::string name = file.path().filename(); name.find("_box") != name.npos)
            publisher.Server().Set("/promotion/" + name, {.body = *engine::ReadText(file.path()), .delay = std::chrono::milliseconds(500)});
    for (const bool isLate : {true, false})
    {
        Start();
        // Set while the picture of the start is awaited. Moving the clock before that would come
        // too early to count as lateness.
        ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->FirstInterstitialOn; }, 10));
        if (isLate)
            services.clock->Advance(std::chrono::seconds(31));
        // In the late round, 31 seconds pass before the picture arrives, so the flag is dropped
        // and nothing is shown. The next start, without the jump, has to show it.
        EXPECT_TRUE(
            Until([&] { return isLate ? !HXCrossPromoMechanism::Instance()->FirstInterstitialOn : Creative()->IsDisplayed(); }, 10));
        EXPECT_EQ(Creative()->IsDisplayed(), !isLate);
        Quit();
    }
}

TEST_F(OtherGames, ThePictureOfTheStartAlsoComesWithoutACampaignFile)
{
    const std::string main = *engine::ReadText(publisher.Server().Folder() + "/configs/main.xml");
    // Removing the name leaves an entry that leads to no campaign file, while the rest of the
    // configuration stays valid.
    publisher.Server().Set("/configs/main.xml",
                           {engine::ReplaceAll(engine::ReplaceAll(main, "campaign.xml", ""), "{server}", publisher.Address(""))});
    // One start is already on record, so the two below count as the second and the third.
    engine::Preferences().SetInt("HX_NUMBER_OF_STARTS", 1);
    Start();
    AnswerConsents();
    Quit();
    Start();
    EXPECT_TRUE(Until([] { return Creative()->IsDisplayed(); }, 5));
}

TEST_F(OtherGames, ANewConfigurationLeavesTheStripAtTheEndScreen)
{
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return Hubrex::IsHubrexReady(); }, 10));
    StartMission();
    GameManager::Instance()->StartGame();
    GameManager::Instance()->PlayEndGameAnimation();
    ASSERT_TRUE(Until([] { return Creative()->IsDisplayed(HXCrossPromoCreativeType::banner); }, 20));
    bool hasArrived = false;
    const engine::Living listener;
    Hubrex::RefreshConfigSuccessEvent.AddOwned(listener.Life(), [&] { hasArrived = true; });
    Hubrex::RefreshConfig();
    // Without this, the check could pass simply because the new configuration hadn't arrived.
    ASSERT_TRUE(Until([&] { return hasArrived; }, 10));
    Wait(1);
    EXPECT_TRUE(Creative()->IsDisplayed(HXCrossPromoCreativeType::banner));

    // The strip gives way when a picture is announced. When that picture then fails, the strip has
    // to return, though no picture was ever closed.
    HXCrossPromoMechanism::InterstitialWillShowEvent.Raise(); // if the player's consent has arrived only now
    Frame();
    HXCrossPromoMechanism::Instance()->Interstitial.FailEvent.Raise("DEFAULT");
    Wait(1);
    EXPECT_TRUE(Hubrex::IsBannerVisible()) << "it made room for a picture that failed";
}

TEST_F(OtherGames, ThePictureOfTheStartAndTheAdOfAReturnDontLieOnEachOther)
{
    for (int i = 0; i < 2; ++i)
    {
        Start();
        AnswerConsents();
        Wait(1);
        Quit();
    }
    const auto isOwnAdvertThere = [] { return NorvelBanner::Instance()->NorvelScreen->IsActive(); };
    // Both orders are tried: whichever advert is there first must keep the other away.
    for (const bool isPictureFirst : {true, false})
    {
        // The path contains an id of this installation, so it is looked up among the earlier
        // requests. Four seconds of delay let the game come back from the other program before
        // consent is known.
        if (!isPictureFirst) // the picture then waits for the player's consent, which the server sends late
            for (const std::string& path : publisher.Server().Asked())
                if (path.starts_with("/rest/consent/user/required/"))
                    publisher.Server().Set(path, {.body = R"({"obj": {"userActiveGivenTypes": [3]}})", .delay = std::chrono::seconds(4)});
        Start();
        ASSERT_TRUE(Until([=] { return isPictureFirst ? Creative()->IsDisplayed() : Hubrex::IsHubrexReady(); }, 10));
        world->SetPaused(true); // by another program
        // Forty seconds away are enough for an advert on the return.
        services.clock->Advance(std::chrono::seconds(40));
        world->SetPaused(false);
        Wait(2);
        EXPECT_EQ(isOwnAdvertThere(), !isPictureFirst);
        // The late picture gets its chance first: consent has arrived and two more seconds pass
        // before the check that it stays away.
        ASSERT_TRUE(Until([] { return ConsentManager::Instance()->IsAnswerKnown(); }, 10));
        Wait(2);
        EXPECT_EQ(Creative()->IsDisplayed(), isPictureFirst);
        Quit();
    }
}

TEST_F(OtherGames, TheAdOfAReturnDoesntFollowIntoAMission)
{
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return Hubrex::IsHubrexReady(); }, 10));
    // One second of delay keeps the advert waiting long enough for the player to enter a mission
    // in the meantime.
    publisher.Server().Set("/promotion/campaigns.json", {.body = "{}", .delay = std::chrono::seconds(1)}); // the ad waits for the campaigns
    world->SetPaused(true);
    services.clock->Advance(std::chrono::minutes(20));
    world->SetPaused(false);
    StartMission();
    // The pause menu is a place where adverts may appear, so the one from the return might slip in
    // here.
    MenuManager::Instance().OpenMenu("PauseMenu");
    ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->IsAfterInitialization; }, 10));
    // Counted from the arrival of the campaigns, when the waiting advert would come.
    Wait(3);
    EXPECT_FALSE(AdManager::IsScreenTaken());
}

TEST_F(OtherGames, TheKeptPictureOfAHighWindowIsNoneForAWideOne)
{
    // The single picture on offer is upright: 640 / 960 is 0.667.
    publisher.Server().Set("/promotion/campaigns.json", {R"({"campaigns": [{"name": "DEFAULT", "applications": [["810200101",
        [[100, [[0.667, 960, 640, ")" + publisher.Address("/promotion/810200101_box.jpg") +
                                                         R"("]], 2]], 0, 1, "", 1]]}]})"});
    for (int i = 0; i < 2; ++i)
    {
        Start();
        AnswerConsents();
        // Puts an upright picture of the same shape, 64 by 96, into the store as if an earlier
        // start had kept it. The check at the end is that a picture comes on the wide screen, not
        // which one.
        HXNewResourceManager::AddResourceAsObject("HXCPFIRST_810200101", std::make_shared<engine::Texture>(64, 96));
        Wait(1);
        Quit();
    }
    Start();
    EXPECT_TRUE(Until([] { return Creative()->IsDisplayed(); }, 10));
}

TEST_F(OtherGames, ALoginPageReplacesNothing)
{
    const auto hasFilm = [] { return HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video).has_value(); };
    Start();
    ASSERT_TRUE(Until(hasFilm, 10));
    publisher.Server().Set("/promotion/campaigns.json", {.body = "<html>Welcome to our hotel</html>"});
    const engine::Handle<HXCrossPromoMechanism> mechanism = HXCrossPromoMechanism::Instance();
    mechanism->RefreshConfig(publisher.Address("/promotion/campaigns.json"));
    // A refresh clears the flag at once, so the next wait really waits for the new answer to be
    // handled.
    EXPECT_FALSE(mechanism->IsAfterInitialization);
    ASSERT_TRUE(Until([&] { return mechanism->IsAfterInitialization; }, 10));
    // Campaigns loaded before have to survive an answer that isn't JSON.
    EXPECT_TRUE(hasFilm());
}

TEST_F(OtherGames, NothingIsMissingOrWaitsWithoutAServer)
{
    engine::LoopbackServer silent, breaksOff, dripping;
    // Three ways to fail: no answer at all, an answer that stops 100 bytes short, and one that
    // arrives with pauses of 50 milliseconds.
    silent.answer = [](const std::string&) { return engine::LoopbackServer::Answer{.isSilent = true}; };
    breaksOff.answer = [](const std::string&) { return engine::LoopbackServer::Answer{.body = "{\"a\": [", .missing = 100}; };
    dripping.answer = [](const std::string&) {
        return engine::LoopbackServer::Answer{.body = "<config>", .pause = std::chrono::milliseconds(50)};
    };
    int soonest = 0;
    for (const std::string& address :
         {std::string(), std::string("http://127.0.0.1:1"), silent.Address(""), breaksOff.Address(""), dripping.Address("")})
    {
        UseServers(address);
        // Marks the question as answered, since no server is there to accept an answer and the
        // dialog would cover the menu.
        engine::Preferences().SetInt("HX_CONSENT_FIRST_START", 0);
        for (int i = 0; i < 2; ++i)
        {
            const int before = frames;
            const auto begin = std::chrono::steady_clock::now();
            Start();
            const int needed = frames - before;
            // Set by the first start and kept afterwards. If that one took 40 frames, each later
            // start must take exactly 40, whatever its server does.
            soonest = soonest == 0 ? needed : soonest;
            EXPECT_EQ(needed, soonest) << address;
            // A start that waits within a frame would take as long as a request that nobody answers.
            EXPECT_LT(std::chrono::steady_clock::now() - begin, engine::HttpLimits().time) << address;
            Wait(2);
            // Without a server the advert object may not exist, so the handle is tested before it
            // is used.
            EXPECT_FALSE(Creative() && Creative()->IsDisplayed());
            EXPECT_EQ(Icons(), 0);
            EXPECT_FALSE(AdManager::IsMoreGamesAvailable());
            Tap({-66, -10.5f});
            EXPECT_TRUE(Until([] { return IsOpen("Levels"); }, 5)) << address;
            // Done once for each address, on the second start.
            if (i == 1)
                TryAgainFromTheEndScreen();
            Quit();
        }
    }
    // Proves that the game really turned to these servers; without requests, the checks above
    // would pass for nothing.
    EXPECT_GT(silent.Asked().size(), 2u);
    EXPECT_GT(breaksOff.Asked().size(), 2u);
}

TEST_F(OtherGames, ABadAnswerBlocksNoTouch)
{
    // One body serves both requests. For JSON it is half a million open brackets, enough to
    // exhaust the stack of a parser that recurses without a limit. For the list of icons it has
    // names that lead out of a folder.
    const engine::LoopbackServer::Answer nonsense{.body =
                                                      std::string(500'000, '[') + "\"../../x\",,,,,\n../a,../b,../c,1,1,../d,../e,9,\n"};
    const engine::LoopbackServer::Answer silent{.isSilent = true}, breaksOff{.body = "{\"campaigns\": [", .missing = 100};
    // The nonsense is repeated so that it is still there at the third start. Silence and the
    // broken answer then meet a game that already shows ads.
    for (const engine::LoopbackServer::Answer& answer : {nonsense, nonsense, nonsense, silent, breaksOff}) // ads begin at the third start
    {
        for (const char* path : {"/promotion/campaigns.json", "/promotion/icons.csv"})
            publisher.Server().Set(path, answer);
        Start();
        AnswerConsents();
        Wait(3);
        EXPECT_FALSE(Creative()->IsDisplayed());
        Tap({-66, -10.5f});
        EXPECT_TRUE(Until([] { return IsOpen("Levels"); }, 5));
        Quit();
    }
    // A file with a one-letter name anywhere below the game's folder would mean that a name from
    // the answer was used as a path. Folders are compared with 0, which the name of a listed entry
    // never has, so they pass.
    for (const auto& file : std::filesystem::recursive_directory_iterator(services.folder / ""))
        EXPECT_NE(file.path().filename().string().size(), file.is_regular_file() ? 1u : 0u) << file.path(); // "a" to "e" and "x"
}
}
