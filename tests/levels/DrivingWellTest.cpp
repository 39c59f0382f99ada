#include "CarefulDriver.h"
#include "Mission.h"
#include "cameras/CabinCamera.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "controls/ChangeDoorCommand.h"
#include "navigation/BusStop.h"
#include "scoring/Score.h"
#include "scoring/comfort/ComfortPoints.h"
#include "scoring/comfort/GPSPlayerCar.h"
#include "scoring/drift/PointsManager.h"
#include "traffic/people/PedestrianBehaviour.h"
#include "traffic/people/PedestrianManager.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/Wheel.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <gtest/gtest.h>

#include <chrono>

using namespace engine;
using namespace Trevalo;
using Scoring::ComfortPoints;

namespace
{
struct Habits
{
    bool wearsBelt = true;
    bool heedsLights = true;
    bool heedsSigns = true;
    std::size_t turnsShown = 5; ///< with the indicator, from the first one on
    float speed = 8;
};

/// Takes the patients home, by the keys of the dashboard.
class Chauffeur : public CarefulDriver
{
public:
    Chauffeur(Mission& mission, const Habits& habits) : CarefulDriver(*mission.world.input), mission(mission), habits(habits)
    {
        heedsLights = habits.heedsLights;
        cruise = habits.speed;
        stopsAtEnd = false;
        // It has no eyes for who steps onto a zebra behind a bend.
        mission.world.Only<Traffic_v2::PedestrianManager>()->Object().DestroyNow();
        for (const Handle<Traffic_v2::PedestrianBehaviour>& person : mission.world.FindAll<Traffic_v2::PedestrianBehaviour>())
            person->Object().DestroyNow();
        way = {{-88, 0, -2.5f}, {-94.5f, 0, 1.5f}, {-93, 0, 8},     {-93, 0, 58},    {-91.5f, 0, 63.5f}, {-86, 0, 66.1f},
               {17, 0, 66.1f},  {22, 0, 63},       {23, 0, 58},     {23, 0, 22},     {24.5f, 0, 14},     {32, 0, 11.5f},
               {177, 0, 11.5f}, {185, 0, 14.5f},   {187.2f, 0, 22}, {187.2f, 0, 100}};
    }

    bool TakeHome(float seconds)
    {
        return mission.RunUntil(
            [&] {
                if (mission.Game().GameState() > GameState::Playing)
                    LetGo();
                else
                {
                    MindTheDashboard();
                    if (!habits.wearsBelt || mission.Game().Vehicle->Get<WheeledVehicle>()->Seatbelts)
                        Drive(*mission.Game().Vehicle);
                }
                return mission.Game().GameState() == GameState::EndGameScreen;
            },
            seconds);
    }

protected:
    float FastestNow(const Vehicle& vehicle) const override
    {
        const Vector3 here = vehicle.Position();
        float free = 100;
        const auto stopAt = [&](const Vector3& place) {
            const float ahead = Dot(place - here, vehicle.Object().Forward());
            if (Distance(place, here) < 40 && ahead > -2)
                free = std::min(free, std::max(0.0f, ahead));
        };
        for (const Handle<BusStop>& stop : mission.world.FindAll<BusStop>())
            if ((!stop->IsVisited && stop->IsActiveWaypoint()) || ComfortPoints::Instance()->DoorsOpened)
                stopAt(stop->Position());
        if (habits.heedsSigns && !hasStopped)
            stopAt(stopSign);
        return std::min(CarefulDriver::FastestNow(vehicle), std::sqrt(2 * 1.5f * std::max(0.0f, free - 0.3f)));
    }

private:
    struct Turn
    {
        Vector3 place;
        Key key;
    };

    void MindTheDashboard()
    {
        if (held && --framesHeld == 0)
        {
            mission.world.input->Release(*held);
            held.reset();
            framesToWait = 30;
        }
        if (held || framesToWait-- > 0)
            return;
        const WheeledVehicle& car = *mission.Game().Vehicle->Get<WheeledVehicle>();
        const Turn turns[] = {
            {{-95, 0, -5}, Key::C}, {{-95, 0, 68}, Key::C}, {{25, 0, 68}, Key::C}, {{25, 0, 14}, Key::Z}, {{185, 0, 14}, Key::Z}};
        if (next < habits.turnsShown && Distance(turns[next].place, car.Position()) < 22)
            return Press(turns[next++].key);
        hasStopped = hasStopped || (Distance(car.Position(), stopSign) < 4 && car.Velocity() < 0.005f);
        if (habits.wearsBelt && !car.Seatbelts)
            Press(Key::B);
        else if (mission.world.Find<ChangeDoorCommand>())
            Press(Key::O);
    }
    void Press(Key key)
    {
        mission.world.input->Hold(key);
        held = key;
        framesHeld = 4;
    }

    static constexpr Vector3 stopSign{14.5f, 0, 66.1f};
    Mission& mission;
    Habits habits;
    std::optional<Key> held;
    int framesHeld = 0;
    int framesToWait = 20;
    std::size_t next = 0;
    bool hasStopped = false;
};

/// What was judged, in short: "Seatbelt +40, Crossroad -40". Good speed comes too often to be told.
std::string Verdicts(const Mission& mission)
{
    std::string all;
    for (const std::string& line : mission.world.log->lines)
        if (const std::size_t at = line.find("Comfort: "); at != std::string::npos && !line.ends_with("Speed +5"))
            all += (all.empty() ? "" : ", ") + line.substr(at + 9);
    return all;
}

TEST(PatientsHome, WhoHeedsTheRulesHasThreeStars)
{
    Mission mission("level18");
    Chauffeur driver(mission, {});
    EXPECT_TRUE(driver.TakeHome(200)) << mission.Story() << " at " << ToText(mission.Game().Vehicle->Position());
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
    EXPECT_EQ(mission.Game().Score->StarCount(), 3);
    EXPECT_GT(mission.Game().Score->finalScore, 900);
    EXPECT_EQ(Verdicts(mission),
              "Seatbelt +40, Blinkers +40, Crossroad +40, Waypoint +40, Doors +40, Sign +40, Blinkers +40, Crossroad +40, "
              "Blinkers +40, Crossroad +40, Waypoint +40");
}

TEST(PatientsHome, AHurryCostsWhatWasDoneWrong)
{
    Mission mission("level18");
    Chauffeur driver(mission, {.heedsSigns = false, .turnsShown = 1, .speed = 10.1f});
    EXPECT_TRUE(driver.TakeHome(200));
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
    EXPECT_EQ(mission.Game().Score->StarCount(), 2);
    EXPECT_EQ(Verdicts(mission),
              "Seatbelt +40, Blinkers +40, Crossroad +40, Waypoint +40, Doors +40, Sign -40, Blinkers -40, Crossroad +40, "
              "Speed -40, Speed -40, Blinkers -40, Crossroad +40, Waypoint +40");
}

TEST(PatientsHome, TheyGetOffARecklessRideOnce)
{
    Mission mission("level18");
    Chauffeur driver(mission, {.wearsBelt = false, .heedsLights = false, .heedsSigns = false, .turnsShown = 0, .speed = 13});
    mission.Story();
    EXPECT_TRUE(driver.TakeHome(100));
    EXPECT_EQ(mission.Story(), "Playing started EndGameAnimation swing EndGameScreen finished");
    EXPECT_EQ(mission.Game().GameResult, GameResult::Failed);
    EXPECT_EQ(ComfortPoints::Instance()->currentPoints, 0);
}

/// Microseconds for one call.
template <class Call>
double Cost(Call call)
{
    constexpr int times = 3000;
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i)
        call();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count() / times;
}

void TurnBackTo(Mission& mission, float time)
{
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(time);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(0.1f);
}

TEST(PatientsHome, ForgetWhatWasTakenBack)
{
    Mission mission("level18");
    mission.Game().Vehicle->Get<WheeledVehicle>()->Seatbelts = true;
    mission.Start();
    mission.Wait(2);
    ComfortPoints& comfort = *ComfortPoints::Instance();
    comfort.DecreasePoints(ComfortPoints::ComfortPointsType::Doors);
    mission.Wait(0.5f);
    EXPECT_EQ(comfort.currentPoints, 460);
    TurnBackTo(mission, 1.5f);
    EXPECT_EQ(comfort.currentPoints, 500);
}

TEST(PatientsHome, TheDriverLooksToTheKerb)
{
    Mission mission("level18");
    mission.Start();
    CameraSettingsManager::Instance().ChangeCameraType(CameraType::Cabin);
    const Handle<SceneObject> head = mission.world.Only<CabinCamera>()->cabCam;
    const float ahead = head->LocalEulerAngles().y;
    ComfortPoints::Instance()->ChangeDoors();
    mission.Wait(3);
    EXPECT_NEAR(head->LocalEulerAngles().y, 60, 3);
    mission.Wait(5);
    EXPECT_NEAR(DeltaAngle(ahead, head->LocalEulerAngles().y), 0, 3);
}

TEST(PatientsHome, ARewindEndsTheViewOfTheStop)
{
    Mission mission("level18");
    mission.Start();
    mission.Wait(2);
    const CarCameras& camera = *CameraSettingsManager::Instance().CarCamera();
    const Handle<SceneObject> before = camera.target;
    ComfortPoints::Instance()->ChangeDoors();
    mission.Wait(1);
    EXPECT_NE(camera.target, before);
    TurnBackTo(mission, 1);
    EXPECT_EQ(camera.target, before);
}

TEST(PatientsHome, JudgingCostsLittle)
{
    struct OpenWheel : Wheel
    {
        using Wheel::OnPhysicsStep;
    };
    Mission mission("level18");
    mission.Start();
    mission.Wait(1);
    const WheeledVehicle& car = *mission.Game().Vehicle->Get<WheeledVehicle>();
    Traffic_v2::GPSPlayerCar& judge = *car.Get<Traffic_v2::GPSPlayerCar>();
    ComfortPoints::Instance()->trackBraking = true;
    const double rules = Cost([&] {
        judge.JudgeBraking();
        judge.JudgeDriving();
    });
    void (Wheel::*const step)() = &OpenWheel::OnPhysicsStep;
    const double wheels = Cost([&] {
        for (const Handle<Wheel>& wheel : car.Axles()->allWheels)
            ((*wheel).*step)();
    });
    EXPECT_LT(rules, wheels / 10) << rules << " of " << wheels << " microseconds";
}

/// Slides round a place, with pulls of the handbrake.
struct Slider
{
    Mission mission{"level14"};
    Vector3 middle{-5, 0, -30};
    float radius = 8; ///< it is carried further out
    float speed = 12.5f;
    int frame = 0;

    Slider() { mission.Start(); }
    const PointsManager& Slides() const { return *PointsManager::Instance(); }
    /// Until the test is true, or the time is up.
    template <class Test>
    bool Slide(Test test)
    {
        mission.world.input->NextPads().assign(1, {.name = "Pad"});
        return mission.RunUntil(
            [&] {
                if (mission.Game().GameState() != GameState::Playing || test())
                    return true;
                const Vehicle& vehicle = *mission.Game().Vehicle;
                const Vector3 out = vehicle.Position() - middle;
                const Vector3 along = Normalized(Cross(Vector3::Up(), out)) - out * ((Length(out) - radius) / 60 / Length(out));
                const Vector3 wanted = vehicle.Object().DirectionToLocal(along);
                Pad& pad = mission.world.input->NextPads()[0];
                pad.leftX = std::clamp(std::atan2(wanted.x, wanted.z) * 2.5f, -1.0f, 1.0f);
                pad.rightTrigger = vehicle.Velocity() < speed ? 1 : 0.5f;
                const bool pulls =
                    vehicle.Velocity() > speed * 0.65f && MeasureDrift(Slides().PoweredWheels()).slipAngle < 9 && frame++ % 60 < 18;
                pulls ? mission.world.input->Hold(Key::Space) : mission.world.input->Release(Key::Space);
                return false;
            },
            60);
    }
};

TEST(Slides, WhoSlidesAroundTheBarrelsReachesTheFinishWithThreeStars)
{
    Slider slider;
    const auto headsForTheGate = [&] {
        const SceneObject& car = slider.mission.Game().Vehicle->Object();
        return car.Position().x > 4 && car.Forward().z < -0.8f;
    };
    ASSERT_TRUE(
        slider.Slide([&] { return slider.Slides().GetTotalPoints() + slider.Slides().CurrentPoints() > 5500 && headsForTheGate(); }));
    ASSERT_EQ(slider.mission.Game().GameState(), GameState::Playing) << slider.mission.Game().ElapsedTime;
    slider.mission.world.input->Release(Key::Space);
    ScriptedDriver driver(*slider.mission.world.input);
    driver.way = {{2, 0, -48}, {0, 0, -58}, {0, 0, -75}};
    driver.stopsAtEnd = false;
    EXPECT_TRUE(slider.mission.Drive(driver, 30));
    EXPECT_EQ(slider.mission.Game().GameResult, GameResult::Finished)
        << "it hit " << slider.mission.hit << " at " << ToText(slider.mission.Game().ElapsedTime) << " s";
    EXPECT_EQ(slider.mission.Game().Score->StarCount(), 3);
}

TEST(Slides, OneCurveCountsOnce)
{
    Slider slider;
    ASSERT_TRUE(slider.Slide([&] { return slider.Slides().CurrentPoints() > 100; }));
    slider.mission.world.input->NextPads()[0] = {.name = "Pad", .leftTrigger = 1};
    ASSERT_TRUE(slider.mission.RunUntil([&] { return slider.Slides().GetTotalPoints() > 0; }, 2));
    TurnBackTo(slider.mission, 3);
    EXPECT_EQ(slider.Slides().GetTotalPoints(), 0);
}

TEST(Slides, CirclesInOnePlaceAreWorthLittle)
{
    Slider slider;
    slider.radius = 5;
    slider.speed = 8;
    slider.Slide([] { return false; });
    EXPECT_EQ(slider.mission.Game().GameResult, GameResult::Failed) << "the time is up";
    EXPECT_LT(slider.Slides().GetTotalPoints() + slider.Slides().CurrentPoints(), 2500);
}

TEST(Slides, CountAcrossTheFinishButNotIntoABarrel)
{
    for (const bool hits : {true, false})
    {
        Slider slider;
        const auto isSliding = [&] {
            return slider.Slides().CurrentSlide() == PointsManager::Slide::Running && slider.Slides().CurrentPoints() > 300;
        };
        ASSERT_TRUE(slider.Slide(isSliding));
        const int before = slider.Slides().GetTotalPoints();
        if (hits)
        {
            const SceneObject& car = slider.mission.Game().Vehicle->Object();
            const Vector3 way = Normalized(slider.mission.Game().Vehicle->Rigidbody()->Velocity());
            slider.mission.world.Find("Barrel")->Get<RigidBody>()->SetPosition(car.Position() + way * 5);
            slider.mission.RunUntil([&] { return slider.Slides().CurrentSlide() != PointsManager::Slide::Running; }, 1);
            EXPECT_EQ(slider.Slides().CurrentSlide(), PointsManager::Slide::Lost);
        }
        else
            slider.mission.Game().PlayEndGameAnimation();
        EXPECT_EQ(slider.Slides().GetTotalPoints(), hits ? before : before + slider.Slides().CurrentPoints());
    }
}
}
