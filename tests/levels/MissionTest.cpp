#include "Mission.h"
#include "CarefulDriver.h"
#include "cameras/CameraSettingsManager.h"
#include "controls/PlayerInput.h"
#include "core/game/CrashHandling.h"
#include "engine/object/LiveState.h"
#include "engine/render/Camera.h"
#include "levels/GameFinishMonitor.h"
#include "levels/LevelDataManager.h"
#include "levels/PreciseParkingFinish.h"
#include "navigation/FrameVisual.h"
#include "navigation/WaypointArrow.h"
#include "navigation/WaypointArrowPlate.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "sdk/facade/Hubrex.h"
#include "sdk/platform/PlatformHubrex.h"
#include "server/LoopbackServer.h"
#include "traffic/graph/TrafficLineGroup.h"
#include "traffic/graph/TrafficManager.h"
#include "traffic/people/PedestrianManager.h"
#include "ui/menus/MenuManager.h"
#include "vehicles/Trailer.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine;
using namespace Trevalo;

namespace
{
struct Drive
{
    const char* level;
    std::vector<Vector3> way;
    float cruise = 11;
    bool stopsAtEnd = true;
    std::vector<const char*> lanes = {}; ///< of the traffic, before the way
    bool heedsLights = false;
};

/// The points of the lanes that the player has before him, and then the way.
std::vector<Vector3> WayOf(const Drive& drive, const Vector3& start)
{
    std::vector<Vector3> way;
    for (const char* name : drive.lanes)
        for (const Handle<Traffic_v2::TrafficLineGroup>& lane : Traffic_v2::TrafficManager::Instance()->trafficGroups)
            if (lane->GUID == name)
                for (const Traffic_v2::TrafficPointData& point : lane->points)
                    way.push_back(point.cachedGlobalPosition);
    if (!drive.lanes.empty()) // what lies behind the start
    {
        const auto nearest = std::ranges::min_element(way, {}, [&](const Vector3& point) { return Distance(point, start); });
        way.erase(way.begin(), nearest + 1);
    }
    way.insert(way.end(), drive.way.begin(), drive.way.end());
    return way;
}

class Missions : public testing::TestWithParam<Drive>
{
};

TEST_P(Missions, CanBeWonWithThreeStars)
{
    Mission mission(GetParam().level);
    CarefulDriver driver(*mission.world.input);
    driver.way = WayOf(GetParam(), mission.Game().Vehicle->Position());
    driver.cruise = GetParam().cruise;
    driver.stopsAtEnd = GetParam().stopsAtEnd;
    driver.heedsLights = GetParam().heedsLights;
    EXPECT_TRUE(mission.Drive(driver, 150)) << mission.story;
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << "it hit " << mission.hit << " at " << mission.hitAt;
    EXPECT_EQ(mission.Game().Score->StarCount(), 3) << mission.Game().Score->ScoredTime() << " s of " << mission.Game().BestTime;
    EXPECT_NEAR(mission.Game().BestTime / mission.Game().Score->ScoredTime(), 1.1f, 0.1f) << "the target time is too easy or too hard";
}

INSTANTIATE_TEST_SUITE_P(
    All, Missions,
    testing::Values(
        Drive{"level01", wayOfLevel01, 14, false},
        Drive{"level02",
              {{-97, 0, 100},
               {-97, 0, 74},
               {-94, 0, 68},
               {-88, 0, 66.3f},
               {-46, 0, 66.6f},
               {-42.5f, 0, 64},
               {-41, 0, 59},
               {-41, 0, 52},
               {-38.5f, 0, 47},
               {-36.5f, 0, 43},
               {-36.5f, 0, 38}}},
        Drive{"level03",
              {{-97.2f, 0, -30},
               {-97.2f, 0, -57},
               {-94, 0, -63.5f},
               {-88, 0, -65.5f},
               {-60, 0, -64.5f},
               {-54, 0, -63.5f},
               {-50.5f, 0, -65.5f},
               {-49.5f, 0, -69},
               {-49.5f, 0, -72}}},
        Drive{"level04", wayOfLevel04, 18, false},
        Drive{"level05",
              {{-11.7f, 0, -121},
               {-11.7f, 0, -92},
               {-13.5f, 0, -86},
               {-19, 0, -83.5f},
               {-26, 0, -82.5f},
               {-30.5f, 0, -84},
               {-31.5f, 0, -87.5f},
               {-31.5f, 0, -91}},
              11},
        Drive{"level11",
              {{100, 0, 11.5f}},
              13,
              false,
              {"Station Street: Ring Road south to Main Street", "Main Street: Station Street to Market Street",
               "Main Street: Market Street to Mill Lane", "Main Street: Mill Lane to Church Lane"}},
        Drive{"level12",
              {{-92.8f, 0, 61},
               {-90, 0, 65},
               {-85, 0, 66.2f},
               {-46, 0, 66.4f},
               {-42.5f, 0, 64},
               {-41, 0, 59},
               {-41, 0, 52},
               {-38, 0, 47},
               {-32, 0, 44.5f},
               {-30.5f, 0, 41},
               {-30.5f, 0, 38}},
              11,
              true,
              {"Main Street: Church Lane to Mill Lane", "Main Street: Mill Lane to Market Street",
               "Main Street: Market Street to Station Street", "Station Street: Main Street to School Lane"},
              true},
        Drive{"level13",
              {{10, 0, 11.5f}, {19, 0, 12}, {25.5f, 0, 17}, {27, 0, 25}, {27, 0, 58}, {25, 0, 66}, {19, 0, 69.9f}, {-90, 0, 69.9f}},
              13,
              false,
              {"Station Street: Ring Road south to Main Street", "Main Street: Station Street to Market Street"}},
        Drive{"level15", {{-187.2f, 0, 4}, {-184.5f, 0, -4}, {-178, 0, -7.5f}, {-55, 0, -7.2f}, {0, 0, 10.5f}, {120, 0, 11.5f}}, 15, false},
        Drive{"level16",
              {{26.5f, 0, 64},
               {23, 0, 68.5f},
               {16, 0, 69.9f},
               {-30, 0, 69.9f},
               {-38, 0, 68},
               {-42, 0, 63},
               {-42.5f, 0, 56},
               {-42.5f, 0, 51},
               {-44.5f, 0, 46},
               {-45.5f, 0, 42},
               {-45.5f, 0, 38}},
              10,
              true,
              {"Market Street: Main Street to School Lane"}},
        Drive{"level19",
              {{-114, 0, -7.2f},
               {-106, 0, -6.6f},
               {-100, 0, -3},
               {-96.5f, 0, 3},
               {-94.8f, 0, 12},
               {-93.2f, 0, 28},
               {-93.2f, 0, 56},
               {-92.8f, 0, 61},
               {-90, 0, 65},
               {-85, 0, 66.2f},
               {-46, 0, 66.4f},
               {-42.5f, 0, 64},
               {-41, 0, 59},
               {-41, 0, 52},
               {-38, 0, 47},
               {-32, 0, 44.5f},
               {-30.5f, 0, 41},
               {-30.5f, 0, 38}},
              10},
        Drive{"level26",
              {{-70, 0, -19}, {-80, 0, -14}, {-90, 0, -4}, {-99, 0, 5}, {-108, 0, 8}, {-160, 0, 8}, {-174, 0, 6}, {-192, 0, 1}},
              13,
              false},
        Drive{"level28",
              {{-93.2f, 0, 30},
               {-93.2f, 0, 56},
               {-92.8f, 0, 61},
               {-90, 0, 65},
               {-85, 0, 66},
               {10, 0, 66.1f},
               {17, 0, 66},
               {21.5f, 0, 63},
               {23, 0, 57},
               {23, 0, 26},
               {24, 0, 18},
               {28, 0, 13},
               {35, 0, 11.5f},
               {90, 0, 11.5f}},
              9,
              false},
        Drive{"level36",
              {{156, 0, 11.5f}},
              11,
              false,
              {"Mill Lane: Ring Road to Harbour Lane", "Mill Lane: Harbour Lane to Main Street", "Main Street: Mill Lane to Church Lane",
               "Main Street: Church Lane to Ring Road east"}},
        Drive{"level38", {{-95, 0, -64.5f}, {-80, 0, -65}, {-66, 0, -65.2f}, {-58, 0, -66.4f}, {-46, 0, -66.4f}, {-32.9f, 0, -66.4f}}, 7},
        Drive{"level41",
              {{8, 0, 11.5f}},
              11,
              false,
              {"Station Street: School Lane to Main Street", "Main Street: Station Street to Market Street"}},
        Drive{"level42",
              {{69, 0, 11.5f}},
              11,
              true,
              {"Station Street: School Lane to Main Street", "Main Street: Station Street to Market Street",
               "Main Street: Market Street to Mill Lane"}},
        Drive{"level51",
              {{140, 0, 11.5f},
               {149, 0, 11.5f},
               {155, 0, 13.5f},
               {159, 0, 18},
               {160, 0, 23},
               {160, 0, 32},
               {161, 0, 40},
               {162, 0, 46},
               {165.5f, 0, 52},
               {170, 0, 57},
               {172.3f, 0, 62},
               {172.3f, 0, 74},
               {168, 0, 91}},
              12,
              false},
        Drive{"level56", {{-11.7f, 0, -108}, {-6, 0, -101}, {8, 0, -90}, {20, 0, -79}, {26, 0, -78}, {32, 0, -78}}, 10},
        Drive{"level61",
              {{-114, 0, -7.2f},
               {-106, 0, -6.6f},
               {-100, 0, -3},
               {-96.5f, 0, 3},
               {-94.8f, 0, 12},
               {-93.2f, 0, 28},
               {-93.2f, 0, 106},
               {-94.5f, 0, 115},
               {-98.5f, 0, 122},
               {-106, 0, 127},
               {-117, 0, 129.4f},
               {-127, 0, 126},
               {-160, 0, 106},
               {-178, 0, 90},
               {-185.5f, 0, 74},
               {-187.2f, 0, 60},
               {-187.2f, 0, 30}},
              11,
              false}),
    [](const auto& drive) { return drive.param.level; });

TEST(Mission, ACarPutBackAnywhereInTownGoesTheSameWay)
{
    Mission mission("level04");
    Traffic_v2::PedestrianManager::Instance()->Object().SetActive(false); // this one wouldn't stop for them
    ScriptedDriver driver(*mission.world.input);
    driver.way = {{-187.2f, 0, 60}, {-187.2f, 0, 4}, {-184.5f, 0, -4}, {-178, 0, -7.5f}, {-55, 0, -7.5f}};
    const Handle<RigidBody> body = mission.Game().Vehicle->Rigidbody();
    const LiveState state(mission.Game().Vehicle->Object());
    struct Moment
    {
        std::vector<std::byte> state;
        Vector3 position;
        Pad pad;
    };
    std::vector<Moment> drive;
    for (int i = 0; i < 1250; ++i)
    {
        driver.Drive(*mission.Game().Vehicle);
        drive.push_back({state.Take(), body->Position(), mission.world.input->NextPads()[0]});
        mission.world.Frame(GameClock::Step());
    }
    EXPECT_GT(Distance(drive.front().position, drive.back().position), 140);
    for (std::size_t from = 100; from < 1100; from += 90)
    {
        state.Put(drive[from].state);
        float off = 0;
        for (std::size_t i = from; i < from + 150; ++i)
        {
            off = std::max(off, Distance(body->Position(), drive[i].position));
            mission.world.input->NextPads()[0] = drive[i].pad;
            mission.world.Frame(GameClock::Step());
        }
        EXPECT_LT(off, 0.01f) << "from " << ToText(drive[from].position);
    }
}

const char* const loading = "records LoadingLevel preload vehicle WaitingForPlayer loaded";

TEST(Mission, TellsWhatHappensInOneOrder)
{
    Mission mission("level03");
    EXPECT_EQ(mission.Story(), "vehicle WaitingForPlayer loaded"); // what came before was told before anybody listened
    mission.Start();
    EXPECT_EQ(mission.Story(), "Playing started");
    mission.Game().RestartLevel();
    mission.Game().RestartLevel(); // refused: it loads already
    mission.Load();
    EXPECT_EQ(mission.Story(), std::string("restart RestartingLevel ") + loading);
    mission.Start();
    mission.Put({-49.5f, 0.1f, -72}, 180);
    mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 8);
    EXPECT_EQ(mission.Story(), "Playing started EndGameAnimation swing EndGameScreen finished");
    EXPECT_EQ(mission.Game().CurrentScoreData()->StarCount, 3);
}

TEST(Mission, IsWonWhateverIsHitAfterTheGoal)
{
    Mission mission("level03");
    mission.Start();
    mission.Game().PlayEndGameAnimation();
    mission.Game().StartCrashHandlingProcess(CrashContext::EndAreaCrash);
    mission.world.input->Hold(Key::Up); // who still drives doesn't cut the last picture short
    mission.Wait(0.4f);
    EXPECT_EQ(mission.Game().GameState(), GameState::EndGameAnimation);
    mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 3);
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
}

TEST(Mission, IsLostWhenTheTimeIsUp)
{
    Mission mission("level01");
    mission.Start();
    mission.Story();
    mission.Put({-178, 0.1f, -7.4f}, 90);
    mission.Game().ElapsedTime = mission.Game().TimeLimit - 5;
    EXPECT_FALSE(mission.RunUntil([&] { return mission.Game().GameState() != GameState::Playing; }, 4));
    mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 6);
    EXPECT_EQ(mission.Story(), "CheckingContinue EndGameAnimation swing EndGameScreen finished");
    EXPECT_EQ(mission.Game().GameResult, GameResult::Failed);
    EXPECT_EQ(mission.Text("cause"), "Time is up");
    EXPECT_EQ(mission.Text("way left"), "Mission 1 · 150 m from the goal");
    EXPECT_EQ(mission.Game().CurrentScoreData()->TimeBest, 0);
}

TEST(Mission, IsLostAfterACrash)
{
    struct Case
    {
        const char* level;
        std::vector<Vector3> way; ///< into a parked car, and into a shop
    };
    for (const Case& c :
         {Case{"parking", {{-11.7f, 0, -121}, {-11.7f, 0, -90}, {-25.5f, 0, -78}}}, Case{"level51", {{110, 0, 11.5f}, {140, 0, 26}}}})
    {
        Mission mission(c.level);
        ScriptedDriver driver(*mission.world.input);
        driver.way = c.way;
        EXPECT_TRUE(mission.Drive(driver, 30));
        EXPECT_EQ(mission.Game().GameResult, GameResult::Failed) << c.level;
        EXPECT_TRUE(mission.hit.starts_with("collider_")) << mission.hit;
        EXPECT_EQ(mission.Text("cause"), "You crashed");
    }
}

TEST(Mission, ABayCountsOnlyTheRightWayRound)
{
    Mission mission("level02");
    mission.Start();
    mission.Put({-36.5f, 0.1f, 38}, 0);
    EXPECT_FALSE(mission.RunUntil([&] { return mission.Game().GameState() != GameState::Playing; }, 4));
    const Handle<FrameVisual> frame = mission.world.Only<FrameVisual>();
    EXPECT_EQ(frame->Color(), frame->DefaultColor());
    mission.Put({-36.5f, 0.1f, 38}, 180);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameAnimation; }, 4));
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
}

TEST(Mission, ACrookedTrailerCostsPrecision)
{
    const auto park = [](float turned) {
        Mission mission("level38");
        mission.Start();
        mission.Put({-32, 0.05f, -66.4f}, 90);
        RigidBody& trailer = *mission.Game().Trailers.at(0)->Rigidbody();
        const Quaternion rotation = Quaternion::Euler(0, 90 + turned, 0);
        trailer.SetPosition(Vector3{-36.2f, 0.05f, -66.4f} - rotation * Vector3{0, 0, 3.3f}); // the hitch stays where it is
        trailer.SetRotation(rotation);
        trailer.SetVelocity({});
        mission.Wait(0.2f);
        return mission.world.Only<Levels::PreciseParkingFinish>()->ParkingPrecision();
    };
    const float straight = park(0);
    EXPECT_GT(straight, 0.9f);
    EXPECT_LT(park(15), straight - 0.1f);
}

TEST(Mission, ShowsTheVehicleFromBehindAndTheWayToTheGoal)
{
    Mission mission("level01");
    mission.Start();
    const WaypointArrow& arrow = *mission.world.Only<WaypointArrow>();
    const Camera& eye = *mission.world.Only<WaypointArrowPlate>()->eye;
    struct Case { float yaw; Vector3 arrow; }; // from straight ahead; the arrow on its plate: x right, y up
    for (const Case& c : {Case{0, {0, 1, 0}}, Case{-90, {1, 0, 0}}, Case{90, {-1, 0, 0}}, Case{180, {0, -1, 0}}})
    {
        mission.Put({-45.6f, 0.1f, -3.8f}, 71 + c.yaw); // 20 metres before the goal
        mission.Wait(1.5f);
        ASSERT_EQ(mission.Game().GameState(), GameState::Playing) << "it hit " << mission.hit;
        EXPECT_NEAR(arrow.TargetDistance().value_or(0), 20, 1);

        const SceneObject& car = mission.Game().Vehicle->Object();
        const Camera& camera = *Camera::Main();
        const Vector3 tail = camera.WorldToViewport(car.Position() - car.Forward() * 2.5f);
        const Vector3 nose = camera.WorldToViewport(car.Position() + car.Forward() * 2.5f);
        EXPECT_NEAR(tail.x, 0.5f, 0.1f);
        EXPECT_TRUE(tail.y > 0 && tail.y < nose.y && nose.y < 0.6f) << tail.y << " " << nose.y;
        EXPECT_GT(nose.z, tail.z) << "the camera looks at its front";
        const Vector3 goal = camera.WorldToViewport(mission.Game().FinishMonitor->Position());
        EXPECT_EQ(goal.z > 0 && goal.x > 0 && goal.x < 1, c.yaw == 0);
        const Handle<SceneObject> mark = mission.world.Find("upright"); // the arrow over the goal
        EXPECT_TRUE(mark && mark->IsActive() && Distance(mark->Position(), mission.Game().FinishMonitor->Position()) < 1);

        const SceneObject& model = arrow.Object().Child(arrow.Object().ChildCount() - 1);
        Vector3 pointing = eye.WorldToViewport(model.Position() + model.Forward()) - eye.WorldToViewport(model.Position());
        pointing.z = 0;
        EXPECT_GT(Dot(Normalized(pointing), c.arrow), 0.95f) << "heading " << c.yaw;
    }
    mission.Put({-26.7f, 0.1f, 2.7f}, 71);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameAnimation; }, 4));
    EXPECT_FALSE(arrow.TargetDistance());
}

TEST(Mission, TheViewTurnsOnlyOnALongerWayBackwards)
{
    Mission mission("level01");
    mission.Start();
    RigidBody& body = *mission.Game().Vehicle->Rigidbody();
    using enum RelativeCameraPosition;
    struct Case { float speed; RelativeCameraPosition view; };
    for (const Case& c : {Case{-3, Back}, Case{-8, Front}, Case{-3, Front}, Case{2, Back}})
    {
        body.SetVelocity(mission.Game().Vehicle->Object().Forward() * c.speed);
        mission.Wait(0.1f);
        EXPECT_EQ(CameraSettingsManager::Instance().CurrentCameraPosition(), c.view) << c.speed << " m/s";
    }
}

TEST(Mission, StartsAnewEachTimeAndKeepsTheBestOne)
{
    Mission mission("level03");
    const std::string wholeTime = mission.Text("left");
    float best = 0;
    for (const float time : {20.0f, 8.0f, 15.0f})
    {
        EXPECT_EQ(mission.Text("left"), wholeTime);
        mission.Start();
        EXPECT_LT(mission.Game().ElapsedTime, 1);
        mission.Game().ElapsedTime = time;
        mission.Put({-49.5f, 0.1f, -72}, 180);
        ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 8));
        const float scored = mission.Game().Score->ScoredTime();
        EXPECT_GE(scored, time);
        best = best == 0 ? scored : std::min(best, scored);
        EXPECT_EQ(mission.Game().CurrentScoreData()->TimeBest, best);
        MenuManager::Instance().CloseAll(false);
        mission.Game().RestartLevel();
        mission.Load();
        mission.world.Frame();
    }
}

TEST(Mission, CanBeDrivenWhenItHasLoadedBehindThePauseMenu)
{
    Mission mission("level01");
    mission.Game().RestartLevel();
    mission.world.Frame();
    mission.world.SetPaused(true); // the window has lost the focus
    mission.Load();
    mission.world.SetPaused(false);
    mission.Wait(1);
    MenuManager::Instance().CloseMenu("PauseMenu");
    mission.Wait(1);
    PlayerInput::Instance().SetUseRemote(true); // the pedal on the screen: keys would choose the gear themselves
    PlayerInput::Instance().SetThrottle(1);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().Vehicle->DrivingDirection() > 5; }, 5));
}

TEST(Mission, StartsThoughAListenerFails)
{
    Mission mission("level03");
    for (Event<>* event : {&mission.Game().LevelPreload, &mission.Game().VehicleLoaded, &mission.Game().LevelLoaded})
        event->Add([] { throw std::runtime_error("a bad listener"); });
    mission.Game().LoadLevel(false);
    mission.Load();
    EXPECT_EQ(mission.Game().GameState(), GameState::WaitingForPlayer);
    EXPECT_FALSE(mission.Game().IsLoadingLevel);
    EXPECT_TRUE(mission.world.log->Has("exception: a bad listener"));
}

TEST(Mission, CanComeFromTheLevelServer)
{
    Mission mission("level03");
    LoopbackServer server;
    Hubrex::Instance()->platformHubrex->LocalParameters["levelUrl"] = server.Address("/");
    const auto offer = [&](const char* path, const std::vector<std::byte>& level) {
        server.Set(path, {std::string(reinterpret_cast<const char*>(level.data()), level.size())});
    };
    Levels::LevelData bare = *Levels::LevelDataManager::Instance().LastLoadedLevelData;
    bare.Settings = nullptr;
    offer("/level01.txt", DataManagement::Serializer::Serialize(bare));
    offer("/level02.txt", Levels::LevelDataManager::Instance().ReadDataFile("Levels/Marvoss/level02"));
    server.Set("/level04.txt", {"no level"});
    std::string answer;
    const auto load = [&](const char* name) {
        answer = "none";
        mission.Game().LoadLevelWWW(name, [&](const std::string& error) { answer = error; });
        for (int i = 0; i < 1000 && mission.Game().IsLoadingLevel; ++i)
        {
            mission.world.Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    };
    load("level04");
    EXPECT_EQ(answer, "Serialization error");
    load("level05");
    EXPECT_EQ(answer, "none");
    load("level02");
    EXPECT_EQ(answer, "");
    EXPECT_EQ(mission.Game().GameState(), GameState::WaitingForPlayer);
    EXPECT_EQ(mission.Game().CurrentLevelSettings->LevelName, "level02");
    load("level01");
    EXPECT_TRUE(mission.world.log->Has("error: The level level01 can't be played: it has no settings, or no vehicle"));
}

TEST(Mission, SurvivesDamagedLevels)
{
    Mission mission("level03");
    Levels::LevelDataManager& levels = Levels::LevelDataManager::Instance();
    const std::vector<std::byte> good = levels.ReadDataFile("Levels/Marvoss/level03");
    ASSERT_GT(good.size(), 100u);
    std::mt19937 chance(7);
    int readable = 0;
    for (int i = 0; i < 300; ++i)
    {
        std::vector<std::byte> bad = good;
        if (i % 3 == 0)
            bad.resize(chance() % bad.size());
        else
            for (int change = 0; change < 1 + i % 5; ++change)
                bad[chance() % bad.size()] = std::byte(chance());
        const auto data = DataManagement::Serializer::Deserialize<Levels::LevelData>(bad);
        readable += bool(data);
        levels.LoadLevel(data);
        mission.world.Frame();
    }
    EXPECT_GT(readable, 0);
}
}
