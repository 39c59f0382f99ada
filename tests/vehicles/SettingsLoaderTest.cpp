/*
 * Runs whole missions to see whether car settings reach the driven car, be it from a garage
 * upgrade or from a server. Both tests judge by the sprint time, so they cover the way from
 * loading to the wheels.
 */
#include "vehicles/SettingsLoader.h"
#include "levels/Mission.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "scoring/GarageConfig.h"
#include "server/LoopbackServer.h"
#include "vehicles/wheeled/Drivetrain.h"

#include <gtest/gtest.h>

#include <thread>

using namespace engine;
using namespace Trevalo;

namespace
{
/// Seconds from the start to 30 km/h.
float Sprint(Mission& mission)
{
    mission.world.input->Hold(Key::Up);
    mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 1);
    // The clock is read only once the game has started, so the wait for the start doesn't count.
    const float from = mission.Game().ElapsedTime;
    mission.RunUntil([&] { return mission.Game().Vehicle->Velocity() > 8; }, 15);
    mission.world.input->Release(Key::Up);
    return mission.Game().ElapsedTime - from;
}
}

TEST(SettingsLoader, AnUpgradeFromTheGarageIsFelt)
{
    Mission mission("level36");
    const float before = Sprint(mission);
    // The level is set before the restart and the new load, so that the second sprint runs with
    // it.
    GarageConfigDataManager::Instance().Config().GetSerializableParameters(VehicleType::Six_Wheeler)->upgradeLevel = 3;
    mission.Game().RestartLevel();
    mission.Load();
    mission.world.Frame();
    EXPECT_LT(Sprint(mission), before * 0.85f);
}

TEST(SettingsLoader, WhateverTheServerSendsTheCarDrives)
{
    Mission mission("level11");
    LoopbackServer server;
    Hubrex::Instance()->platformHubrex->LocalParameters["carSettingsUrl"] = server.Address("/cars/");
    std::string answer;
    const auto load = [&](const std::string& name) {
        // A successful load answers with an empty string, so "none" marks a load that hasn't
        // answered.
        answer = "none";
        SettingsLoader::Instance()->LoadCarWWW(name, [&](const std::string& error) { answer = error; });
        for (int i = 0; i < 1000 && answer == "none"; ++i)
        {
            mission.world.Frame();
            // The answer comes over a real connection, so the frames need real time to pass
            // between them.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return answer;
    };
    EXPECT_EQ(load("../secrets"), "CAR SETTING\nNOT FOUND");
    EXPECT_EQ(load("missing"), "CAR SETTING\nNOT FOUND");
    for (const char* text : {"[body]\nweight=nan\n", "[transmission]\ngears=-7\ngear-ratio-1=1e99\n",
                             "[body]\ncenterOfMass=(1, 2\n[engine]\ntorque-curve=x", "\x01\xff[engine]["})
    {
        // The name is escaped and gets its ending on the way: "odd one" asks for "odd%20one.txt".
        server.Set("/cars/odd%20one.txt", {text});
        ASSERT_EQ(load("odd one"), "");
        SettingsLoader::LoadCar(false);
    }
    EXPECT_LT(Sprint(mission), 6);
}
