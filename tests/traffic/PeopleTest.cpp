/*
 * Runs levels frame by frame and checks what pedestrians do: where they walk, when they cross, how
 * they avoid vehicles and what a rewind gives back. Most tests build a Pavement, which starts a
 * level with a vehicle that walls can't stop. They place that vehicle with Put, let simulated time
 * pass with Wait or RunUntil, and read the pedestrians' state from the manager's active list.
 * Several tests refresh InvisibleStartTime while time runs, because a pedestrian who is out of
 * sight for long is taken away. The pool test at the end needs no level.
 */
#include "BusyTown.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Template.h"
#include "levels/CampaignDriver.h"
#include "levels/Mission.h"
#include "mission/CrashHandling.h"
#include "mission/recording/GameStateRecorder.h"
#include "traffic/people/PedestrianManager.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"
#include "traffic/town/TrafficManager.h"
#include "traffic/town/TrafficRoute.h"
#include "vehicles/car/Siren.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic_v2;
using Performance::DevicePerformanceClass;

namespace
{
struct Pavement : Mission
{
    explicit Pavement(const char* level) : Mission(level)
    {
        Start();
        // Far more than the 600 simulated seconds of the longest test here, so the clock doesn't
        // end a mission halfway.
        game->TimeLimit = 10000;
        game->Vehicle->cancollide = false; // ignores walls and trees, but not people
    }
    /// The first pedestrian who walks along a pavement.
    PedestrianBehaviour& AnyWalker()
    {
        RunUntil([&] { return Find() != nullptr; }, 20);
        return *Find();
    }
    PedestrianBehaviour* Find()
    {
        // The speed limit passes over who stands or slows down, and the path's type passes over
        // who crosses a street. So callers can take the walker's Forward() as the direction of a
        // pavement.
        for (const PedestrianManager::Pedestrian& each : people->ActivePedestrians())
            if (each->Velocity > 0.9f && each->CurrentGroup->pointType == PointType::Pavement)
                return &*each;
        return nullptr;
    }
    // Initialised once the Mission base is built but before the constructor's body calls Start(),
    // so the manager has to exist as soon as the level is loaded.
    PedestrianManager* people = &*PedestrianManager::Instance();
};
}

TEST(People, StrollAmongTheTrafficAndCrossAtGreen)
{
    Pavement town("level12");
    // DestroyNow() removes the level's own routes before the busy ones are copied in, so the two
    // containers never exist side by side. The level has already started with the old ones, which
    // is why both events are raised again by hand.
    town.world.Only<TrafficRouteContainer>()->Object().DestroyNow();
    Template::Copy("Prefabs/PerLevel/Traffic/Busy");
    town.Game().GameRestart.Raise();
    town.Game().VehicleLoaded.Raise();
    struct Place
    {
        Vector3 position;
        float yaw;
    };
    const Place places[]{
        {{52, 0.1f, 16.5f}, 270}, {{-70, 0.1f, 2.6f}, 90}, {{27, 0.1f, 60}, 0}, {{-40, 0.1f, 66.1f}, 90}}; // places with people
    // Who is on a crossing at the moment. insert() reports true just for the frame in which
    // somebody steps on it, and erase() lets the same person count again at the next crossing.
    std::set<const PedestrianBehaviour*> crossing;
    int walksBegun = 0;
    // Average number of people ahead of the car within 50 m: each adds 1/36000 per frame, so two
    // who stay in view throughout make 2.
    float near = 0;
    const int frames = 60 * 600;
    for (int i = 0; i < frames; ++i)
    {
        // Moves the car at frames 0, 9000, 18000 and 27000, that is every 150 seconds. As i stays
        // below 36000, the index never reaches 4.
        if (i % (frames / 4) == 0)
            town.Put(places[i / (frames / 4)].position, places[i / (frames / 4)].yaw);
        town.world.Frame(1 / 60.0f);
        const SceneObject& car = town.Game().Vehicle->Object();
        for (const PedestrianManager::Pedestrian& each : town.people->ActivePedestrians())
        {
            const TrafficLineGroup& path = *each->CurrentGroup;
            ASSERT_FALSE(each->Crashed) << path.GUID << " " << ToText(each->Position());
            const Vector3 place = car.PointToLocal(each->Position());
            near += place.z > 0 && Length(place) < 50 ? 1.0f / frames : 0;
            ASSERT_FALSE(std::abs(place.x) < 1 && std::abs(place.z) < 2.8f) << "walks into the player's car";
            if (!path.GUID.ends_with("walk"))
                crossing.erase(&*each);
            else if (crossing.insert(&*each).second && !path.crossing->AllwaysGreen())
            {
                ++walksBegun;
                EXPECT_EQ(path.crossing->lightsStates[std::size_t(path.incomingSide)], TrafficCrossing::LightState::Green) << path.GUID;
            }
        }
    }
    EXPECT_GT(walksBegun, 0);
    EXPECT_GT(near, 2);
    EXPECT_GT(TrafficManager::Instance()->activeTrafficCars.size(), 3u);
}

TEST(People, StayOffTheStreetWhileASirenSounds)
{
    Pavement town("level12");
    town.Put({52, 0.1f, 16.5f}, 270); // before the lights of the market
    ASSERT_TRUE(Siren::Instance());
    Siren::Instance()->Play();
    int waiting = 0;
    for (int second = 0; second < 240; ++second)
    {
        town.Wait(1);
        for (const PedestrianManager::Pedestrian& each : town.people->ActivePedestrians())
        {
            const bool isNear = Distance(each->Position(), town.Game().Vehicle->Position()) < 50;
            // Whoever is on the street when the siren starts gets time to leave it: the first look
            // that counts is second 21, after 22 simulated seconds.
            EXPECT_FALSE(isNear && each->CurrentGroup->IsWalk() && second > 20) << second << " s: " << ToText(each->Position());
            // Adds up seconds over all people, so one who stands at a kerb for 21 looks is enough.
            // Without this sum, an empty street would pass as well.
            waiting += isNear && each->CurrentGroup->GUID.ends_with("kerb") && !each->NextPoint;
        }
    }
    EXPECT_GT(waiting, 20);
}

TEST(People, WalkAheadWhereAMissionBegins)
{
    using enum Performance::DevicePerformanceClass;
    for (const auto machine : {Slow, Fast})
    {
        Mission mission("level03", false, machine);
        const SceneObject& car = mission.Game().Vehicle->Object();
        const auto& people = PedestrianManager::Instance()->ActivePedestrians();
        // A dot product above 0.8 means within about 37 degrees to either side of the car's
        // forward direction.
        const auto ahead = std::ranges::count_if(people, [&](const auto& each) {
            const Vector3 way = each->Position() - car.Position();
            return Length(way) < 70 && Dot(Normalized(way), car.Forward()) > 0.8f;
        });
        EXPECT_GE(ahead, 3) << people.size();
        // Together with the lower limit this asks for at least eight people: with 3 ahead, the
        // halved size has to be 4 or more.
        EXPECT_LT(ahead, std::ssize(people) / 2); // the others are out of sight
    }
}

TEST(People, ChildrenWaveToWhoComesNear)
{
    Pavement town("level12");
    Handle<PedestrianBehaviour> child;
    town.RunUntil(
        [&] {
            for (const PedestrianManager::Pedestrian& each : town.people->ActivePedestrians())
                if (each->Object().Name().starts_with("child") && Distance(each->Position(), town.Game().Vehicle->Position()) > 40)
                    child = each;
            return bool(child);
        },
        20);
    ASSERT_TRUE(child);
    town.Wait(0.2f); // until the child has noticed that nobody is near
    const Vector3 way = child->Object().Forward();
    town.Put(child->Position() - way * 12, Quaternion::Look(way).EulerAngles().y);
    const Handle<SceneObject> arm = child->Object().FindChild("arm_right");
    // The arm's own up axis has to point more than 30 degrees below the horizontal, which shows
    // that the arm is raised.
    EXPECT_TRUE(town.RunUntil([&] { return arm->Up().y < -0.5f; }, 3));
}

TEST(People, NeverWalkThroughWhatStandsThere)
{
    for (const char* level : {"level12", "level43", "level61"}) // missions with people waiting on the pavement, or a garland above it
    {
        Pavement town(level);
        const Physics& physics = town.world.Get<Physics>();
        // Sweeps a ball of 0.25 m radius at a height of 0.9 m, which covers 0.65 to 1.15 m above
        // the path: kerbs pass below it, and what hangs higher passes above. ADD_FAILURE doesn't
        // end the test, so one run reports every blocked stretch.
        const auto isFree = [&](const Vector3& from, const Vector3& to, const std::string& path) {
            const Vector3 up = Vector3::Up() * 0.9f;
            if (const auto hit =
                    physics.SphereCast({from + up, Normalized(to - from)}, 0.25f, Distance(from, to),
                                       Layers::Current().Mask({"Default", "IgnoreVehicleCollisions"}), Triggers::Ignore, AtStart::Report))
                ADD_FAILURE() << path << " leads through " << hit->object->Name() << " at " << ToText(hit->point) << " in " << level;
        };
        for (const Handle<TrafficLineGroup>& path : town.world.FindAll<TrafficLineGroup>())
            if (path->pointType == PointType::Pavement || path->pointType == PointType::PavementConnector)
            {
                for (std::size_t i = 1; i < path->points.size(); ++i)
                    isFree(path->points[i - 1].cachedGlobalPosition, path->points[i].cachedGlobalPosition, path->GUID);
                for (const GroupConnection& next : path->nextGroups)
                    isFree(path->points.back().cachedGlobalPosition, next.group->points.front().cachedGlobalPosition,
                           path->GUID + ", its end,");
            }
    }
}

/// Also at a low frame rate.
TEST(People, AndADriverNeverWaitForEachOtherAtAZebra)
{
    for (const float frame : {1 / 60.0f, 1 / 12.0f})
    {
        Mission mission("level37");
        CampaignDriver driver(*mission.world.input);
        // Should driver and pedestrian wait for each other, the 120 simulated seconds run out and
        // the result isn't Finished.
        for (float time = 0; time < 120 && !mission.HasEnded(driver); time += frame)
        {
            mission.PassOver();
            mission.world.Frame(frame);
        }
        EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << 1 / frame << " pictures a second";
    }
}

TEST(People, StopBeforeAVehicleThatStandsInTheirWay)
{
    Pavement town("level02");
    PedestrianBehaviour& walker = town.AnyWalker();
    const Vector3 ahead = walker.Object().Forward();
    // atan2 gives the walker's heading in radians and 57.3 turns it into degrees; 90 more puts the
    // vehicle broadside across the path. Its local x axis then runs along the pavement.
    town.Put(walker.Position() + ahead * 2.5f, std::atan2(ahead.x, ahead.z) * 57.3f + 90);
    town.Wait(4);
    EXPECT_FALSE(walker.Crashed);
    EXPECT_GT(std::abs(town.Game().Vehicle->Object().PointToLocal(walker.Position()).x), 1);
}

/// As when turning into a car park, or backing out of a yard. The vehicle accelerates on the way.
TEST(People, AreNotHitByWhoDrivesAcrossThePavement)
{
    struct Case
    {
        float ahead, from, speed; ///< metres along the pedestrian's path and beside it; metres per second, negative in reverse
    };
    for (const Case& c : {Case{-0.5f, 10, 7}, {0.5f, 10, 7}, {2.5f, 10, 7}, {0, 6, 5}, {0, 6, -5}, {1, 6, -2}})
    {
        Pavement town("level03");
        PedestrianBehaviour& walker = town.AnyWalker();
        for (const PedestrianManager::Pedestrian& each : town.people->ActivePedestrians())
            each->Object().SetActive(&*each == &walker);
        const Vector3 way = walker.Object().Forward();
        const auto hitsWall = [&](const Vector3& side) {
            return town.world.Get<Physics>().Raycast({walker.Position() + Vector3::Up(), side}, 12, Layers::Current().Mask({"Default"}),
                                                     Triggers::Ignore);
        };
        // A ray 12 m to the right at a height of 1 m looks for houses. If it hits one, the street
        // is on the left.
        const Vector3 right = Cross(Vector3::Up(), way), street = hitsWall(right) ? -right : right;
        const bool isBackwards = c.speed < 0;
        // The car moves towards the pavement in every case. For a negative speed it is turned by
        // 180 degrees, so that its tail leads, while the direction of the velocity set below stays
        // the same.
        town.Put(walker.Position() + way * c.ahead + street * c.from,
                 std::atan2(-street.x, -street.z) * 57.3f + (isBackwards ? 180.0f : 0.0f));
        const Handle<RigidBody> car = town.Game().Vehicle->Rigidbody();
        float speed = c.from < 10 ? 0 : 7;
        const bool isThere = town.RunUntil(
            [&] {
                // Adds 2.5 m/s each second at 60 checks a second. From 6 m away the car starts at
                // rest and needs 120 checks to reach 5 m/s; from 10 m it starts at 7 and stays
                // there.
                speed = std::min(std::abs(c.speed), speed + 2.5f / 60);
                car->SetVelocity(-street * speed);
                return walker.Crashed || Dot(car->Position() - walker.Position(), street) < 1.5f; // there are houses behind the pedestrian
            },
            8);
        EXPECT_TRUE(isThere);
        EXPECT_FALSE(walker.Crashed) << c.ahead << " m ahead, at " << c.speed << " m/s";
    }
}

/// The truck's front swings out towards people who have let its rear pass.
TEST(People, StepBackFromATruckThatBacksUpAndTurns)
{
    Mission mission("level62");
    CampaignDriver driver(*mission.world.input);
    EXPECT_TRUE(mission.Drive(driver, 100));
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << "it hit " << mission.hit;
}

TEST(People, WhoRunsOneOverHasLostUnlessNothingCanHappen)
{
    struct Case
    {
        const char* level;
        GameDifficulty difficulty;
        const char* story;
    };
    const char* lost = "CheckingContinue EndGameAnimation swing EndGameScreen finished";
    for (const Case& c : {Case{"level02", GameDifficulty::Normal, lost}, Case{"level02", GameDifficulty::Baby, "CheckingContinue Playing"},
                          Case{"level18", GameDifficulty::Normal, lost}}) // a mission where a bump only costs comfort points
    {
        Pavement town(c.level);
        Settings::Chosen().SetGameDifficulty(c.difficulty);
        PedestrianBehaviour& walker = town.AnyWalker();
        // The result is dropped, as the expected stories begin with the crash and not with the
        // start of the level.
        town.Story();
        const Vector3 side = walker.Object().Forward();
        const float heading = std::atan2(side.x, side.z) * 57.3f;
        town.Put(walker.Position() - side * 2, heading); // touches the pedestrian at once
        town.Game().Vehicle->Rigidbody()->SetVelocity(side * 12);
        town.RunUntil([&] { return walker.Crashed; }, 2);
        EXPECT_TRUE(walker.Crashed);
        if (town.Game().Vehicle)
            town.Game().Vehicle->Rigidbody()->SetVelocity({}); // otherwise it would hit the next person
        town.Wait(1);
        // A lost game waits here for the player's choice, so the test ends it in his place. With
        // Baby the game is Playing again by now and this step is skipped.
        if (town.Game().GameState() == GameState::CheckingContinue)
            CrashHandling::Instance()->EndGame(); // the player could also rewind
        // Keeps the pedestrian in sight: each check moves InvisibleStartTime to the present, and
        // the comma expression then yields false, so that the full time passes.
        const auto watch = [&](float seconds) {
            town.RunUntil([&] { return walker.InvisibleStartTime = town.Game().ElapsedTime, false; }, seconds);
        };
        watch(6);
        EXPECT_EQ(town.Story(), c.story);
        if (town.Game().GameState() != GameState::Playing)
            continue;
        town.Put(walker.Position() - side * 10, heading);
        watch(1);
        EXPECT_FALSE(walker.Crashed) << "stands there for as long as he is seen";
    }
}

TEST(People, GoBackInTimeWithThePlayer)
{
    Pavement town("level12");
    town.Wait(5);
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    struct Then
    {
        Vector3 place;
        const TrafficPointData* next;
    };
    std::map<const PedestrianBehaviour*, Then> then;
    for (const PedestrianManager::Pedestrian& each : town.people->ActivePedestrians())
        then[each.Get()] = {each->Position(), each->NextPoint};
    const float time = town.Game().ElapsedTime;
    town.Wait(4);
    recorder.StartRewind();
    recorder.SetTime(time);
    town.world.Frame(0.02f);
    recorder.StopRewind(StopRewindMethod::Regular);
    ASSERT_EQ(town.people->ActivePedestrians().size(), then.size());
    std::map<const TrafficLineGroup*, int> onPath;
    for (const PedestrianManager::Pedestrian& each : town.people->ActivePedestrians())
    {
        EXPECT_LT(Distance(each->Position(), then[each.Get()].place), 0.15f);
        EXPECT_EQ(each->NextPoint, then[each.Get()].next);
        ++onPath[each->CurrentGroup.Get()];
    }
    // Moving people back isn't enough: each path's own count has to match the people who are on it
    // again.
    for (const auto& [path, people] : onPath)
        EXPECT_EQ(path->ObjectsOnGroup, people) << path->GUID;
}

TEST(People, WhoWasRunOverWalksAgainWhileTimeIsTurnedBack)
{
    Pavement town("level12");
    PedestrianBehaviour& walker = town.AnyWalker();
    town.Wait(1);
    const float before = town.Game().ElapsedTime;
    // A plain box of 1 m on the traffic layer serves as the car, so the player's own vehicle has
    // no part in the crash and the game goes on.
    const Handle<RigidBody> car = town.world.New<RigidBody>("car");
    car->Object().Add<BoxCollider>()->SetSize({1, 1, 1});
    car->Object().SetLayer(Layers::Current().Index("TrafficCar"));
    const Vector3 along = walker.Object().Forward();
    car->Object().SetPosition(walker.Position() + Vector3::Up() - along * 0.6f);
    car->SetUsesGravity(false);
    car->SetVelocity(along * 8);
    ASSERT_TRUE(town.RunUntil([&] { return walker.Crashed; }, 2));
    car->Object().Destroy();
    town.RunUntil([&] { return walker.InvisibleStartTime = town.Game().ElapsedTime, false; }, 1.5f); // stays in sight
    const float after = town.Game().ElapsedTime;
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // Jumps back, forward and back again, so that both ways between standing and lying are
    // checked. The last jump leaves the walker upright, which the walk after the rewind needs.
    for (const float time : {before, after, before})
    {
        recorder.SetTime(time);
        EXPECT_EQ(walker.Lies(), time == after);
        EXPECT_EQ(walker.Get<Animator>()->IsEnabled(), time == before);
        EXPECT_EQ(walker.Object().Up().y > 0.99f, time == before) << walker.Object().Up().y;
    }
    recorder.StopRewind(StopRewindMethod::Regular);
    const Vector3 from = walker.Position();
    town.Wait(1);
    EXPECT_GT(Distance(walker.Position(), from), 0.5f);
}

TEST(People, WhoLiesInTheStreetIsNotRunOver)
{
    BusyTown town;
    const TrafficCarBehaviour* car = nullptr;
    ASSERT_TRUE(town.RunUntil(
        [&] {
            for (const TrafficManager::Car& each : town.traffic->activeTrafficCars)
                if (each->CurrentVelocity > 6 && !each->Braking && !each->OnCrossroad)
                    car = &*each;
            return car && !PedestrianManager::Instance()->ActivePedestrians().empty();
        },
        30));
    PedestrianBehaviour& who = *PedestrianManager::Instance()->ActivePedestrians().front();
    who.Object().SetPosition(car->Position() + car->Object().Forward() * 16);
    who.Crashed = true;
    who.SetRagdoll();
    town.RunUntil([&] { return who.InvisibleStartTime = town.Game().ElapsedTime, false; }, 8); // keeps the pedestrian in sight
    EXPECT_LT(car->CurrentVelocity, 0.1f);
    EXPECT_GT(car->Object().PointToLocal(who.Position()).z, 2.5f);
    EXPECT_TRUE(town.RunUntil([&] { return car->CurrentVelocity > 3; }, 15)) << "he was taken away, and it waits";
}

TEST(PedestrianPool, HasTheSizeOfTheNearestClassBelow)
{
    PedestrianPoolData pool{.defaultPedestrianPool = 8};
    struct Case
    {
        DevicePerformanceClass added;
        int size, expected;
    };
    for (const Case& c : {Case{DevicePerformanceClass::Fast, 20, 8}, Case{DevicePerformanceClass::Slow, 4, 4},
                          Case{DevicePerformanceClass::Medium_Fast, 12, 4}, Case{DevicePerformanceClass::Medium, 6, 6}})
    {
        // The table grows from case to case, and a Medium device asks each time. Fast 20 lies
        // above it, so the default 8 holds; Slow 4 lies below and gives 4; Medium_Fast 12 is too
        // high and changes nothing; Medium 6 fits exactly.
        pool.pedestrianPool.push_back({c.added, c.size});
        EXPECT_EQ(pool.SizeFor(DevicePerformanceClass::Medium), c.expected);
    }
}
