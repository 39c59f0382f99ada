/*
 * Steers the rain of level19 through the RainSystem instance and watches its drops. Drops are
 * pooled, so a test asks which ones aren't free instead of how many exist. Lifetimes and delays
 * are set so that only the thing under test can change the result. The last test needs no mission
 * and checks the volumes by themselves.
 */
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
    // Far longer than the six seconds of the test, so drops that vanish were wiped off and didn't
    // run out.
    rain.screenDropLifeTime = 100;
    rain.SetStormPower(1);
    CameraSettingsManager::Instance().SetCurrentCamType(CameraType::Cabin);
    const auto seen = [&] {
        return std::ranges::count_if(mission.world.FindAll<Weather::GlassDrop>(), [](const auto& drop) { return !drop->IsFree(); });
    };
    mission.Wait(2);
    EXPECT_EQ(seen(), rain.rainOnGlassPoolSize);
    rain.SetStormPower(0); // no new drops
    mission.Wait(2);
    // Two seconds without new drops or wipers must change nothing. Otherwise the check after the
    // wipers would prove little.
    EXPECT_EQ(seen(), rain.rainOnGlassPoolSize);
    mission.Game().Vehicle->Get<WheeledVehicle>()->SetWipers(true);
    mission.Wait(2);
    EXPECT_LE(seen(), rain.rainOnGlassPoolSize * 2 / 3) << "in the corners some remain";
}

// Start is never called here, so the mission still waits for its player.
TEST(Rain, FallsBeforeThePlayerDrivesOff)
{
    Mission mission("level19");
    mission.world.Run(0.5f);
    EXPECT_EQ(mission.Game().GameState(), GameState::WaitingForPlayer);
    EXPECT_TRUE(std::ranges::any_of(mission.world.FindAll<Weather::ScreenDrop>(), [](const auto& drop) { return !drop->IsFree(); }));
}

TEST(Rain, StormsComeAndGo)
{
    Mission mission("level19");
    Weather::RainSystem& rain = *Weather::RainSystem::Instance();
    int ended = 0;
    rain.StormEnded.Add([&] { ++ended; });
    rain.screenDropLifeTime = 1;
    rain.nextStormDelay = 3;
    rain.stormTime = 1;
    rain.stormCurve = {0, 1, 0};
    mission.Start();
    // Comes after the times are set and the mission has started, so that the first delay is
    // counted from here.
    rain.Reset();
    const auto rains = [&] {
        return std::ranges::any_of(mission.world.FindAll<Weather::ScreenDrop>(), [](const auto& drop) { return !drop->IsFree(); });
    };
    for (int storm = 1; storm <= 2; ++storm)
    {
        // In the first round it is dry at 2.9 s, the storm runs from 3 to 4, 3.6 falls within it
        // and at 4.1 it has ended. Drops live for one second, so the old ones are gone before the
        // next dry check.
        mission.Wait(2.9f);
        EXPECT_FALSE(rains());
        mission.Wait(0.7f);
        EXPECT_TRUE(rains());
        mission.Wait(0.5f);
        EXPECT_EQ(ended, storm);
    }
}

TEST(Rain, ItsSoundsTakeOverFromOneAnother)
{
    struct Case
    {
        float stormPower, volumes[3];
    };
    // Without a storm all three are silent. Otherwise one layer has the full volume, and a power
    // of 1 stays with the last layer instead of running past it.
    for (const Case& c : {Case{0, {0, 0, 0}}, Case{0.2f, {1, 0, 0}}, Case{0.5f, {0, 1, 0}}, Case{0.9f, {0, 0, 1}}, Case{1, {0, 0, 1}}})
        for (int layer = 0; layer < 3; ++layer)
            EXPECT_FLOAT_EQ(Weather::RainVolume(layer, 3, c.stormPower), c.volumes[layer]) << layer << " at " << c.stormPower;
}
