/*
 * Runs busy traffic around a standing player and checks the recording behind a rewind in two ways:
 * memory must stay level over a long run, and rewinding must put the cars back where they were.
 * The fixture swaps the level's routes for denser ones and raises the loading events by hand
 * before the mission starts. The second test keeps its own log of positions by game time, jumps
 * about in the recording, compares cars and lanes with that log, and finally measures processor
 * time.
 */
#include "engine/Slower.h"
#include "engine/data/Random.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"
#include "recording/NewTrafficCarStateRecorder.h"
#include "recording/ghosts/GhostRecorder.h"
#include "traffic/graph/RouteWrapper.h"
#include "traffic/graph/TrafficCarBehaviour.h"
#include "traffic/graph/TrafficLineGroup.h"
#include "traffic/graph/TrafficManager.h"

#include <gtest/gtest.h>

#include <cmath>
#include <ctime>
#include <malloc.h>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic_v2;

namespace
{
/// Many cars around a player who stands still.
struct TrafficRewind : testing::Test
{
    Mission mission{"level04"};
    const TrafficManager& traffic = *mission.world.Only<TrafficManager>();
    GameStateRecorder& recorder = *mission.world.Only<GameStateRecorder>();

    TrafficRewind()
    {
        // Seeded before the traffic is set up, so that the rewind times drawn later from the same
        // generator repeat too.
        Random().SetSeed(5);
        // The old routes go before the copy arrives, so that both sets never exist together.
        mission.world.Only<TrafficRouteContainer>()->Object().DestroyNow();
        Template::Copy("Prefabs/PerLevel/Traffic/Busy");
        mission.Game().GameRestart.Raise();
        mission.Game().VehicleLoaded.Raise();
        mission.Game().LevelLoaded.Raise();
        mission.Start();
        mission.Game().IsInfiniteTime = true;
        mission.Put({-70, 0.1f, 2.6f}, 90);
    }
};
}

TEST_F(TrafficRewind, HoldsNoMoreMemoryAfterTenMinutes)
{
    for (const Handle<NorvelGhost::GhostRecorder>& whole : mission.world.FindAll<NorvelGhost::GhostRecorder>())
        whole->Destroy(); // these keep the whole run
    // uordblks counts the bytes handed out by malloc, so this gives megabytes in use rather than
    // the size of the process.
    const auto held = [] { return double(mallinfo2().uordblks) / 1e6; };
    // The baseline is taken after a minute, when buffers of limited length have had time to fill;
    // 60 + 540 seconds make up the ten minutes.
    mission.world.Run(60, 0.1f);
    const double early = held();
    mission.world.Run(540, 0.1f);
    // Without enough cars and a running recorder, the memory limit would be met for nothing.
    EXPECT_GT(traffic.activeTrafficCars.size(), 8u);
    EXPECT_EQ(recorder.State(), RecorderState::Recording);
    EXPECT_LT(held(), early + 1) << "megabytes";
}

TEST_F(TrafficRewind, EveryCarStandsWhereItStood)
{
    using Places = std::map<const TrafficCarBehaviour*, Vector3>;
    // Ordered by game time, so that lower_bound can find the frame for a time between two entries.
    std::map<float, Places> log;
    const auto places = [&] {
        Places now;
        for (const TrafficManager::Car& car : traffic.activeTrafficCars)
            if (car->Object().IsActive())
                now[car.Get()] = car->CarRigidbody->Position();
        return now;
    };
    const auto drive = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.02f)
        {
            mission.world.Frame(0.02f);
            log[mission.Game().ElapsedTime] = places();
        }
    };
    drive(15);
    EXPECT_GT(traffic.activeTrafficCars.size(), 8u);
    int compared = 0;
    for (int rewind = 0; rewind < 20; ++rewind)
    {
        drive(3);
        const float now = mission.Game().ElapsedTime;
        recorder.StartRewind();
        // Each jump is measured from the same moment, so the slider moves forwards as well as
        // back, and only the last one decides where driving resumes.
        for (int moves = 0; moves < 3; ++moves) // there and back
        {
            recorder.SetTime(now - Random().Range(0.1f, 8.0f));
            mission.world.Frame(0.02f);
        }
        const float time = mission.Game().ElapsedTime;
        recorder.StopRewind(StopRewindMethod::Regular);
        const auto then = log.lower_bound(time);
        ASSERT_TRUE(then != log.end());
        // Driving on from here makes a new future. After a rewind from 18 s to 12 s, the old
        // frames up to 18 s would otherwise mix with the new ones.
        log.erase(std::next(then), log.end());

        const Places put = places();
        // Equal counts, together with the lookup of each car below, mean that no car is missing
        // and none is extra.
        EXPECT_EQ(put.size(), then->second.size()) << "rewind " << rewind;
        for (const auto& [car, place] : put)
            if (const auto logged = then->second.find(car); logged != then->second.end())
            {
                ++compared;
                // The logged frame may be up to one step later than the rewound time, so a car at
                // speed 10 may be off by 0.1 + 0.02 * 10 = 0.3.
                EXPECT_LT(Distance(place, logged->second), 0.1f + 0.02f * Length(car->CarRigidbody->Velocity())) << car->Object().Parent()->Name();
            }
            else
                ADD_FAILURE() << car->Object().Parent()->Name() << " was not on the road";

        std::map<const TrafficLineGroup*, int> onLane;
        for (const TrafficManager::Car& car : traffic.activeTrafficCars)
        {
            EXPECT_TRUE(car->Object().IsActive());
            EXPECT_EQ(std::ranges::count(traffic.activeTrafficCars, car), 1);
            ++onLane[car->RouteWrapper->GetCurrentGroup().Get()];
        }
        // The index operator yields 0 for a lane without cars, so counts left over on empty lanes
        // are caught as well.
        for (const Handle<TrafficLineGroup>& lane : traffic.trafficGroups)
            if (lane->pointType == PointType::Traffic)
                EXPECT_EQ(lane->ObjectsOnGroup, onLane[lane.Get()]);
    }
    EXPECT_GT(compared, 100);

    // Time of the processor, in the same run: recording is a small part of what the traffic itself takes.
    const auto cost = [](auto work) {
        const std::clock_t start = std::clock();
        for (int frame = 0; frame < 200; ++frame)
            work(frame);
        return double(std::clock() - start);
    };
    const auto recorders = mission.world.FindAll<GameStateRecording::NewTrafficCarStateRecorder>();
    const float now = mission.Game().ElapsedTime;
    const double recording = cost([&](int frame) {
        for (const auto& each : recorders)
            each->RecordFrame(now + float(frame) * 0.02f);
    });
    const double driving = cost([&](int) { mission.world.Frame(0.02f); });
    EXPECT_LT(recording, driving / 20 * slower);
    recorder.StartRewind();
    const float end = mission.Game().ElapsedTime;
    EXPECT_LT(cost([&](int frame) {
                  // Swings between eight seconds ago and the end, starting in the middle at end -
                  // 4.
                  recorder.SetTime(end - 4 + 4 * std::sin(float(frame) * 0.2f));
                  mission.world.Frame(0.02f);
              }),
              driving * slower)
        << "dragging the slider";
}
