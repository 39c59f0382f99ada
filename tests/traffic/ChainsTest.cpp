/*
 * Tests the harbour's traffic, whose cars drive along chains of points, from the sharing out of
 * cars to long drives. BusyQuay loads the level, adds traffic data if it has none, lifts the time
 * limit and lets the cars appear anew. The long tests step the world frame by frame and compare
 * cars and traffic lights with the chains, with a log of earlier positions or with a fixed number
 * of vehicles. Several turn time back through the GameStateRecorder, which needs LevelLoaded to
 * have been raised in those that use BusyQuay. The last test builds a small chain by hand for the
 * town's cars.
 */
#include "engine/data/ResourceStore.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"
#include "mission/performance/DevicePerformance.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "traffic/VehiclePools.h"
#include "traffic/harbour/SpawnSpread.h"
#include "traffic/harbour/TrafficCarBehaviour.h"
#include "traffic/harbour/TrafficGroupsDataElement.h"
#include "traffic/harbour/TrafficLightCrossroad.h"
#include "traffic/harbour/TrafficManager.h"

#include <set>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic;

namespace
{
/// The harbour with traffic on all its chains. The player stands on the quay, without a time limit.
struct BusyQuay : Mission
{
    Handle<TrafficManager> traffic;

    BusyQuay() : Mission("level39")
    {
        traffic = world.Only<TrafficManager>();
        // A second set of chains on top of the level's own would double the traffic, so the copy
        // is made only where none is found.
        if (!world.Find<TrafficGroupsDataElement>())
            Template::Copy("Prefabs/PerLevel/Traffic/Quay");
        Wait(0.1f);
        Start();
        Game().IsInfiniteTime = true;
        Respawn();
        Put({-2, 1.4f, -12}, 90);
    }
    // Raises the two events of a new beginning without loading the level again, which makes the
    // cars take their places afresh.
    void Respawn()
    {
        Game().GameRestart.Raise();
        Game().VehicleLoaded.Raise();
    }
    std::vector<Handle<TrafficCarBehaviour>> Cars() const
    {
        std::vector<Handle<TrafficCarBehaviour>> cars;
        for (const TrafficManager::Car& car : traffic->ActiveCars)
            cars.push_back(car->Get<TrafficCarBehaviour>());
        return cars;
    }
    // Finds the car that is at a point of group 2, or gives an empty handle. The callers use the
    // result without a check, so the test stops with a crash if that car is missing.
    Handle<TrafficCarBehaviour> Van() const
    {
        for (const Handle<TrafficCarBehaviour>& car : Cars())
            if (car->TrafficPoint->group == 2)
                return car;
        return {};
    }
};

// Gives the distance to the nearest sample of the path, taken at steps of 0.01 along each point's
// stretch. The search covers the whole group of the car's first analysed point, and the result is
// never more than 100.
float DistanceFromWay(const TrafficCarBehaviour& car)
{
    float nearest = 100;
    for (const Handle<TrafficPoint>& point : car.analizedTrafficPoint[0]->TrafficGroup->Points)
        for (const Vector3& place : point->GetPathPoints(0.01f))
            nearest = std::min(nearest, Distance(car.Position(), place));
    return nearest;
}
}

TEST(Chains, SpreadTooFewCarsEvenly)
{
    struct Case
    {
        std::vector<int> points;
        int cars;
        std::vector<int> shares;
        std::vector<std::vector<int>> places;
    };
    // Seven cars on chains of 6 and 4 points would be 4.2 and 2.8; the first share is rounded up
    // to 5 and the second chain gets the other 2. Five cars on six points then stand at i * 6 / 5,
    // rounded: 0, 1, 2, 4, 5. A single car goes to the first chain and leaves the others empty.
    for (const Case& c : {Case{{6, 4}, 5, {3, 2}, {{0, 2, 4}, {0, 2}}}, Case{{6, 4}, 7, {5, 2}, {{0, 1, 2, 4, 5}, {0, 2}}},
                          Case{{5, 3, 2}, 1, {1, 0, 0}, {{0}, {}, {}}}})
    {
        const std::vector<int> shares = ShareCars(c.points, c.cars);
        EXPECT_EQ(shares, c.shares);
        for (std::size_t i = 0; i < shares.size(); ++i)
            EXPECT_EQ(SpreadOver(c.points[i], shares[i]), c.places[i]) << c.cars << " cars, chain " << i;
    }
}

TEST(Chains, HaveNoCarsWhereTheConfigurationGivesNoNumbers)
{
    TestWorld world;
    // Names a performance class but no number of vehicles. The default pool of 4 must then be
    // ignored under NoCars and used under the default rule.
    Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"TRAFFIC", "classes=Fast"}});
    Performance::DevicePerformance::Instance().InitPerformance();
    const std::vector<Traffic_v2::Pool::TrafficVehiclePoolData> kinds{{.defaultVehiclePool = 4}};
    EXPECT_TRUE(Traffic_v2::GetVehiclePoolSizes(kinds, Traffic_v2::WithoutRule::NoCars).empty());
    EXPECT_FALSE(Traffic_v2::GetVehiclePoolSizes(kinds).empty()) << "the town keeps its own";
}

TEST(Chains, PointsKeepTheirCurveInFiles)
{
    TestWorld world;
    const Handle<TrafficPoint> point = world.New<TrafficPoint>("point");
    point->index = 3;
    point->pathType = TrafficPoint::PathType::Curve;
    point->curveData = {{1, 2, 3}, {4, 5, 6}};
    point->elementGuid = "corner";
    const Handle<TrafficPoint> read = world.New<TrafficPoint>("read");
    // Hands over the point's data in its stored form, so a field missing from that form would show
    // as a difference below.
    read->SetElementSerializable(*point->ElementSerializable());
    EXPECT_EQ(read->index, 3);
    EXPECT_EQ(read->pathType, TrafficPoint::PathType::Curve);
    EXPECT_EQ(read->curveData, point->curveData);

    TrafficGroupsDataElement& mission = *world.New<TrafficGroupsDataElement>("mission");
    // The copy was never given the name "corner" directly, so these parameters can be matched to
    // it only if the guid has come along with the other data.
    mission.currentData.PointParams["corner"] =
        std::make_shared<Levels::ElementParameters>(Levels::ElementParameters{{"isSpawnPoint", true}}); // a key of older files
    mission.ApplyTrafficPointData(*read);
    EXPECT_EQ(read->pointType, TrafficPoint::TrafficPointType::OptionalSpawnPoint);
}

TEST(Chains, CarsKeepTheirWayAndTheLights)
{
    BusyQuay quay;
    ASSERT_GE(quay.Cars().size(), 4u);
    const Handle<TrafficLightCrossroad> lights = quay.world.Only<TrafficLightCrossroad>();
    std::map<const TrafficCarBehaviour*, int> stood;
    std::set<int> places; ///< positions of the van, in tens of metres
    int turnedLeft = 0;
    // 1200 steps of 0.2 s make four minutes of traffic, enough for several changes of the lights
    // and a long way for the van.
    for (int i = 0; i < 5 * 240; ++i)
    {
        quay.Wait(0.2f);
        ASSERT_EQ(quay.Game().GameState(), GameState::Playing) << quay.hit;
        for (const Handle<TrafficCarBehaviour>& car : quay.Cars())
        {
            ASSERT_FALSE(car->crashed) << car->Object().Name() << " at " << ToText(car->Position());
            EXPECT_LT(DistanceFromWay(*car), 1) << car->Object().Name() << " at " << ToText(car->Position());
            // Counts the steps a car has stood still and begins again at 0 as soon as it moves.
            // The limit of 300 steps is one minute, longer than a red light should hold it.
            int& time = stood[car.Get()];
            time = car->currentTranslateSpeed < 0.1f ? time + 1 : 0;
            EXPECT_LT(time, 5 * 60) << car->Object().Name() << " at " << ToText(car->Position());
        }
        // The rule holds in the Normal state alone; while the lights are changing, a car that is
        // already inside may still be leaving on another path.
        for (const TrafficLightCarInfo& info : lights->carOnCrossroadInfo)
            if (info.entered && lights->state == TrafficLightCrossroad::State::Normal)
                EXPECT_EQ(info.pathNo, lights->activePath);
        turnedLeft += lights->state == TrafficLightCrossroad::State::Left;
        // Dividing by 10 puts the position into steps of ten metres along x. More than 20
        // different steps mean that the van has covered some 200 m and was not held up for good.
        places.insert(int(quay.Van()->Position().x / 10));
    }
    EXPECT_GT(turnedLeft, 0);
    EXPECT_GT(places.size(), 20u) << "the van has rounded the quay";
}

TEST(Chains, TheLightsBeginAnewWithTheMission)
{
    Mission quay("level39");
    // The reference is used again after the restart, so it rests on the crossroad remaining the
    // same object.
    const TrafficLightCrossroad& lights = *quay.world.Only<TrafficLightCrossroad>();
    // Long enough for the lights to leave their first state; otherwise the check after the restart
    // would prove nothing.
    quay.Wait(14);
    EXPECT_NE(lights.state, TrafficLightCrossroad::State::Normal);
    quay.Game().RestartLevel();
    quay.Load();
    EXPECT_EQ(lights.state, TrafficLightCrossroad::State::Normal);
    EXPECT_EQ(lights.activePath, 1);
}

TEST(Chains, HaveCarsOnlyInMissionsThatWantThem)
{
    Mission mission("level52");
    const Handle<TrafficManager> traffic = mission.world.Only<TrafficManager>();
    // level52 comes twice, so that the cars must also return after a mission that had none.
    for (const auto& [level, hasCars] : {std::pair{"level52", true}, {"level27", false}, {"level52", true}})
    {
        Settings::Chosen().SetLevelName(level);
        mission.Game().LoadLevel(false); // in the same scenery
        mission.Load();
        EXPECT_EQ(!traffic->ActiveCars.empty(), hasCars) << level;
    }
}

TEST(Chains, CarsStopForThePlayerAndAreNeverLost)
{
    BusyQuay quay;
    // Active and idle cars together are the whole stock. A restart may move cars between the two,
    // but the sum must stay the same.
    const std::size_t all = quay.Cars().size() + quay.traffic->IdleCount();
    for (int i = 0; i < 30; ++i)
    {
        // As near in front of the van as the player can stop.
        const Handle<TrafficCarBehaviour> van = quay.Van();
        // Waits from 1 to 7 s by turns, so the van is met at different places of its round.
        quay.Wait(1 + float(i % 7));
        // The player is set down 13 m ahead only where the van drives along the x axis, within 2
        // degrees of 90 or 270. In a bend, the point straight ahead would not lie on its way.
        if (const float heading = van->Object().EulerAngles().y; std::abs(heading - 90) < 2 || std::abs(heading - 270) < 2)
            quay.Put(van->Position() + van->Object().Forward() * 13 + Vector3::Up() * 0.1f, heading);
        quay.Wait(6);
        ASSERT_EQ(quay.Game().GameState(), GameState::Playing) << "the player was hit by " << quay.hit << " at " << quay.hitAt;
        // The player leaves the street before the cars appear anew, so that none of them is placed
        // on top of the vehicle.
        quay.Put({-2, 1.4f, -12}, 90);
        quay.Respawn();
        ASSERT_EQ(quay.Cars().size() + quay.traffic->IdleCount(), all);
        for (const Handle<TrafficCarBehaviour>& car : quay.Cars())
            EXPECT_TRUE(car->Object().IsActive());
        // An entry left over from before the restart would stand for a car that is no longer at
        // the crossing.
        EXPECT_TRUE(quay.world.Only<TrafficLightCrossroad>()->carOnCrossroadInfo.empty());
    }
}

TEST(Chains, CarsGoBackInTime)
{
    BusyQuay quay;
    GameStateRecorder& recorder = *quay.world.Only<GameStateRecorder>();
    const TrafficLightCrossroad& lights = *quay.world.Only<TrafficLightCrossroad>();
    // Positions by elapsed time, in the order of Cars(), so the same index means the same car
    // later on.
    std::map<float, std::vector<Vector3>> log;
    std::map<float, int> greens; ///< active path by the time at which its green light began
    int takenBack = 0;
    const auto drive = [&](int frames) {
        for (int i = 0; i < frames; ++i)
        {
            quay.world.Frame(0.02f);
            for (const Handle<TrafficCarBehaviour>& car : quay.Cars())
                log[quay.Game().ElapsedTime].push_back(car->Position());
            // Writes an entry at the first frame and then at changes alone, so the last entry is
            // the path that is green now.
            if (greens.empty() || greens.rbegin()->second != lights.activePath)
                greens[quay.Game().ElapsedTime] = lights.activePath;
        }
    };
    quay.Game().LevelLoaded.Raise(); // starts the recorders
    drive(500);
    for (int rewind = 0; rewind < 5; ++rewind)
    {
        // 200 frames of 0.02 s are 4 s, and the rewind takes back 3.3 s. Each round thus ends
        // about 0.7 s later than the one before, and its goal lies within the log.
        drive(200);
        recorder.StartRewind();
        recorder.SetTime(quay.Game().ElapsedTime - 3.3f);
        quay.world.Frame(0.02f);
        // Read back after the frame, since this is the moment the world really stands at and the
        // log is searched by it.
        const float time = quay.Game().ElapsedTime;
        recorder.StopRewind(StopRewindMethod::Regular);
        const auto then = log.lower_bound(time);
        ASSERT_TRUE(then != log.end());
        const auto cars = quay.Cars();
        ASSERT_EQ(cars.size(), then->second.size());
        for (std::size_t i = 0; i < cars.size(); ++i)
            EXPECT_LT(Distance(cars[i]->Position(), then->second[i]), 0.3f) << cars[i]->Object().Name();
        // What was logged after this moment no longer happens; the cars drive on from here and
        // write a new future.
        log.erase(std::next(then), log.end());
        // The first green light that began after the goal. The entry before it was valid at that
        // time; if there is a later one, this rewind has undone a change of the lights.
        const auto later = greens.upper_bound(time);
        EXPECT_EQ(lights.activePath, std::prev(later)->second) << time;
        takenBack += later != greens.end();
        greens.erase(later, greens.end());
    }
    // Makes sure that at least one rewind went back over a change, as the comparison of paths
    // would else be too easy.
    EXPECT_GT(takenBack, 0);
    drive(500); // the cars must find their way from there
    for (const Handle<TrafficCarBehaviour>& car : quay.Cars())
        EXPECT_LT(DistanceFromWay(*car), 1) << car->Object().Name() << " at " << ToText(car->Position());
}

TEST(Chains, CrashedCarsWarnAgainAfterARewind)
{
    BusyQuay quay;
    GameStateRecorder& recorder = *quay.world.Only<GameStateRecorder>();
    quay.Game().LevelLoaded.Raise(); // starts the recorders
    quay.Wait(1);
    const Handle<TrafficCarBehaviour> car = quay.Cars().front();
    const Handle<SceneObject> other = quay.world.NewObject("another vehicle");
    other->SetLayer(Layers::Current().Index("Vehicle"));
    // Set one metre above the car, on the layer of vehicles and with a body of its own, so that it
    // comes into contact with the car at once.
    other->SetPosition(car->Position() + Vector3::Up());
    other->Add<BoxCollider>();
    other->Add<RigidBody>();
    ASSERT_TRUE(quay.RunUntil([&] { return car->crashed; }, 1));
    const float hitAt = quay.Game().ElapsedTime;
    // The crashed car is taken off the street after a while. The rewind below goes to one second
    // after the crash, so the car has to come back and blink on both sides again.
    ASSERT_TRUE(quay.RunUntil([&] { return !car->Object().IsActive(); }, 7)) << "nobody sees it";
    recorder.StartRewind();
    recorder.SetTime(hitAt + 1);
    recorder.StopRewind(StopRewindMethod::Regular);
    EXPECT_TRUE(quay.RunUntil([&] { return car->blinkerL->IsActive() && car->blinkerR->IsActive(); }, 1));
}

TEST(Chains, CarsThatBeginAnewDontGlideThereWhileTimeIsTurnedBack)
{
    for (const char* level : {"level45", "traffic01"}) // cars of the harbour, then one of the town
    {
        Mission mission(level);
        mission.Start();
        mission.Game().IsInfiniteTime = true;
        Handle<SceneObject> car;
        Vector3 end, start;
        std::map<const SceneObject*, Vector3> places;
        // Looks for a car that moves more than 20 m within one frame. No driving explains that, so
        // it has reached the end of its chain and begun anew.
        mission.RunUntil(
            [&] {
                for (const TrafficManager::Car& each : mission.world.Only<TrafficManager>()->ActiveCars)
                {
                    // On first sight try_emplace stores the present place and exchange gives the
                    // same one back, so the distance is 0 and a new car is not taken for a jump.
                    // Later it gives the place of the frame before.
                    const Vector3 now = each->Position(), before = std::exchange(places.try_emplace(each.Get(), now).first->second, now);
                    if (Distance(before, now) > 20)
                        car = each, end = before, start = now;
                }
                return bool(car);
            },
            60);
        ASSERT_TRUE(car) << level;
        // The jump is now half a second ago, and the 50 steps of 0.02 s below go back a full
        // second, so they pass over it.
        mission.Wait(0.5f);
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        recorder.StartRewind();
        for (int i = 0; i < 50; ++i)
        {
            recorder.SetTime(mission.Game().ElapsedTime - 0.02f);
            // The jump was longer than 20 m, so a car gliding between both places would be more
            // than 10 m from each of them halfway.
            EXPECT_LT(std::min(Distance(car->Position(), end), Distance(car->Position(), start)), 10) << level << ToText(car->Position());
        }
        recorder.StopRewind(StopRewindMethod::Regular);
    }
}

TEST(Chains, TheTownsCarsCanFollowThemToo)
{
    BusyQuay quay;
    quay.traffic->DisableAllVehicles();
    quay.traffic->Object().DestroyNow(); // including its chains
    const Handle<SceneObject> round = quay.world.NewObject("round");
    // Kept inactive until the manager, the group and all the points are complete, so that traffic
    // starts with the whole chain.
    round->SetActive(false);
    const Handle<TrafficManager> traffic = round->Add<TrafficManager>();
    traffic->useNewTrafficCars = true;
    traffic->vehicleData = {{.vehiclePrefab = Resources().Load<Template>("vehicles/traffic/newer_on_chains"),
                             .vehiclePool = {{Performance::DevicePerformanceClass::Fast, 1}}}};
    const Handle<TrafficGroup> group = quay.world.New<TrafficGroup>("group", round);
    group->id = 0;
    group->isClosed = true;
    const Vector3 corners[]{{0, 1.3f, -20}, {50, 1.3f, -20}, {50, 1.3f, -35}, {0, 1.3f, -35}};
    for (int i = 0; i < 4; ++i)
    {
        const Handle<TrafficPoint> point = quay.world.New<TrafficPoint>("point", round);
        // Corner 1, at x = 50, is turned to 270 degrees and so faces corner 0, at x = 0.
        point->Object().SetPose(corners[i], Quaternion::Euler(0, 180 + 90.0f * float(i), 0)); // cars drive from each to the one before
        point->index = i;
        // One certain place to begin and a pool of one car: exactly one car must appear.
        point->pointType = i == 3 ? TrafficPoint::TrafficPointType::CertainSpawnPoint : TrafficPoint::TrafficPointType::RegularPoint;
    }
    round->SetActive(true);
    quay.Wait(0.1f);
    quay.Respawn();
    ASSERT_EQ(traffic->ActiveCars.size(), 1u);
    const SceneObject& car = *traffic->ActiveCars[0];
    // Collects the corners the car has come within 7 m of. On a closed chain, it must have been
    // near all four within a minute.
    std::set<int> near;
    quay.RunUntil(
        [&] {
            for (int i = 0; i < 4; ++i)
                if (Distance(car.Position(), corners[i]) < 7)
                    near.insert(i);
            return near.size() == 4;
        },
        60);
    EXPECT_EQ(near.size(), 4u) << ToText(car.Position());

    // Opened, the chain has two ends. The car begins at corner 3 and drives down to 0; with
    // continuous respawning, it must then be seen at 3 and at 0 once more.
    group->isClosed = false;
    group->respawnMode = TrafficGroup::RespawnMode::Continuous;
    quay.Respawn();
    for (const int end : {0, 3, 0})
    {
        quay.RunUntil([&] { return Distance(car.Position(), corners[end]) < 7; }, 60);
        EXPECT_LT(Distance(car.Position(), corners[end]), 7) << "it stands at " << ToText(car.Position());
    }
}
