/*
 * Checks the layout of the end screen while an advertising strip is shown, and when the strip may
 * be visible at all. The helpers turn the bounds of strip and buttons into screen pixels, since
 * each is drawn by its own camera, and return the offenders as text, so that an empty text means
 * success and a failure names the culprits. The first test goes through results and screen shapes,
 * the second through windows that open above the end screen.
 */
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/TextSprite.h"
#include "levels/Mission.h"
#include "publisher/ads/adapters/NorvelBanner.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "services/ShowInMode.h"
#include "services/ads/AdManager.h"
#include "ui/input/Button.h"
#include "ui/input/DragObserver.h"

#include <gtest/gtest.h>

#include <cstdlib>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Bounds on the screen in pixels.
Bounds Seen(const HitBox& box, const Camera& camera)
{
    const Bounds bounds = box.WorldBounds();
    return Bounds::FromMinMax(camera.WorldToScreen(bounds.Min()), camera.WorldToScreen(bounds.Max()));
}

// Returns the names of the buttons that reach beyond the screen or meet the strip, each followed
// by a space. It also fails the test by itself if fewer than leastFree buttons are usable, since
// an empty answer would otherwise be given for a window without buttons.
std::string CoveredButtons(SceneObject& window, int leastFree)
{
    const Handle<NorvelBanner> adverts = NorvelBanner::Instance();
    const Bounds strip = Seen(*adverts->NorvelSmallBanner->Get<HitBox>(), *adverts->NorvelCamera);
    EXPECT_GT(strip.Size().y, 40) << "it can be read";
    std::string covered;
    int free = 0;
    for (const Handle<Button>& button : window.FindAllBelow<Button>())
    {
        const Bounds place = Seen(*button->Get<HitBox>(), *DragObserver::Instance()->Cam);
        const Vector3 low = place.Min(), high = place.Max();
        const bool isWhole =
            low.x >= 0 && low.y >= 0 && high.x <= float(Screen::Current().width) && high.y <= float(Screen::Current().height);
        // To be free, a button must lie wholly above the strip or wholly to one side of it;
        // touching edges count as covered.
        const bool isFree = low.y > strip.Max().y || high.x < strip.Min().x || low.x > strip.Max().x;
        // The casts to void give both branches one type, as one counts and the other appends.
        isWhole&& isFree ? void(++free) : void(covered += button->Object().Name() + " ");
    }
    EXPECT_GE(free, leastFree);
    return covered;
}

// Returns the pairs of texts that overlap in the window. Each text is compared with those read
// before it, so a pair is named once.
std::string TextsThatTouch(SceneObject& window)
{
    std::vector<std::pair<std::string, Bounds>> read;
    std::string found;
    for (const Handle<TextSprite>& text : window.FindAllBelow<TextSprite>())
    {
        Bounds place = text->WorldBounds();
        // Texts may lie at different depths and still cover each other for the viewer, so depth is
        // taken out of the comparison.
        place.center.z = 0;
        place.extents.y += 0.7f; // lines need some space between them
        for (const auto& [other, taken] : read)
            if (place.Intersects(taken))
                found += other + " and " + text->Text() + ", ";
        if (!text->Text().empty())
            read.emplace_back(text->Text(), place);
    }
    return found;
}
}

TEST(EndScreen, MakesRoomForAStrip)
{
    for (const GameResult result : {GameResult::Finished, GameResult::Failed})
    {
        Mission mission("level01");
        AdManager::InitStatic();
        AdManager::Init();
        Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"BANNER_VARIANT_END_SCREEN", "NV"}});
        mission.Start();
        mission.Game().PlayEndGameAnimation(result);
        ASSERT_TRUE(mission.RunUntil([] { return AdManager::IsBannerVisible(); }, 20));
        // The proportions run from 4:3 (1024 / 768 = 1.33) over 16:9 (1.78) to a very wide 2.33,
        // as the room beside and above the strip differs with them.
        for (const Screen& shape : {Screen{1024, 768}, Screen{1280, 720}, Screen{1680, 720}})
        {
            Screen::Current() = shape;
            mission.Wait(5);
            EXPECT_EQ(CoveredButtons(*mission.world.Find("EndGameMenu"), 3), "") << shape.width << " x " << shape.height;
            EXPECT_EQ(TextsThatTouch(*mission.world.Find("EndGameMenu")), "");
        }
        // Taken before the strip goes away. If the layout closed the gap at once, a second tap at
        // the same spot could hit another button.
        const Handle<Button> button = mission.world.Find("EndGameMenu")->FindAllBelow<Button>().front();
        const Vector3 place = button->Position();
        NorvelBanner::Instance()->HideSmallBanner(); // as a tap does
        mission.Wait(1);
        EXPECT_FALSE(AdManager::IsBannerVisible());
        EXPECT_EQ(button->Position(), place) << "nothing slides under the pointer";
    }
}

TEST(EndScreen, NoStripLiesOverTheButtonsOfAWindowAboveIt)
{
    Mission mission("level01");
    AdManager::InitStatic();
    AdManager::Init();
    Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"BANNER_VARIANT_END_SCREEN", "NV"}});
    mission.Start();
    mission.Game().PlayEndGameAnimation();
    ASSERT_TRUE(mission.RunUntil([] { return AdManager::IsBannerVisible(); }, 20));
    for (const char* name : {"EndScreenCurrencyEnoughMenu", "EndScreenCurrencyNotEnoughMenu", "CongratulationsCurrencyPurchase",
                             "CongratulationsMenu", "GameMode", "RatePopup", "Loading"})
    {
        MenuManager::Instance().OpenMenu(name);
        mission.Wait(1);
        mission.world.SetPaused(true); // by another program
        mission.world.SetPaused(false);
        mission.Wait(3);
        // A window may hide the strip or keep it; just where it is kept must at least one button
        // be whole and free.
        if (AdManager::IsBannerVisible())
            EXPECT_EQ(CoveredButtons(*mission.world.Find(name), 1), "") << name;
        MenuManager::Instance().CloseMenu(name);
        mission.Wait(3);
        EXPECT_TRUE(AdManager::IsBannerVisible()) << "back after " << name;
    }
    const Handle<ShowInMode> cards = mission.world.Find<ShowInMode>();
    // The strip is hidden by hand before the card comes up, so the check below shows that the
    // return from a pause does not bring it back.
    AdManager::HideBanner();
    cards->ShowElement();
    mission.world.SetPaused(true); // another program is in front
    mission.world.SetPaused(false);
    mission.Wait(3);
    EXPECT_FALSE(AdManager::IsBannerVisible()) << "over the card";
    MenuManager::Instance().OpenMenu("Loading");
    mission.Wait(3);
    EXPECT_FALSE(cards->IsShowing) << "the next mission begins with a talk";
}
}
