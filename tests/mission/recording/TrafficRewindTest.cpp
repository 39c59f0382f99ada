/*
 * Tests that turning time back puts cars and pedestrians where they were, that recording them
 * stays cheap in memory and CPU time, and that a stop sign judges only once across a rewind.
 * BusyTown fills a level with traffic and serves both as a fixture base and as a local object.
 * Positions are logged by game time while driving, then compared with what a rewind restores. A
 * rewind goes through StartRewind, SetTime, some running of the world and StopRewind, in that
 * order.
 */
#include "engine/Slower.h"
#include "engine/data/Random.h"
#include "engine/math/Approach.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"
#include "mission/recording/IntervalFrameRecorder.h"
#include "scoring/ghosts/GhostRecorder.h"
#include "traffic/Sign.h"
#include "traffic/people/PedestrianManager.h"
#include "traffic/town/RouteWrapper.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "traffic/town/TrafficLineGroup.h"
#include "traffic/town/TrafficManager.h"

#include <gtest/gtest.h>

#include <cmath>
#include <ctime>
#include <malloc.h>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic_v2;

namespace
{
using Places = std::map<const SceneObject*, Vector3>;

/// Twenty cars and forty people around a stationary player.
struct BusyTown
{
    // Must stay the first member: members are initialised in order of declaration, and the
    // references below are looked up in this mission's world.
    Mission mission{"town", false, Performance::DevicePerformanceClass::Fast};
    const TrafficManager& traffic = *mission.world.Only<TrafficManager>();
    const PedestrianManager& people = *mission.world.Only<PedestrianManager>();
    GameStateRecorder& recorder = *mission.world.Only<GameStateRecorder>();

    // The level's own route container is gone before the prefab is copied in, and the events are
    // raised by hand only after that, so what the prefab brings exists when they fire.
    BusyTown()
    {
        Random().SetSeed(5);
        mission.world.Only<TrafficRouteContainer>()->Object().DestroyNow();
        Template::Copy("Prefabs/PerLevel/Traffic/Busy");
        mission.Game().GameRestart.Raise();
        mission.Game().VehicleLoaded.Raise();
        mission.Game().LevelLoaded.Raise();
        mission.Start();
        mission.Game().IsInfiniteTime = true;
        mission.Put({-70, 0.1f, 2.6f}, 90);
    }

    // Nine tenths of each crowd is enough. Without this check the tests could pass on empty roads.
    bool IsBusy() const { return traffic.activeTrafficCars.size() >= 18 && people.ActivePedestrians().size() >= 36; }
    Places Now() const
    {
        Places now;
        for (const TrafficManager::Car& car : traffic.activeTrafficCars)
            now[&car->Object()] = car->CarRigidbody->Position();
        for (const PedestrianManager::Pedestrian& person : people.ActivePedestrians())
            now[&person->Object()] = person->Position();
        return now;
    }
};

struct TrafficRewind : testing::Test, BusyTown
{
};

/// The positions of everybody at this time, interpolated between two logged frames.
Places At(float time, const std::map<float, Places>& log)
{
    // The frame before upper_bound is at or before the time. It has to exist, or std::prev would
    // step in front of the map's beginning. With frames at 10.00 and 10.02 and a time of 10.015,
    // everybody is placed three quarters of the way. Whoever is absent from the later frame keeps
    // the earlier place.
    const auto next = log.upper_bound(time), last = std::prev(next);
    Places then = last->second;
    if (next != log.end())
        for (auto& [object, place] : then)
            if (const auto later = next->second.find(object); later != next->second.end())
                place = Lerp(place, later->second, InverseLerp(last->first, next->first, time));
    return then;
}

/// CPU seconds per frame, the lowest of ten measurements, since other programs disturb them.
template <class Work>
double Cost(Work work)
{
    double least = INFINITY;
    for (int moment = 0; moment < 10; ++moment)
    {
        const std::clock_t start = std::clock();
        for (int frame = 0; frame < 20; ++frame)
            work(float(moment * 20 + frame) * 0.02f);
        least = std::min(least, double(std::clock() - start) / CLOCKS_PER_SEC / 20);
    }
    return least;
}
}

TEST(Recording, HoldsNoMoreMemoryAfterTenMinutes)
{
    // Measures the recorders by what disappears with them: the bytes malloc has handed out before
    // and after they are destroyed. If one minute holds 10 megabytes, ten minutes may hold 11.
    const auto held = [](float minutes) {
        BusyTown town;
        town.mission.world.Run(minutes * 60, 0.1f);
        EXPECT_TRUE(town.IsBusy()) << minutes;
        EXPECT_EQ(town.recorder.State(), RecorderState::Recording);
        const std::size_t all = mallinfo2().uordblks;
        for (const Handle<IntervalFrameRecorder>& recorder : town.mission.world.FindAll<IntervalFrameRecorder>())
            recorder->Destroy();
        town.mission.world.Frame(0);
        return double(all - mallinfo2().uordblks) / 1e6;
    };
    EXPECT_LE(held(10), held(1) * 1.1) << "megabytes; who has been on the road by then makes some difference";
}

TEST_F(TrafficRewind, EverybodyStandsWhereHeStood)
{
    std::map<float, Places> log;
    const auto drive = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.02f)
        {
            mission.world.Frame(0.02f);
            log[mission.Game().ElapsedTime] = Now();
        }
    };
    drive(15);
    EXPECT_TRUE(IsBusy()) << traffic.activeTrafficCars.size() << " " << people.ActivePedestrians().size();
    for (int rewind = 0; rewind < 20; ++rewind)
    {
        drive(5);
        const float now = mission.Game().ElapsedTime;
        recorder.StartRewind();
        for (int moves = 0; moves < 3; ++moves) // there and back
        {
            // Each move counts from the same moment, so the second may lie ahead of the first. Up
            // to 8 seconds back with only 5 driven since the last rewind also reaches across that
            // earlier rewind.
            recorder.SetTime(now - Random().Range(0.1f, 8.0f));
            mission.world.Frame(0.02f);
        }
        const float time = mission.Game().ElapsedTime;
        recorder.StopRewind(StopRewindMethod::Regular);
        const Places then = At(time, log), put = Now();
        // The next drive lives through these times again and differently, so frames of the
        // abandoned future must not stay between the new ones. At has to run before this, as it
        // needs the frame after the time.
        log.erase(log.upper_bound(time), log.end());

        // The loop below only visits those present now. Equal sizes also catch somebody who was
        // logged but didn't come back.
        EXPECT_EQ(put.size(), then.size()) << "rewind " << rewind;
        for (const auto& [object, place] : put)
            if (const auto logged = then.find(object); logged == then.end())
                ADD_FAILURE() << object->Parent()->Name() << " was not on the road";
            else
                EXPECT_LT(Distance(place, logged->second), 0.1f) << object->Parent()->Name();

        // Recounts who is on each lane, cars and pedestrians together, to compare with the lane's
        // own counter. A lane nobody is on gets 0 from the map.
        std::map<const TrafficLineGroup*, int> onLane;
        for (const TrafficManager::Car& car : traffic.activeTrafficCars)
        {
            EXPECT_TRUE(car->Object().IsActive());
            EXPECT_EQ(std::ranges::count(traffic.activeTrafficCars, car), 1);
            ++onLane[car->RouteWrapper->GetCurrentGroup().Get()];
        }
        for (const PedestrianManager::Pedestrian& person : people.ActivePedestrians())
            ++onLane[person->CurrentGroup.Get()];
        for (const Handle<TrafficLineGroup>& lane : mission.world.FindAll<TrafficLineGroup>())
            EXPECT_EQ(lane->ObjectsOnGroup, onLane[lane.Get()]);
    }
}

TEST_F(TrafficRewind, RecordingIsCheapAndDraggingAsFastAsDriving)
{
    mission.world.Run(20, 0.02f);
    const float now = mission.Game().ElapsedTime;
    const auto frame = [&](float) { mission.world.Frame(0.02f); };
    const double driving = Cost(frame);
    EXPECT_TRUE(IsBusy());
    // The driving measured above took 200 frames of 0.02, or 4 seconds, so starting at 5 keeps the
    // recorded times ahead of those already driven. The recorders are looked up once, outside the
    // measurement.
    const double recording = Cost([&, recorders = mission.world.FindAll<IntervalFrameRecorder>()](float later) {
        for (const Handle<IntervalFrameRecorder>& each : recorders)
            each->RecordFrame(now + 5 + later);
    });
    recorder.StartRewind();
    const float end = mission.Game().ElapsedTime;
    const double dragging = Cost([&](float later) {
        // Swings between 8 seconds before the end and the end itself, about 31 frames for there
        // and back, so both directions are measured.
        recorder.SetTime(end - 4 + 4 * std::sin(later * 10));
        mission.world.Frame(0.02f);
    });
    EXPECT_LT(dragging, 4 * driving * slower) << "about as fast; other programs disturb";
    recorder.StopRewind(StopRewindMethod::Regular);

    mission.world.Only<TrafficManager>()->Object().SetActive(false);
    mission.world.Only<PedestrianManager>()->Object().SetActive(false);
    // With both managers off, the difference from driving is the cost of the traffic. If driving
    // takes 6 ms and this 1 ms, recording may take 1 ms, times slower.
    const double alone = Cost(frame);
    EXPECT_LT(recording, (driving - alone) / 5 * slower) << "of the traffic's own work";
}

TEST(StopSign, LetsOnWhoHadStoodThereWhenTimeIsTurnedBack)
{
    Mission mission("level04");
    mission.Start();
    const SceneObject& sign = mission.world.Find<SignStop>()->Object();
    const auto stand = [&](float ahead) {
        mission.Put(sign.Position() + sign.Forward() * ahead + Vector3::Up() * 0.1f, sign.EulerAngles().y);
        mission.Wait(0.5f);
    };
    std::string judged;
    // Adds one mark for each judgement, so the expected "+" means exactly one, and heeded. The
    // listener writes to a local string and has to be removed before that goes out of scope.
    const auto listener = Sign::Judged.Add([&](bool isHeeded) { judged += isHeeded ? '+' : '-'; });
    stand(-4);
    const float then = mission.Game().ElapsedTime;
    stand(5);
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(then);
    mission.Wait(0.1f);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(0.3f);
    stand(0);
    Sign::Judged.Remove(listener);
    EXPECT_EQ(judged, "+");
}
