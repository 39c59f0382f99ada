#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/sprite/HitBox.h"
#include "levels/Mission.h"
#include "publisher/ads/adapters/NorvelBanner.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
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
/// On the screen, in pixels.
Bounds Seen(const HitBox& box, const Camera& camera)
{
    const Bounds bounds = box.WorldBounds();
    return Bounds::FromMinMax(camera.WorldToScreen(bounds.Min()), camera.WorldToScreen(bounds.Max()));
}

std::string CoveredButtons(Mission& mission)
{
    const Handle<NorvelBanner> adverts = NorvelBanner::Instance();
    const Bounds strip = Seen(*adverts->NorvelSmallBanner->Get<HitBox>(), *adverts->NorvelCamera);
    EXPECT_GT(strip.Size().y, 40) << "it can be read";
    std::string covered;
    int free = 0;
    for (const Handle<Button>& button : mission.world.Find("EndGameMenu")->FindAllBelow<Button>())
    {
        const Bounds place = Seen(*button->Get<HitBox>(), *DragObserver::Instance()->Cam);
        const Vector3 low = place.Min(), high = place.Max();
        const bool isWhole =
            low.x >= 0 && low.y >= 0 && high.x <= float(Screen::Current().width) && high.y <= float(Screen::Current().height);
        const bool isFree = low.y > strip.Max().y || high.x < strip.Min().x || low.x > strip.Max().x;
        isWhole&& isFree ? void(++free) : void(covered += button->Object().Name() + " ");
    }
    EXPECT_GE(free, 3);
    return covered;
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
        for (const Screen& shape : {Screen{1024, 768}, Screen{1280, 720}, Screen{1680, 720}})
        {
            Screen::Current() = shape;
            mission.Wait(5);
            EXPECT_EQ(CoveredButtons(mission), "") << shape.width << " x " << shape.height;
        }
    }
}
}
