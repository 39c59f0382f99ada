/*
 * Plays whole starts of the game against a test server and checks when advertising for other games
 * appears, what a tap on it opens, and that the game stays usable when the server is absent or
 * sends nonsense. The fixture adds helpers for counting icons, recognising the opened page and
 * answering the consent window. Start and Quit enclose one run, and what is shown depends on how
 * many runs came before, hence the loops.
 */
#include "ads/game/AdManager.h"
#include "analytics/PlayedServer.h"
#include "crosspromo/HXCrossPromoMechanism.h"
#include "crosspromo/HXVideoCard.h"
#include "crosspromo/icons/HXInteractiveIcon.h"
#include "sdk/facade/Hubrex.h"

namespace Trevalo
{
namespace
{
class OtherGames : public PlayedServer
{
protected:
    static engine::Handle<HXCrossPromoObject> Creative() { return HXCrossPromoMechanism::Instance()->crossPromoObj; }
    int Icons()
    {
        int count = 0;
        // FindAll may also return icons that are not in use, so just those in use add 1.
        for (const engine::Handle<HXInteractiveIcon>& icon : world->FindAll<HXInteractiveIcon>())
            count += icon->IsInUse();
        return count;
    }
    /// The page of a game in `GAMES`.
    bool HasOpenedPage() const
    {
        // Looks at the latest page alone, and tests for empty first because back() needs an
        // element.
        return !services.opened.empty() && services.opened.back().find("/games.html#8102001") != std::string::npos;
    }
    void AnswerConsents()
    {
        // Taps only if the window appears within the time, so a start without the question simply
        // goes on.
        if (Until([] { return IsOpen("Consent"); }, 5))
            Tap({43.5f, -42});
    }
    /// Pixels from the middle, y up.
    void TapPixel(float x, float y) { Tap({x / 6, y / 6}); }
};
}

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
    Start();
    ASSERT_TRUE(Until([] { return Creative()->IsDisplayed(HXCrossPromoCreativeType::rect); }, 10));
    TapPixel(0, 0);
    EXPECT_TRUE(HasOpenedPage());
    EXPECT_FALSE(Creative()->IsDisplayed());

    ASSERT_TRUE(Until([&] { return Icons() >= 3; }, 20));
    Wait(1);
    // Forgets the page opened by the picture, which would otherwise satisfy the next check without
    // any new tap.
    services.opened.clear();
    const HXInteractiveIconPlace place = world->FindAll<HXInteractiveIcon>().front()->place;
    // The place counts from a corner and TapPixel from the middle: (740, 410) becomes (100, 50).
    TapPixel(float(place.x) - 640, float(place.y) - 360);
    EXPECT_TRUE(HasOpenedPage());

    EXPECT_TRUE(AdManager::IsMoreGamesAvailable());
    AdManager::ShowMoreGames();
    ASSERT_TRUE(Until([] { return IsOpen("MoreGames"); }, 20));
    EXPECT_TRUE(Until([&] { return Icons() == 0; }, 5)) << "the window lies over them";
    services.opened.clear();
    Tap({-60, -15});
    EXPECT_TRUE(HasOpenedPage());
    EXPECT_EQ(Arrived("refused"), std::vector<std::string>());
}

TEST_F(OtherGames, AVideoGivesTheTouchesBack)
{
    Start();
    AnswerConsents();
    ASSERT_TRUE(Until([] { return HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video).has_value(); }, 10));
    int ends = 0;
    // Declared after the counter and so destroyed before it, which ends the subscription while the
    // counter it refers to still exists.
    const engine::Living listener;
    world->Only<CrossPromoAdsManager>()->VideoSuccessEvent.AddOwned(listener.Life(), [&] { ++ends; });
    EXPECT_TRUE(HXVideoCard::Play(*HXCrossPromoMechanism::Instance()->NextVideo(HXCrossPromoCreativeType::video)));
    EXPECT_TRUE(Until([&] { return ends == 1; }, 30));
}

TEST_F(OtherGames, NothingIsMissingWithoutAServer)
{
    UseServers("http://127.0.0.1:1");
    // Goes one start beyond the third, at which the picture would appear with a server.
    for (int i = 0; i < 4; ++i)
    {
        Start();
        Wait(2);
        EXPECT_FALSE(Creative()->IsDisplayed());
        EXPECT_EQ(Icons(), 0);
        EXPECT_FALSE(AdManager::IsMoreGamesAvailable());
        Quit();
    }
}

TEST_F(OtherGames, NonsenseBlocksNoTouch)
{
    // Both files get the same text: brackets nested half a million deep, then rows with empty
    // fields and odd paths.
    for (const char* path : {"/promotion/campaigns.json", "/promotion/icons.csv"})
        publisher.Server().Set(path, {.body = std::string(500'000, '[') + "\"../../x\",,,,,\n../a,../b,../c,1,1,../d,../e,9,\n"});
    for (int i = 0; i < 3; ++i)
    {
        Start();
        AnswerConsents();
        Wait(3);
        EXPECT_FALSE(Creative()->IsDisplayed());
        // Must reach the menu beneath: an invisible advertisement lying over it would swallow the
        // tap, and "Levels" would not open.
        Tap({-66, -10.5f});
        EXPECT_TRUE(Until([] { return IsOpen("Levels"); }, 5));
        Quit();
    }
}
}
