/*
 * Lets town traffic drive around a player's vehicle and checks that cars keep to their lanes and
 * lights, don't stay stuck and don't hit him. Most tests build a BusyTown, put the vehicle
 * somewhere, step the simulation and read the cars from the traffic manager. A collision with the
 * player shows as a game state other than Playing, and town.hit goes into the message.
 * BlockedStreet adds a player who stands in a lane; its OneWaits() has to be called again and
 * again, since it also keeps cars from despawning.
 */
#include "BusyTown.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "engine/scene/Layers.h"
#include "levels/CarefulDriver.h"
#include "publisher/crosspromo/games/HXCrossPromoApplication.h"
#include "traffic/Sign.h"
#include "traffic/TrafficUtils.h"
#include "traffic/town/KeptFree.h"
#include "traffic/town/RouteWrapper.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "traffic/town/TrafficCarBody.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"
#include "vehicles/car/Siren.h"

#include <set>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic_v2;

namespace
{
// Measures how far the car is from the path that its route describes. Each piece is sampled at 41
// points along its curve and the nearest one counts. The route needs two points at least, counting
// the one put in front.
float DistanceFromWay(const TrafficCarBehaviour& car)
{
    std::vector<TrafficPointData> way = car.Route;
    // A first point with pointId 0 has no predecessor on its lane, so nothing is put in front.
    if (way[0].pointId > 0) // the car drops a point from its route a little before reaching it
        way.insert(way.begin(), way[0].lane->points[std::size_t(way[0].pointId) - 1]);
    const Vector3 line = TrafficUtils::ClosestPointOnLine(way[0].cachedGlobalPosition, way[1].cachedGlobalPosition, car.CarPosition);
    // On a straight first piece the exact distance to the line is taken as well, because samples
    // can be too coarse: on 40 m they lie 1 m apart, so a car exactly on the line could seem 0.5 m
    // off. For a curve, 100 is just a start value that the samples undercut.
    float nearest = way[1].transitionType == TransitionType::Line ? Distance(car.CarPosition, line) : 100;
    for (std::size_t i = 0; i + 1 < way.size(); ++i)
        for (int step = 0; step <= 40; ++step)
            nearest = std::min(nearest, Distance(car.CarPosition, PathPoint(way[i], way[i + 1], float(step) / 40)));
    return nearest;
}
}

class TownTraffic : public testing::TestWithParam<unsigned>
{
};
INSTANTIATE_TEST_SUITE_P(Seeds, TownTraffic, testing::Values(5, 6, 7, 8, 9, 10, 11, 12, 13, 14));

TEST_P(TownTraffic, KeepsItsLanesAndNeverTouchesAnything)
{
    BusyTown town(GetParam());
    std::map<const TrafficCarBehaviour*, int> waited; ///< seconds
    std::set<const TrafficCarBehaviour*> crossing;
    int near = 0, looks = 0;
    struct Place
    {
        Vector3 position;
        float yaw;
    };
    for (const Place& place : {Place{{-70, 0.1f, 2.6f}, 90}, Place{{-101, 0.2f, -60}, 0}, Place{{20, 0.2f, 100}, 0},
                               Place{{120, 0.2f, 21.5f}, 90}, Place{{-48, 0.1f, 44}, 90}})
        for (int second = 0; second < 120; ++second)
        {
            town.Put(place.position, place.yaw);
            town.RunUntil([] { return false; }, 1);
            ASSERT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
            ++looks;
            for (const TrafficManager::Car& car : town.traffic->activeTrafficCars)
            {
                EXPECT_FALSE(car->Crashed) << car->Object().Name() << " at " << ToText(car->CarPosition);
                EXPECT_LT(DistanceFromWay(*car), 0.7f) << car->Object().Name() << " at " << ToText(car->CarPosition);
                int& time = waited[car.Get()];
                time = car->CurrentVelocity < 0.2f ? time + 1 : 0;
                EXPECT_LT(time, 90) << car->Object().Name() << " at " << ToText(car->CarPosition);
                // Adds one for each car within 80 m in each look, so near / looks is the average
                // number of cars around the player. A quiet town would pass the other checks too
                // easily.
                near += Distance(car->CarPosition, place.position) < 80;
                const Handle<TrafficCrossing> here = car->RouteWrapper->lastCrossing;
                const bool isOn = car->OnCrossroad && here && !here->AllwaysGreen();
                // insert() comes before the test for right turns, so a right-turner is marked as
                // seen too and isn't examined in a later look. The last condition makes sure that
                // the lane leads to this very crossing; otherwise incomingSide would pick a light
                // that isn't the car's.
                if (isOn && crossing.insert(car.Get()).second && car->CarTurnDirection != Direction::Right &&
                    car->Route[0].lane->crossing == here)
                    EXPECT_NE(here->lightsStates[int(car->Route[0].lane->incomingSide)], TrafficCrossing::LightState::Red)
                        << car->Object().Name();
                if (!isOn)
                    crossing.erase(car.Get());
            }
        }
    EXPECT_GT(float(near) / float(looks), 4);
}

TEST(Town, ABusBeginsItsRoundAgainWhenNobodyIsThere)
{
    BusyTown town;
    const auto bus = *std::ranges::find_if(town.traffic->activeTrafficCars, [](const auto& car) {
        return car->template Get<RouteWrapperTraffic_v2>()->StartingTrafficRoute->RoadEndAction == RoadEndAction::Loop;
    });
    town.Put({120, 0.2f, 21.5f}, 90);
    const Vector3 start = bus->Get<RouteWrapperTraffic_v2>()->StartingSpawnPoint->data->cachedGlobalPosition;
    const auto other = *std::ranges::find_if(town.traffic->activeTrafficCars, [&](const auto& car) { return car != bus; });
    bus->CarPosition = start + Vector3{300, 0, 0};
    bus->Object().SetPosition(bus->CarPosition);
    // Clears 40 m around the start by moving CarPosition alone. No frame runs between these lines
    // and NoticeRoadEnd(), so nothing puts the cars back before it looks.
    for (const auto& car : town.traffic->activeTrafficCars)
        if (car != bus && Distance(car->CarPosition, start) < 40)
            car->CarPosition = start + Vector3{0, 0, 100};
    other->CarPosition = start - Vector3{0, 0, 9}; // about to pass the start
    bus->RouteWrapper->NoticeRoadEnd();
    EXPECT_GT(Distance(bus->Position(), start), 100);
    other->CarPosition = start - Vector3{0, 0, 90};
    bus->RouteWrapper->NoticeRoadEnd();
    EXPECT_LT(Distance(bus->Position(), start), 1);
}

TEST(Town, DrivesTheSameWayWithTheSameSeed)
{
    const auto drive = [](int adverts) { // adverts, which depend on the network
        BusyTown town(7);
        // If adverts drew random numbers from the town's sequence, three requests would shift it
        // and the cars would end up elsewhere.
        for (int i = 0; i < adverts; ++i)
            EXPECT_TRUE(HXCrossPromoApplication{.creatives = {{}}}.GetCreative(HXCrossPromoCreativeType::rect));
        town.Wait(20);
        std::vector<Vector3> places;
        for (const TrafficManager::Car& car : town.traffic->activeTrafficCars)
            places.push_back(car->CarPosition);
        return places;
    };
    const std::vector<Vector3> once = drive(0);
    EXPECT_GT(once.size(), 5u);
    EXPECT_EQ(once, drive(3));
}

TEST(Town, CountsEveryCarOnceAfterAnyNumberOfRestarts)
{
    BusyTown town;
    const auto idle = [&] {
        std::size_t cars = 0;
        for (const TrafficVehicleType type : ValuesOf<TrafficVehicleType>())
            cars += town.traffic->PoolSize(type);
        return cars;
    };
    // Cars are either in a pool or active, so this sum must not change: a car returned twice would
    // raise it and one forgotten would lower it.
    const std::size_t all = idle() + town.traffic->activeTrafficCars.size();
    for (int i = 0; i < 50; ++i)
    {
        town.RunUntil([] { return false; }, 0.3f);
        town.Respawn();
        std::map<const TrafficLineGroup*, int> onLane;
        for (const TrafficManager::Car& car : town.traffic->activeTrafficCars)
            ++onLane[car->RouteWrapper->GetCurrentGroup().Get()];
        // Goes over all lanes, not only the occupied ones: for an empty lane onLane[] gives 0, so
        // a count left over from the last round is found.
        for (const Handle<TrafficLineGroup>& lane : town.traffic->trafficGroups)
            ASSERT_EQ(lane->ObjectsOnGroup, onLane[lane.Get()]) << lane->GUID;
        ASSERT_EQ(idle() + town.traffic->activeTrafficCars.size(), all);
    }
    town.Game().GameRestart.Raise();
    EXPECT_EQ(idle(), all);
}

TEST(Town, ReachesEveryLaneFromEveryOther)
{
    BusyTown town;
    for (const Handle<TrafficLineGroup>& start : town.traffic->trafficGroups)
    {
        // Searches the graph of lanes from each start in turn. A lane is opened when it is first
        // reached, so cycles end. The start isn't entered beforehand, so the sizes match only if
        // some way also leads back to it.
        std::set<const TrafficLineGroup*> reached;
        std::vector<TrafficLineGroup*> open{start.Get()};
        while (!open.empty())
        {
            TrafficLineGroup* lane = open.back();
            open.pop_back();
            for (const GroupConnection& next : lane->NextGroups())
                if (reached.insert(next.group.Get()).second)
                    open.push_back(next.group.Get());
        }
        EXPECT_EQ(reached.size(), town.traffic->trafficGroups.size()) << start->GUID;
    }
}

TEST(Town, TakesNoStreetInWhichAMissionHasPutSomething)
{
    Mission mission("level44"); // level44 has barriers and cones in Main Street, and cars at the kerbs of Station Street
    mission.Start();
    for (int second = 0; second < 20; ++second)
    {
        mission.Put({-95, 30, 108}, 180);
        mission.Wait(1);
        for (const TrafficManager::Car& car : TrafficManager::Instance()->activeTrafficCars)
            ASSERT_NE(car->RouteWrapper->GetCurrentGroup()->GUID, "Main Street: Church Lane to Mill Lane") << "after " << second << " s";
    }
}

TEST(Town, LightsSayWhenTheyAreAboutToChange)
{
    BusyTown town;
    town.Put({-70, 0.1f, 2.6f}, 90);
    town.Wait(1);
    const auto crossings = town.world.FindAll<TrafficCrossing>();
    const auto near = std::ranges::find_if(crossings, [](const auto& crossing) { return !crossing->AllwaysGreen(); });
    ASSERT_NE(near, crossings.end());
    using enum TrafficCrossing::LightState;
    const auto& light = (*near)->lightsStates[0];
    ASSERT_TRUE(town.RunUntil([&] { return light == Green; }, 40));
    std::vector seen{light};
    // Notes each change of the light. Having begun with Green, the list is full at five, when
    // Green comes round again; the first Green may already have been running for a while.
    town.RunUntil(
        [&] {
            if (light != seen.back())
                seen.push_back(light);
            return seen.size() == 5;
        },
        40);
    EXPECT_EQ(seen, (std::vector{Green, Yellow, Red, YellowAndRed, Green}));
}

TEST(Town, FirstLightsOfANewPlayerAreGreenHoweverSlowlyHeComes)
{
    Mission mission("level01");
    mission.Start();
    // Ten looks, 3 seconds apart. The player is put back to the same place each time, so he never
    // gets through the crossing.
    for (int second = 3; second < 33; second += 3)
    {
        mission.Put({-120, 0.1f, -7.4f}, 90);
        mission.Wait(3);
        const TrafficLineGroup& lane = *TrafficGPS::Instance()->StartGroup();
        ASSERT_FALSE(lane.crossing->AllwaysGreen());
        EXPECT_TRUE(lane.crossing->IsGreen(lane.incomingSide)) << "after " << second << " s";
    }
}

TEST(Town, WhoHasWaitedForAWholeRoundOfTheLightsTurnsLeftFirst)
{
    BusyTown town;
    town.SendPeopleHome();
    town.Put({-70, 0.1f, 2.6f}, 90);
    const auto waits = [](const TrafficManager::Car& car, Direction turn) {
        return car->WaitingOnCrossroad && car->HasRedLight() && car->CurrentVelocity < 0.1f && car->CarTurnDirection == turn;
    };
    TrafficManager::Car left, opposite;
    ASSERT_TRUE(town.RunUntil(
        [&] {
            // Needs a pair at one crossing: a turns left and b, from the side two quarter turns
            // away, goes straight on. They would cross each other's way, so one of them has to go
            // first.
            for (const TrafficManager::Car& a : town.traffic->activeTrafficCars)
                for (const TrafficManager::Car& b : town.traffic->activeTrafficCars)
                    if (waits(a, Direction::Left) && waits(b, Direction::Straight) && a->OwnLane()->crossing == b->OwnLane()->crossing &&
                        b->OwnLane()->incomingSide == Turned(a->OwnLane()->incomingSide, 2))
                        left = a, opposite = b;
            return bool(left);
        },
        300));
    // Backdates the wait by 40 seconds instead of letting them pass, so the left-turner counts as
    // one who has been waiting for a whole round.
    left->WaitingSince -= 40;
    ASSERT_TRUE(town.RunUntil([&] { return !left->HasRedLight(); }, 30));
    EXPECT_FALSE(left->OwnLane()->crossing->IsWalkFree(left->RouteWrapper->GetCurrentGroup()->outgoingSide)) << "people wait as well";
    EXPECT_TRUE(town.RunUntil([&] { return left->OnCrossroad || opposite->OnCrossroad; }, 8));
    EXPECT_TRUE(left->OnCrossroad);
}

TEST(Town, GoesRoundAPlayerWhoWaitsForItOnACrossing)
{
    BusyTown town;
    for (const char* name :
         {"Main Street: Church Lane to Ring Road east", "Ring Road: Mill Lane to Station Street south",
          "Market Street: School Lane to Ring Road", "Station Street: Main Street to School Lane", "Church Lane: Main Street to Ring Road"})
    {
        // The player stops a little beyond the stop line.
        const auto lane = *std::ranges::find(town.traffic->trafficGroups, name, [](const auto& group) { return group->GUID; });
        const TrafficPointData& end = lane->points.back();
        const Vector3 ahead = Quaternion::Euler(end.cachedGlobalRotation) * Vector3::Forward();
        town.Put(end.cachedGlobalPosition + ahead * 1.5f + Vector3::Up() * 0.1f, end.cachedGlobalRotation.y);
        town.Respawn();
        const Handle<Vehicle> player = town.Game().Vehicle;
        std::map<const TrafficCarBehaviour*, int> stood;
        for (int second = 0; second < 60; ++second)
        {
            town.Wait(1);
            ASSERT_EQ(town.Game().GameState(), GameState::Playing) << name << ": " << town.hit;
            for (const TrafficManager::Car& car : town.traffic->activeTrafficCars)
            {
                // Cars behind the player don't count, nor do those that stand for another reason
                // such as a red light: just those ahead or beside whose obstacle is the player. 15
                // looks in a row fail.
                const bool isBehind = player->Object().PointToLocal(car->CarPosition).z < 0;
                const bool waits = !isBehind && car->CurrentVelocity < 0.2f && car->ObstacleRigidbody == player->Rigidbody();
                int& time = stood[car.Get()];
                time = waits ? time + 1 : 0;
                EXPECT_LT(time, 15) << name << ": " << car->Object().Name() << " at " << ToText(car->CarPosition);
            }
        }
    }
}

TEST(Town, ABusGoesRoundAPlayerWhoStandsAcrossItsWayOnACrossing)
{
    BusyTown town;
    town.traffic->maxActiveCars = 1; // only the bus
    for (const float aside : {-2.0f, 0.0f, 2.0f})
        for (const float turn : {60.0f, 90.0f})
        {
            town.Respawn();
            const TrafficManager::Car bus = town.traffic->activeTrafficCars.front();
            bus->CarBody->visible = true; // otherwise it would despawn
            const TrafficPointData& end = bus->RouteWrapper->GetCurrentGroup()->points.back();
            const Quaternion way = Quaternion::Euler(end.cachedGlobalRotation);
            // Places the player 7 m beyond the end of the bus's lane, on the crossing, shifted
            // sideways by aside and turned by 60 or 90 degrees to the lane. Three shifts and two
            // turns make six situations.
            town.Put(end.cachedGlobalPosition + way * Vector3{aside, 0.1f, 7}, end.cachedGlobalRotation.y + turn);
            const Vector3 player = town.Game().Vehicle->Position();
            EXPECT_TRUE(town.RunUntil([&] { return bus->Object().PointToLocal(player).z < -5; }, 90))
                << aside << " m aside, turned by " << turn;
            ASSERT_EQ(town.Game().GameState(), GameState::Playing) << aside << " m aside, turned by " << turn << ": " << town.hit;
        }
}

namespace
{
/// The player blocks a lane, and cars arrive.
struct BlockedStreet : BusyTown
{
    const TrafficCarBehaviour* waits = nullptr; ///< the first car that waits for the player

    // turn is measured from the direction of the lane: 0 puts the player along it, 90 across it
    // and 180 against it. The place is the point in the middle of the lane's list.
    explicit BlockedStreet(float turn)
    {
        const auto lane = *std::ranges::find(traffic->trafficGroups, "Main Street: Ring Road west to Station Street",
                                             [](const auto& group) { return group->GUID; });
        const TrafficPointData& place = lane->points[lane->points.size() / 2];
        Put(place.cachedGlobalPosition + Vector3::Up() * 0.1f, place.cachedGlobalRotation.y + turn);
    }
    // Does two jobs on each call: it keeps the active cars visible and looks for the first car
    // that stands because of the player. Once found, that car stays in waits, so later calls
    // return true even after it has driven on.
    bool OneWaits()
    {
        for (const TrafficManager::Car& car : traffic->activeTrafficCars)
        {
            car->CarBody->visible = true; // otherwise it would despawn
            if (!waits && car->CurrentVelocity < 0.1f && car->ObstacleRigidbody == Game().Vehicle->Rigidbody())
                waits = car.Get();
        }
        return waits != nullptr;
    }
    /// Moves a distant car into the lane behind this one.
    TrafficManager::Car BringBehind(const TrafficCarBehaviour& car)
    {
        const std::vector<TrafficPointData>& points = car.OwnLane()->points;
        const auto isBehind = [&](const TrafficPointData& point) { return car.Object().PointToLocal(point.cachedGlobalPosition).z < -10; };
        // The points follow the driving direction, so those more than 10 m behind the car come
        // first. With points at -30, -18, -6 and 5 m the search stops at index 2 and place is 1,
        // the one at -18. If none is that far back, place is -1 and the result is empty.
        const auto place = std::ranges::partition_point(points, isBehind) - points.begin() - 1;
        const auto isFar = [&](const TrafficManager::Car& other) { return Distance(other->CarPosition, car.CarPosition) > 40; };
        const TrafficManager::Car other = *std::ranges::find_if(traffic->activeTrafficCars, isFar);
        // Borrows the RouteId of a route that starts in this lane and builds a new spawn point
        // around the chosen place. Its data points into the lane's own list, so that list must not
        // change while the spawn point is in use.
        for (const std::shared_ptr<TrafficRoute>& route : traffic->trafficRoute->routes)
            if (place >= 0 && route->groups[0] == car.OwnLane() && !route->SpawnPoints.empty())
                return traffic->SpawnVehicle(other->vehicleType,
                                             std::make_shared<SpawnPoint>(SpawnPoint{
                                                 .PointId = int(place), .RouteId = route->SpawnPoints[0]->RouteId, .data = &points[place]}),
                                             other);
        return {};
    }
    // Distance along the player's own axis: positive behind him, negative ahead. Sideways distance
    // doesn't enter.
    float MetresBehind(const Vector3& from) { return -Game().Vehicle->Object().PointToLocal(from).z; }
};
}

TEST(Town, WhoWaitsUnseenForAPlayerInTheStreetLeaves)
{
    for (const float turn : {0.0f, 90.0f})
    {
        BlockedStreet town(turn);
        std::map<const TrafficCarBehaviour*, int> stood;
        int waited = 0;
        for (int second = 0; second < 150; ++second)
        {
            town.Wait(1);
            ASSERT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
            for (const TrafficManager::Car& car : town.traffic->activeTrafficCars)
                if (car->ObstacleRigidbody == town.Game().Vehicle->Rigidbody())
                {
                    int& time = stood[car.Get()];
                    time = car->CurrentVelocity < 0.2f ? time + 1 : 0;
                    waited = std::max(waited, time);
                }
        }
        // OneWaits() isn't called in this test, so cars aren't kept visible and those that wait
        // may despawn. The lower limit shows that some car did wait for the player at all.
        EXPECT_GE(waited, 3) << turn;
        EXPECT_LE(waited, 20) << turn;
    }
}

TEST(Town, OvertakesAPlayerWhoStandsInALane)
{
    for (const float turn : {0.0f, 90.0f})
    {
        BlockedStreet town(turn);
        ASSERT_TRUE(town.RunUntil([&] { return town.OneWaits(); }, 60));
        const Vector3 player = town.Game().Vehicle->Position();
        EXPECT_TRUE(town.RunUntil([&] { return town.OneWaits() && town.waits->Object().PointToLocal(player).z < -5; }, 45)) << turn;
        EXPECT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
    }
}

TEST(Town, NobodyComesTowardsACarThatOvertakes)
{
    // Used in both directions below: two cars block each other when each stands with the other as
    // its obstacle. A car that waits behind another meets just half of this, so an ordinary queue
    // isn't counted.
    const auto standsBefore = [](const TrafficManager::Car& car, const TrafficManager::Car& other) {
        return car->CurrentVelocity < 0.1f && car->ObstacleDetected && car->ObstacleRigidbody == other->CarRigidbody;
    };
    for (const char* name : {"Ring Road: Church Lane to Main Street east", "Main Street: Ring Road west to Station Street"})
    {
        BusyTown town;
        const auto lane = *std::ranges::find(town.traffic->trafficGroups, name, [](const auto& group) { return group->GUID; });
        const TrafficPointData& end = lane->points.back();
        const Vector3 ahead = Quaternion::Euler(end.cachedGlobalRotation) * Vector3::Forward();
        town.Put(end.cachedGlobalPosition - ahead * 5 + Vector3::Up() * 0.1f, end.cachedGlobalRotation.y);
        town.Respawn();
        int faceToFace = 0; // for how many seconds two cars have blocked each other
        for (int second = 0; second < 90 && faceToFace < 15; ++second)
        {
            town.Wait(1);
            bool meet = false;
            for (const TrafficManager::Car& car : town.traffic->activeTrafficCars)
            {
                car->CarBody->visible = true; // otherwise it would despawn
                for (const TrafficManager::Car& other : town.traffic->activeTrafficCars)
                    meet = meet || (standsBefore(car, other) && standsBefore(other, car));
            }
            faceToFace = meet ? faceToFace + 1 : 0;
        }
        EXPECT_LT(faceToFace, 15) << name;
    }
}

TEST(Town, WhoOvertakesAndMeetsSomebodyNoseToNoseGoesBackToItsLane)
{
    BlockedStreet town(90);
    const Vector3 player = town.Game().Vehicle->Position();
    // Calling OneWaits() here also keeps the cars visible. A negative z means that the player is
    // behind the car, so isPast(3.5f) first holds when the car has only just passed him.
    const auto isPast = [&](float metres) { return town.OneWaits() && town.waits->Object().PointToLocal(player).z < -metres; };
    ASSERT_TRUE(town.RunUntil([&] { return isPast(3.5f); }, 90));
    const SceneObject& car = town.waits->Object();
    // The saloon is a prop that stands still 7 m ahead, turned to face the car. So the car itself
    // has to give in, return to its lane and get 15 m past the player.
    const Handle<SceneObject> other = Template::Copy("Prefabs/PerLevel/Props/SlateSaloon");
    other->SetPosition(car.PointToWorld({0, 0, 7}));
    other->SetRotation(car.Rotation() * Quaternion::Euler(0, 180, 0));
    EXPECT_TRUE(town.RunUntil([&] { return isPast(15); }, 30));
    EXPECT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
}

TEST(Town, WhoWasPushedDrivesOn)
{
    BusyTown town;
    town.world.Get<Visibility>(); // visible cars don't despawn
    const Handle<TrafficCarBehaviour> car = town.traffic->activeTrafficCars.front();
    ASSERT_TRUE(town.RunUntil([&] { return car->CurrentVelocity > 6 && !car->Braking && !car->OnCrossroad; }, 30));
    town.Game().CallCrashHandling(CrashContext::StuckCrash);
    GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular); // crashes don't count for a while after this
    const Vector3 ahead = car->Object().Forward();
    town.Put(car->Position() - ahead * 7, car->Object().EulerAngles().y);
    town.Game().Vehicle->Rigidbody()->SetVelocity(ahead * 16);
    ASSERT_TRUE(town.RunUntil([&] { return car->Crashed; }, 3));
    town.Game().Vehicle->Rigidbody()->SetVelocity({});
    EXPECT_TRUE(town.RunUntil([&] { return car->CurrentVelocity > 4 && !car->Crashed; }, 15));
}

TEST(Town, MakesRoomForAPlayerWhoBacksUp)
{
    for (const bool hasOneBehind : {false, true})
    {
        BlockedStreet town(0);
        ASSERT_TRUE(town.RunUntil([&] { return town.OneWaits(); }, 60));
        EXPECT_LT(town.MetresBehind(town.waits->CarPosition), 12);
        if (hasOneBehind)
        {
            const TrafficManager::Car next = town.BringBehind(*town.waits);
            ASSERT_TRUE(next);
            // Waits until the second car has closed up behind the first, so that both have to back
            // up to make room.
            ASSERT_TRUE(
                town.RunUntil([&] { return next->ObstacleRigidbody == town.waits->CarRigidbody && next->CurrentVelocity < 1; }, 10));
        }
        const Vector3 from = town.Game().Vehicle->Position(), back = -town.Game().Vehicle->Object().Forward();
        // 1.5 m/s for 7 seconds make 10.5 m. The waiting car was less than 12 m behind, measured
        // between origins, so it can't stay where it is: without room the player hits it or
        // doesn't get 9 m.
        town.RunUntil(
            [&] { return town.Game().Vehicle->Rigidbody()->SetVelocity(back * 1.5f), town.Game().GameState() != GameState::Playing; }, 7);
        EXPECT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
        EXPECT_GT(Distance(town.Game().Vehicle->Position(), from), 9);
    }
}

TEST(Town, MakesRoomForAPlayerWhoCreepsOnInItsLane)
{
    BlockedStreet town(180);
    const Handle<SceneObject> queue = Template::Copy("Prefabs/PerLevel/Props/SlateSaloon");
    const SceneObject& his = town.Game().Vehicle->Object();
    // Puts a standing car 4.9 m to the player's right and 2 m further on. He faces against the
    // lane, so this is the left-hand side of the cars that arrive, and it blocks their way round
    // him.
    queue->SetPosition(his.PointToWorld({4.9f, 0, 2}));
    queue->SetRotation(his.Rotation());
    ASSERT_TRUE(town.RunUntil([&] { return town.OneWaits(); }, 60));
    town.Wait(2);
    const Vector3 from = his.Position();
    // Forward() has length 1, so this is 1 m/s: 14 m in 14 seconds, of which 12 have to be
    // covered. The car before him has to back up for that.
    town.RunUntil(
        [&] { return town.Game().Vehicle->Rigidbody()->SetVelocity(his.Forward()), town.Game().GameState() != GameState::Playing; }, 14);
    EXPECT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
    EXPECT_GT(Distance(his.Position(), from), 12);
}

TEST(Town, DoesntBackUpForAPlayerWhoIsStillFarAway)
{
    BusyTown town;
    town.Put({94, 0.1f, -110}, 0); // in the player's own lane before a bend: from the car's position, the player seems to cross the middle
    town.traffic->DisableAllVehicles();
    TrafficManager::Car car;
    // With the other cars disabled, one is placed by hand: the spawn point has to belong to the
    // named lane and lie within 4 m of the given place. !car stops at the first that fits.
    for (const std::shared_ptr<TrafficRoute>& route : town.traffic->trafficRoute->routes)
        for (const std::shared_ptr<SpawnPoint>& point : route->SpawnPoints)
            if (!car && route->groups[0]->GUID == "Mill Lane: Harbour Lane to Ring Road" &&
                Distance(point->data->cachedGlobalPosition, {88, 0, -74}) < 4)
                car = town.traffic->SpawnVehicle(TrafficVehicleType::Car0, point);
    ASSERT_TRUE(car);
    const Vector3 from = car->CarPosition;
    town.RunUntil([&] { return town.Game().Vehicle->Rigidbody()->SetVelocity({0, 0, 2}), false; }, 5);
    // In the car's own space its old place would lie ahead if it had backed up; less than 1 m is
    // tolerated. Driving forward makes the value negative.
    EXPECT_LT(car->Object().PointToLocal(from).z, 1);
}

TEST(Town, WaitsBeforeAStopThatThePlayerHasJustMissed)
{
    BlockedStreet town(0);
    const Handle<KeptFree> stop = town.world.New<KeptFree>("stop");
    stop->Object().SetPosition(town.Game().Vehicle->Position() - town.Game().Vehicle->Object().Forward() * 10);
    ASSERT_TRUE(town.RunUntil([&] { return town.OneWaits(); }, 60));
    // The middle of the stop is 10 m behind the player, so its far end is half its length further.
    // For a stop 12 m long, the car has to be more than 18 m behind.
    EXPECT_GT(town.MetresBehind(town.waits->CarPosition), 10 + stop->length / 2 + 2);
}

TEST(Town, LeavesTheWayFreeIntoABayBeforeARedLight)
{
    BusyTown town(7);
    SceneObject& bay = town.world.New<KeptFree>("bay")->Object();
    bay.SetPose({-76, 0, 1.9f}, Quaternion::Euler(0, 90, 0));
    town.Put({-60, 0.1f, 2.6f}, 90);
    town.Wait(5); // cars that spawn there drive away
    TrafficManager::Car waits;
    ASSERT_TRUE(town.RunUntil(
        [&] {
            const auto found = std::ranges::find_if(town.traffic->activeTrafficCars, [](const TrafficManager::Car& each) {
                return each->HasRedLight() && each->CurrentVelocity < 0.1f &&
                       each->OwnLane()->GUID == "Main Street: Market Street to Station Street";
            });
            return found != town.traffic->activeTrafficCars.end() && (waits = *found, true);
        },
        90));
    EXPECT_GT(waits->Object().PointToLocal(bay.Position()).z, 6);
}

TEST(Town, NeverRunsIntoAPlayerWhoStopsOnTheRoad)
{
    BusyTown town;
    const Handle<TrafficLineGroup> lane = *std::ranges::find(town.traffic->trafficGroups, "Main Street: Ring Road west to Station Street",
                                                             [](const auto& group) { return group->GUID; });
    for (int i = 0; i < 12; ++i)
    {
        // The player stops right in front of a fast car, every other time by braking hard from 50 km/h.
        const TrafficPointData& place = lane->points[std::size_t(2 + i % 3)];
        // Even rounds start at rest, odd ones at 13.9 m/s, which is 50 km/h. i % 3 takes the
        // points with index 2, 3 and 4 in turn, so in 12 rounds each point meets both speeds
        // twice.
        const Vector3 velocity = Quaternion::Euler(place.cachedGlobalRotation) * Vector3::Forward() * (i % 2 ? 13.9f : 0);
        // Adds one second's worth of travel: at 13.9 m/s the place is 13.9 m further on, which
        // fits braking at about 7 m/s². At rest it is the place itself.
        const Vector3 needed = place.cachedGlobalPosition + velocity; // where the vehicle stops, which has to be free
        // If a car is within 24 m of that place, the player isn't moved. He stays where the last
        // round left him, and the traffic around him is still checked.
        if (std::ranges::none_of(town.traffic->activeTrafficCars, [&](const auto& car) { return Distance(car->CarPosition, needed) < 24; }))
        {
            town.Put(place.cachedGlobalPosition + Vector3::Up() * 0.1f, place.cachedGlobalRotation.y);
            town.Game().Vehicle->Rigidbody()->SetVelocity(velocity);
        }
        town.Wait(0.2f);
        town.world.input->Hold(Key::Down);
        town.RunUntil([&] { return town.Game().Vehicle->Velocity() < 1; }, 3);
        town.world.input->Release(Key::Down);
        town.world.Run(8, i < 6 ? 0.02f : 0.12f); // at two frame rates
        ASSERT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
    }
}

TEST(Town, GivesWayToAPlayerWhoComesOverTheMiddleOfTheStreetOrWithHisSirenOn)
{
    struct Case
    {
        float aside;
        bool siren, givesWay;
    };
    // In the car's own space negative x is to its left. 4.9 m puts the player in the oncoming
    // lane, where he is no reason to stop unless his siren sounds; 2.6 m puts him over the middle
    // of the street.
    for (const Case& c : {Case{-4.9f, false, false}, Case{-4.9f, true, true}, Case{-2.6f, false, true}})
    {
        BusyTown town;
        TrafficManager::Car car;
        ASSERT_TRUE(town.RunUntil(
            [&] {
                const auto found = std::ranges::find_if(town.traffic->activeTrafficCars, [](const TrafficManager::Car& each) {
                    const Handle<TrafficLineGroup> lane = each->RouteWrapper->GetCurrentGroup();
                    return !each->OnCrossroad && lane->GUID.starts_with("Station Street") && each->CurrentVelocity > 6 &&
                           Distance(each->CarPosition, lane->points.back().cachedGlobalPosition) > 45;
                });
                return found != town.traffic->activeTrafficCars.end() && (car = *found, true);
            },
            90));
        const SceneObject& his = car->Object();
        town.Put(his.PointToWorld({c.aside, 0.1f, 35}), his.EulerAngles().y + 180);
        if (c.siren)
            Siren::Instance()->Play();
        float slowest = INFINITY;
        town.RunUntil(
            [&] {
                // Drives the player towards the car at 6 m/s. Even if the car stands at once, the
                // gap shrinks from 35 to 8 m in 4.5 seconds, inside the 6 allowed.
                town.Game().Vehicle->Rigidbody()->SetVelocity(his.Forward() * -6);
                slowest = std::min(slowest, car->CurrentVelocity);
                return his.PointToLocal(town.Game().Vehicle->Position()).z < 8;
            },
            6);
        ASSERT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
        EXPECT_EQ(slowest < 0.5f, c.givesWay) << c.aside << " m aside, " << slowest << " m/s";
    }
}

TEST(Town, NeverRunsIntoAPlayerWhoCreepsOverACrossing)
{
    BusyTown town(3);
    CarefulDriver driver(*town.world.input);
    driver.cruise = 2;
    for (const Handle<TrafficLineGroup>& lane : town.traffic->trafficGroups)
    {
        const auto across = std::ranges::find(lane->nextGroups, Direction::Straight, &GroupConnection::direction);
        if (across == lane->nextGroups.end())
            continue;
        const TrafficPointData& end = lane->points.back();
        const Vector3 ahead = Quaternion::Euler(end.cachedGlobalRotation) * Vector3::Forward();
        town.Put(end.cachedGlobalPosition - ahead * 3 + Vector3::Up() * 0.1f, end.cachedGlobalRotation.y);
        town.Respawn();
        // From 3 m before the end, the way leads over the crossing to the first two points of the
        // lane beyond. At a cruising speed of 2 m/s the 10 seconds are enough for about 20 m.
        driver.Take(
            {end.cachedGlobalPosition, across->group->points[0].cachedGlobalPosition, across->group->points[1].cachedGlobalPosition});
        town.RunUntil([&] { return driver.Drive(*town.Game().Vehicle), town.Game().GameState() != GameState::Playing; }, 10);
        ASSERT_EQ(town.Game().GameState(), GameState::Playing) << lane->GUID << ": " << town.hit << " at " << town.hitAt;
    }
}

TEST(Town, LightsAreRightAgainAfterAWhileOutOfSight)
{
    Mission mission("level18"); // begins at a crossing
    mission.Start();
    mission.Wait(0.1f);
    const std::vector<Handle<TrafficCrossing>> all = mission.world.FindAll<TrafficCrossing>();
    const auto near = std::ranges::find_if(all, [](const Handle<TrafficCrossing>& each) { return !each->AllwaysGreen(); });
    ASSERT_NE(near, all.end());
    const auto before = (*near)->lightsStates;
    // Jumps the clock with no frames in between, as if the crossing had not been updated
    // meanwhile. The 0.1 s after it must be enough for the lights to catch up.
    mission.Game().ElapsedTime += LightTimes().Total(); // until the other direction has green
    mission.Wait(0.1f);
    EXPECT_NE((*near)->lightsStates, before);
}

TEST(Town, SignsAndLightsStandOnThePavementClearOfTheCorners)
{
    BusyTown town;
    std::vector<Handle<SceneObject>> posts;
    for (const Handle<SignStop>& sign : town.world.FindAll<SignStop>())
        posts.push_back(&sign->FindBelow<MeshRenderer>()->Object());
    for (const Handle<TrafficCrossing>& crossing : town.world.FindAll<TrafficCrossing>())
        for (const Handle<SceneObject>& lights : {crossing->bottomLights, crossing->rightLights, crossing->topLights, crossing->leftLights})
            if (lights)
                posts.push_back(lights);
    EXPECT_GT(posts.size(), 15u);
    for (const Handle<SceneObject>& post : posts)
        for (const Vector3& side : {Vector3::Right(), -Vector3::Right(), Vector3::Forward(), -Vector3::Forward()})
        {
            // Rays start 1 m up and 0.3 m to each of four sides of the post and look down 2 m. A
            // hit above 0.1 m counts as pavement; a lower one means that the street is too near,
            // and no hit at all fails too.
            const Vector3 above{post->Position().x, 1, post->Position().z};
            const auto ground = town.world.Get<Physics>().Raycast(
                {above + side * 0.3f, -Vector3::Up()}, 2, Layers::Current().Mask({"Default", "IgnoreVehicleCollisions"}), Triggers::Ignore);
            EXPECT_TRUE(ground && ground->point.y > 0.1f) << post->Name() << " at " << ToText(above);
        }
}
