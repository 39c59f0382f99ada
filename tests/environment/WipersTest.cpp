#include "cameras/CameraSettingsManager.h"
#include "environment/rain/RainSystem.h"
#include "environment/rain/ScreenDrop.h"
#include "levels/Mission.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(Wipers, TakeTheDropsOffTheWindscreen)
{
    Mission mission("level19");
    Weather::RainSystem& rain = *Weather::RainSystem::Instance();
    rain.customStormSteering = true;
    rain.screenDropLifeTime = 100;
    rain.SetStormPower(1);
    CameraSettingsManager::Instance().SetCurrentCamType(CameraType::Cabin);
    const auto seen = [&] {
        return std::ranges::count_if(mission.world.FindAll<Weather::GlassDrop>(), [](const auto& drop) { return !drop->IsFree(); });
    };
    mission.Wait(2);
    EXPECT_EQ(seen(), rain.rainOnGlassPoolSize);
    rain.SetStormPower(0); // no new ones
    mission.Wait(2);
    EXPECT_EQ(seen(), rain.rainOnGlassPoolSize);
    mission.Game().Vehicle->Get<WheeledVehicle>()->SetWipers(true);
    mission.Wait(2);
    EXPECT_LE(seen(), rain.rainOnGlassPoolSize * 2 / 3) << "in the corners some remain";
}

TEST(Rain, FallsBeforeThePlayerDrivesOff)
{
    Mission mission("level19");
    mission.world.Run(0.5f);
    EXPECT_EQ(mission.Game().GameState(), GameState::WaitingForPlayer);
    EXPECT_TRUE(std::ranges::any_of(mission.world.FindAll<Weather::ScreenDrop>(), [](const auto& drop) { return !drop->IsFree(); }));
}
