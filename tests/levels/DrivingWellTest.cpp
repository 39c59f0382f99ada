#include "CarefulDriver.h"
#include "Mission.h"
#include "scoring/Score.h"
#include "scoring/comfort/ComfortPoints.h"
#include "scoring/drift/PointsManager.h"
#include "traffic/graph/TrafficManager.h"
#include "ui/input/Button.h"
#include "ui/input/ButtonCommand.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;
using Scoring::ComfortPoints;

namespace
{
/// Drives the patients home as the rules ask for.
class Chauffeur : public CarefulDriver
{
public:
    explicit Chauffeur(Mission& mission) : CarefulDriver(*mission.world.input)
    {
        heedsLights = true;
        way = {{-88, 0, -2.5f},   {-94.5f, 0, 1.5f}, {-93, 0, 8},     {-93, 0, 58},     {-91.5f, 0, 63.5f}, {-86, 0, 66.1f}, {17, 0, 66.1f},
               {22, 0, 63},       {23, 0, 58},       {23, 0, 22},     {24.5f, 0, 14},   {32, 0, 11.5f},     {177, 0, 11.5f}, {185, 0, 14.5f},
               {187.2f, 0, 22},   {187.2f, 0, 100}};
        stopsAtEnd = false;
        cruise = 8;
    }

};

TEST(PatientsHome, Try)
{
    Mission mission("level18");
    Chauffeur driver(mission);
    std::string last;
    mission.RunUntil(
        [&] {
            driver.Drive(*mission.Game().Vehicle);
            const float t = mission.Game().ElapsedTime;
            static float next = 0;
            if (t > next)
            {
                next = t + 3;
                std::printf("%5.1f %s %4.1f %g\n", t, ToText(mission.Game().Vehicle->Position()).c_str(), mission.Game().Vehicle->Velocity() * 3.6f,
                            ComfortPoints::Instance() ? ComfortPoints::Instance()->currentPoints : -1);
            }
            return mission.Game().GameState() == GameState::EndGameScreen;
        },
        150);
    for (const std::string& line : mission.world.log->lines)
        if (line.find("Comfort") != std::string::npos || line.find("rror") != std::string::npos)
            std::printf("%s\n", line.c_str());
    std::printf("hit %s at %s\n", mission.hit.c_str(), mission.hitAt.c_str());
}

TEST(Slides, Try)
{
    Mission mission("level14");
    mission.Start();
    mission.world.input->Hold(Key::Up);
    for (int i = 0; i < 60; ++i)
    {
        if (i == 8)
            mission.world.input->Hold(Key::Right);
        mission.Wait(0.25f);
        const auto slides = PointsManager::Instance();
        const DriftMeasures m = MeasureDrift(slides->PoweredWheels());
        std::printf("%5.1f %s v%4.1f angle %5.1f ratio %5.2f velo %5.2f lat %5.2f | %d x%d total %d\n", mission.Game().ElapsedTime,
                    ToText(mission.Game().Vehicle->Position()).c_str(), mission.Game().Vehicle->Velocity(), m.slipAngle, m.slipRatio, m.slipVelocity,
                    m.lateralSlip, slides->CurrentPoints(), slides->CurrentPointsMultiplier(), slides->GetTotalPoints());
    }
    std::printf("hit %s at %s\n", mission.hit.c_str(), mission.hitAt.c_str());
}
}
