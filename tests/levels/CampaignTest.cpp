#include "CampaignDriver.h"
#include "Mission.h"
#include "RoadInSight.h"
#include "SeenAndHeard.h"
#include "Tries.h"
#include "WholeScene.h"
#include "base/util/Util.h"
#include "bench/ThreadTime.h"
#include "cameras/CameraSettingsManager.h"
#include "controls/SteeringOptionsManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/Loudspeakers.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Quality.h"
#include "engine/render/View.h"
#include "engine/render/Visibility.h"
#include "engine/render/Window.h"
#include "hud/endscreen/FailureReport.h"
#include "levels/LevelLoader.h"
#include "mission/GameConfigDataManager.h"
#include "mission/performance/DevicePerformance.h"
#include "navigation/EmergencyCheckpoint.h"
#include "scoring/Score.h"
#include "scoring/ghosts/FollowVehicleFinish.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <sstream>

#include <sndfile.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// The missions, by number.
class Campaign : public testing::TestWithParam<int>
{
};

std::string WhyLost(Mission& mission, const CampaignDriver& driver)
{
    const FailureCause cause = mission.Game().FailureCause;
    return cause == FailureCause::Crash ? "hit " + mission.hit + " at " + mission.hitAt
                                        : std::string(TextOf(cause)) + ", " + driver.Where() + ", at " + ToText(driver.lastSeen);
}

/// Call once per frame. Halfway through each rescue, the person or fire must be visible between the HUD panels.
void WatchRescues(std::set<const EmergencyCheckpoint*>& watched)
{
    for (const Handle<EmergencyCheckpoint>& each : World::Current().FindAll<EmergencyCheckpoint>())
    {
        if (each->percentFinished < 0.5f || each->isFinished || !watched.insert(each.Get()).second)
            continue;
        const Handle<SceneObject> helped = each->takenAlong ? each->takenAlong : each->emergencyObject;
        const Vector3 at = Camera::Main()->WorldToViewport(helped->Position() + Vector3::Up());
        const bool isOnMap = at.x < 0.19f && at.y > 0.47f;
        EXPECT_TRUE(at.z > 0 && at.x > 0.05f && at.x < 0.95f && at.y > 0.05f && at.y < 0.95f && !isOnMap && !PlateOver(at))
            << at.x << " " << at.y;
        SceneObject& vehicle = GameManager::Instance()->Vehicle->Object();
        const float ladder = Util::CalculateObjectBounds(vehicle).Max().y;
        if (!each->takenAlong)
            EXPECT_LT(Camera::Main()->WorldToViewport({vehicle.Position().x, ladder, vehicle.Position().z}).y, 0.8f)
                << "the ladder's top is behind the clock";
    }
}
}

TEST_P(Campaign, CanBeWonWithThreeStars)
{
    const std::string name = NameOfLevel(GetParam());
    if (CampaignDriver::WaysOf(name).IsMissing())
        GTEST_SKIP() << "has a test of its own: it is scored by how one drives";
#if __has_feature(address_sanitizer)
    if (GetParam() % 5 != 0)
        GTEST_SKIP() << "one mission for each vehicle is enough";
#endif
    Mission mission(name);
    mission.SendPeopleHome();
    CampaignDriver driver(*mission.world.input);
    std::set<const EmergencyCheckpoint*> watched;
    std::string plate;
    int frame = 0;
    const bool hasEnded = mission.RunUntil(
        [&] {
            if (++frame % 20 == 0 && plate.empty())
                plate = PlateOverTheRoad(driver);
            WatchRescues(watched);
            return mission.HasEnded(driver);
        },
        200);
    EXPECT_EQ(plate, "") << "it hides the road";
    GameManager& game = mission.Game();
    const float scored = game.Score->ScoredTime();
    if (!hasEnded || game.GameResult != GameResult::Finished)
    {
        std::printf("%s lost: %s\n", name.c_str(), WhyLost(mission, driver).c_str());
        FAIL() << WhyLost(mission, driver);
    }
    std::printf("%s %.1f s of %.1f\n", name.c_str(), scored, game.BestTime);
    EXPECT_EQ(game.Score->StarCount(), 3) << scored << " s of " << game.BestTime;
    // Traffic costs a second or two; in a busy town up to twenty, depending on the traffic lights.
    if (!Scoring::ComfortPoints::Instance() && !World::Current().Find<Levels::FollowVehicleFinish>() &&
        !mission.world.Find("SinkingYacht") && !mission.world.Find("Busy"))
        EXPECT_LT(game.BestTime / scored, 1.35f) << "the target time is too easy";
}

/// Run by "tools/missions --clumsy": the driver reacts 0.3 s late and is up to half a metre off the route. TRIES sets the number of tries,
/// 10 by default; with KEYS=1 the driver uses keys.
TEST_P(Campaign, DISABLED_IsTriedTenTimesByAClumsyDriver)
{
    const std::string name = NameOfLevel(GetParam());
    if (CampaignDriver::WaysOf(name).IsMissing())
        GTEST_SKIP();
    const unsigned tries = Tries();
    int wins = 0, stars = 0;
    std::string losses;
    for (unsigned i = 0; i < tries; ++i)
    {
        Mission mission(name);
        mission.SendPeopleHome();
        CampaignDriver driver(*mission.world.input);
        driver.framesLate = 18;
        driver.aside = 0.5f;
        driver.usesKeys = std::getenv("KEYS");
        driver.feel *= float(i) / float(std::max(1u, tries - 1)); // anticipates the boat's turning better in each try
        driver.chance.seed(i);
        mission.Drive(driver, 200);
        const GameManager& game = mission.Game();
        if (game.GameResult == GameResult::Finished && game.GameState() == GameState::EndGameScreen)
        {
            ++wins;
            stars += game.Score->StarCount();
        }
        else
            losses += (losses.empty() ? "; lost: " : ", ") + WhyLost(mission, driver);
    }
    std::printf("%s %d of %u won, %d stars%s\n", name.c_str(), wins, tries, stars, losses.c_str());
}

namespace
{
/// Rewinds a few seconds again and again. Afterwards, everything must look and sound as it did at that moment.
class WaveringDriver : public CampaignDriver
{
public:
    explicit WaveringDriver(Mission& mission, unsigned seed) : CampaignDriver(*mission.world.input), mission(mission) { whims.seed(seed); }

    void Drive(Vehicle& vehicle) override
    {
        CampaignDriver::Drive(vehicle);
        const GameManager& game = mission.Game();
        if (!game.IsGameStarted || GameStateRecorder::Instance()->State() != RecorderState::Recording)
            return;
        const float now = game.ElapsedTime;
        if (const std::string& current = game.CurrentLevelSettings->LevelName; std::exchange(lastStep, current) != current)
            then.reset();
        if (const int stop = Waypoints::WaypointManager::Instance()->ActiveWaypointIndex; std::exchange(lastStop, stop) != stop)
        {
            nextLook = std::max(nextLook, now + 2); // until the stop's marks have faded
            if (then && now < then->time + 0.1f)
                then.reset(); // otherwise the vehicle would reach the stop again before the comparison
        }
        if (!then && now > nextLook)
            then = Moment{now, leg, next, SeenAndHeard(mission.world), {}};
        if (then && !then->soonAfter && now > then->time + 0.1f)
            then->soonAfter = SeenAndHeard(mission.world);
        if (then && now > then->time + back)
            TurnBack();
    }

private:
    struct Moment
    {
        float time;
        std::size_t leg, next;
        SeenAndHeard picture;
        std::optional<SeenAndHeard> soonAfter;
    };

    void TurnBack()
    {
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        recorder.StartRewind();
        LetGo();                    // otherwise the stick would change the time
        constexpr float tooFar = 5; // seconds; rewinds too far for a moment
        for (const auto& [time, seconds] : {std::pair{then->time + back / 2, 1.0f}, {then->time - tooFar, 0.2f}, {then->time, 1.0f}})
        {
            recorder.SetTime(time);
            mission.world.Run(seconds, 0.05f); // the player looks at it
        }
        if (then->leg != leg)
            TakeLeg(then->leg);
        next = then->next;
        CampaignDriver::Drive(*mission.Game().Vehicle);
        recorder.StopRewind(StopRewindMethod::Regular);
        mission.world.Run(0.05f, 1 / 60.0f);
        for (const std::string& change : SeenAndHeard(mission.world).ChangesSince(then->picture, *then->soonAfter))
            ADD_FAILURE() << lastStep << " at " << then->time << " s, from " << back << " s later: " << change;
        nextLook = then->time + 4;
        then.reset();
        back = std::uniform_real_distribution<float>(0.5f, 6)(whims);
    }

    Mission& mission;
    std::mt19937 whims;
    std::string lastStep; ///< step of the mission in the last frame
    std::optional<Moment> then;
    float nextLook = 1;
    int lastStop = 0;
    float back = 3; ///< seconds until the next rewind, and its length
};

/// Wins a mission with many rewinds. All its elements must go back with the player, and continue from there.
void WinWavering(int number, Performance::DevicePerformanceClass machine, unsigned seed)
{
    const std::string name = NameOfLevel(number);
    Mission mission(name, false, machine);
    mission.SendPeopleHome();
    WaveringDriver driver(mission, seed);
    const bool hasEnded = mission.Drive(driver, 400);
    const GameManager& game = mission.Game();
    const bool hasWon = hasEnded && game.GameResult == GameResult::Finished;
    std::printf("%s %s, %d stars\n", name.c_str(), hasWon ? "won" : "lost", game.Score->StarCount());
    EXPECT_TRUE(hasWon) << name << ": " << WhyLost(mission, driver);
}
}

/// Covers rings that may be missed, a van to follow, passengers who get off, places to stop at, and stop signs in traffic.
TEST(Wavering, WinsAllTheSame)
{
    using enum Performance::DevicePerformanceClass;
    for (const auto& [number, machine] : {std::pair{7, Fast}, {13, Slow}, {18, Fast}, {37, Slow}, {40, Fast}})
        WinWavering(number, machine, 1);
}

/// Run by "tools/missions --back".
TEST_P(Campaign, DISABLED_EachIsWonByWhoTurnsBackTime)
{
    if (CampaignDriver::WaysOf(NameOfLevel(GetParam())).IsMissing())
        GTEST_SKIP();
    const char* told = std::getenv("SEED");
    for (const auto machine : {Performance::DevicePerformanceClass::Slow, Performance::DevicePerformanceClass::Fast})
        WinWavering(GetParam(), machine, told ? unsigned(std::atoi(told)) : 0);
}

namespace
{
/// Leaves the route at full throttle, into any obstacle, and drives on at once after each crash. Returns whether the vehicle gets away in
/// the end, or the player can rewind to before it.
bool GetsAway(Mission& mission, unsigned seed)
{
    const GameManager& game = mission.Game();
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    std::mt19937 chance(seed);
    const auto random = [&](float from, float to) { return std::uniform_real_distribution<float>(from, to)(chance); };
    CampaignDriver driver(*mission.world.input);
    const float leaves = random(1, 30);
    mission.RunUntil([&] { return mission.HasEnded(driver) || game.ElapsedTime > leaves; }, 60);
    mission.Game().IncreaseTimeLimit(1000);
    std::optional<Vector3> place; // the vehicle has to get away from here
    bool hurries = seed % 3 == 0; // rewinds only a moment at first, until the whole recording was made at this place
    bool canGoOn = true;
    const auto push = [&](float steer, bool back, float seconds) {
        return mission.RunUntil(
            [&] {
                if (recorder.State() == RecorderState::Rewinding)
                {
                    mission.world.input->NextPads()[0] = {.name = "Pad"};
                    canGoOn = canGoOn && mission.GoOn(place && !hurries ? 3 : 0.1f);
                }
                mission.world.input->NextPads()[0] = {
                    .name = "Pad", .leftX = steer, .leftTrigger = float(back), .rightTrigger = float(!back)};
                const bool isAway = place && game.Vehicle && Distance(game.Vehicle->Position(), *place) > 5;
                return isAway || !canGoOn || game.GameState() > GameState::CheckingContinue;
            },
            seconds);
    };
    if (push(random(-1, 1), false, random(5, 30)) || !game.Vehicle->CanDrive())
        return canGoOn; // the mission is over, or a search has begun
    place = game.Vehicle->Position();
    do
        for (const float steer : {0.0f, 1.0f, -1.0f})
            for (const bool back : {true, false})
                if (push(steer, back, 12))
                    return canGoOn;
    while (std::exchange(hurries, false));
    return false;
}
}

/// Run by "tools/missions --held", TRIES times, 10 by default.
TEST_P(Campaign, DISABLED_HoldsNobodyForGood)
{
    const std::string name = NameOfLevel(GetParam());
    if (CampaignDriver::WaysOf(name).IsMissing())
        GTEST_SKIP();
    NameWhoIsHeld(name, Tries(), GetsAway);
}

namespace
{
/// Opens the loading window and begins the mission that `load` asks for, as the buttons in the menus do. Then waits two seconds.
template <class Load>
void Begin(Mission& mission, Load load)
{
    MenuManager& menus = MenuManager::Instance();
    menus.CloseMenu("BackgroundMenu", false);
    menus.CloseAll(false);
    load();
    menus.OpenMenu("Loading", false);
    mission.Load();
    mission.Wait(2);
}

void Choose(const std::string& level)
{
    Settings::Chosen().SetLevelName(level);
    LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
}

/// The mission before this one in the same scenery, or the last one.
std::string MissionBefore(int number)
{
    const auto mode = GameConfiguration::GameConfigDataManager::Instance().Config().FindMode(GameMode::Marvoss);
    const auto scenery = [&](int other) { return mode->TryGetSceneryName(NameOfLevel(other)); };
    int other = number;
    do
        other = other == 1 ? 75 : other - 1;
    while (scenery(other) != scenery(number));
    return NameOfLevel(other);
}

/// Drives on until this moment of the mission, or its end.
void DriveUntil(Mission& mission, float time = 200)
{
    CampaignDriver driver(*mission.world.input);
    mission.RunUntil([&] { return mission.HasEnded(driver) || mission.Game().ElapsedTime > time; }, time + 30);
    driver.LetGo();
}
}

/// Run by "tools/missions --again": after a restart on the way or after the end, and after another mission in the same scenery, everything
/// must be as at the first start.
TEST_P(Campaign, DISABLED_BeginsAnewEachTime)
{
    const std::string name = NameOfLevel(GetParam());
    Mission mission(name);
    const auto restart = [&] { mission.Game().RestartLevel(); };
    const auto choose = [&] { Choose(name); };
    mission.world.input->NextPads().assign(1, {.name = "Pad", .leftX = 0.4f}); // from now on the screen is that for gamepads
    mission.Wait(0.2f);
    mission.world.input->NextPads()[0].leftX = 0;
    std::vector<WholeScene> usual;
    for (int start = 0; start < 2; ++start)
    {
        Begin(mission, choose);
        for (int i = 0; i < 3; ++i, mission.Wait(0.7f))
            usual.emplace_back(mission.world);
    }
    const auto compare = [&](const char* when) {
        for (const std::string& change : WholeScene(mission.world).ChangesSince(usual))
        {
            std::printf("%s after %s: %s\n", name.c_str(), when, change.c_str());
            ADD_FAILURE();
        }
    };
    DriveUntil(mission, 15);
    Begin(mission, restart);
    compare("a restart");
    DriveUntil(mission);
    Begin(mission, restart);
    compare("its end");
    Begin(mission, [&] { Choose(MissionBefore(GetParam())); });
    DriveUntil(mission);
    Begin(mission, choose);
    compare("another");
}

/// Run by "tools/missions --pictures" on an invisible display. PICTURES is the output folder; MOMENTS lists fractions of the drive.
TEST_P(Campaign, DISABLED_IsPhotographed)
{
    if (!std::getenv("PICTURES"))
        GTEST_SKIP();
    const std::string name = NameOfLevel(GetParam());
    const float seconds = CampaignDriver::WaysOf(name).IsMissing() ? 5 : 200; // without a route nobody drives
    int frames = 0;
    {
        Mission mission(name);
        CampaignDriver driver(*mission.world.input);
        mission.RunUntil([&] { return ++frames, mission.HasEnded(driver); }, seconds);
    }
    std::istringstream moments(std::getenv("MOMENTS"));
    for (float moment; moments >> moment;)
    {
        int width = 1280, height = 720;
        if (const char* size = std::getenv("SIZE"))
            std::sscanf(size, "%dx%d", &width, &height);
        Window window(name, width, height);
        Mission mission(name);
        if (const char* quality = std::getenv("QUALITY"); quality && std::atoi(quality) == 0)
            Performance::DevicePerformance::Instance().SetPerformanceClass(Performance::DevicePerformanceClass::Slow);
        CampaignDriver driver(*mission.world.input);
        const char* rate = std::getenv("FPS");
        const float slow = rate ? 1 / std::stof(rate) : 1 / 60.0f;
        const auto drive = [&](int time, float step) {
            for (int i = 0; i < time; ++i)
            {
                mission.HasEnded(driver);
                mission.listens = mission.Game().GameState() >= GameState::EndGameAnimation; // to the final dialogue
                mission.PassOver();
                mission.world.Frame(step);
            }
        };
        drive(int(moment * float(frames)) - (rate ? 120 : 0), 1 / 60.0f);
        if (rate)
            drive(int(2 / slow), slow);
        if (std::getenv("RESCUE"))
            for (int i = 0; i < frames; ++i)
            {
                const auto all = mission.world.FindAll<EmergencyCheckpoint>();
                if (std::ranges::any_of(all, [](const auto& each) { return each->percentFinished > 0.5f && each->percentFinished < 1; }))
                    break;
                drive(1, 1 / 60.0f);
            }
        if (std::getenv("WHEEL"))
            SteeringOptionsManager::Instance()->SetSteeringType(0);
        View& view = mission.world.Get<View>();
        view.Open(window);
        if (const char* quality = std::getenv("QUALITY"))
            Quality::Current().Select(std::atoi(quality));
        view.KeepPictures();
        drive(rate ? 2 : 12, slow); // until the HUD has adapted to the window
        view.SavePicture(std::getenv("PICTURES") + ("/" + name) + "-" + ToText(moment, 2) + ".png");
    }
    std::printf("%s %d frames\n", name.c_str(), frames);
}

/// Run by "tools/missions --sounds": records the audio, and lists when, where and how loud each sound begins. SOUNDS is the output folder.
TEST_P(Campaign, DISABLED_IsRecorded)
{
    if (!std::getenv("SOUNDS"))
        GTEST_SKIP();
    const std::string name = NameOfLevel(GetParam()), file = std::getenv("SOUNDS") + ("/" + name);
    Mission mission(name);
    CampaignDriver driver(*mission.world.input);
    const bool drives = !CampaignDriver::WaysOf(name).IsMissing();
    Loudspeakers loudspeakers;
    SF_INFO format{.samplerate = Loudspeakers::rate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> recording(sf_open((file + ".wav").c_str(), SFM_WRITE, &format), sf_close);
    ASSERT_TRUE(recording) << file;
    std::ofstream list(file + ".txt");
    float time = 0;
    std::uint64_t last = 0;
    const auto listen = [&] {
        const std::vector<float> heard = loudspeakers.Hear(1 / 60.0f);
        sf_write_float(recording.get(), heard.data(), sf_count_t(heard.size()));
        std::uint64_t newest = last;
        for (const Handle<AudioSource>& source : mission.world.FindAll<AudioSource>())
            for (const Voice& voice : source->Voices())
                if (voice.number > last)
                {
                    newest = std::max(newest, voice.number);
                    list << ToText(time, 2) << " s: " << voice.clip->name << " at " << ToText(source->volume * voice.volume, 2) << ", "
                         << (source->is3D ? ToText(Distance(source->Position(), Camera::Main()->Position()), 0) + " m away" : "everywhere")
                         << '\n';
                }
        last = newest;
        time += 1 / 60.0f;
    };
    mission.RunUntil([&] { return listen(), drives && mission.HasEnded(driver); }, drives ? 200 : 20);
    mission.RunUntil([&] { return listen(), false; }, 14); // the end screen
    std::printf("%s %.0f s\n", name.c_str(), time);
}

/// Run by "tools/missions --smooth" on an invisible display: at the lowest quality, no frame may take long once a mission has begun.
/// Measures CPU time, since other programs may be running.
TEST_P(Campaign, DISABLED_RunsSmoothly)
{
    constexpr double longest = 50; ///< milliseconds
    const std::string name = NameOfLevel(GetParam());
    Window window(name, 1280, 720);
    Mission mission(name, false, Performance::DevicePerformanceClass::Slow);
    mission.SendPeopleHome();
    mission.world.Get<View>().Open(window);
    Visibility::MeetMaterials(); // the game does it behind the loading screen
    Quality::Current().Select(0);
    mission.Wait(1);
    CampaignDriver driver(*mission.world.input);
    const bool drives = !CampaignDriver::WaysOf(name).IsMissing();
    const float start = GameTime().Now();
    double slowest = 0, last = ThreadMilliseconds();
    std::string halts;
    mission.RunUntil(
        [&] {
            const double now = ThreadMilliseconds(), took = now - std::exchange(last, now);
            slowest = std::max(slowest, took);
            if (took > longest)
                halts += ", " + ToText(took, 0) + " ms at " + ToText(GameTime().Now() - start, 1) + " s (" + driver.Where() + ", after " +
                         mission.Story() + ")";
            return drives && mission.HasEnded(driver);
        },
        drives ? 200 : 5);
    std::printf("%s slowest picture %.0f ms%s\n", name.c_str(), slowest, halts.c_str());
    EXPECT_EQ(halts, "");
}

/// Run by "tools/missions --views": lists the moments at which the outside camera jerks, or a wall hides the vehicle.
TEST_P(Campaign, DISABLED_IsSeenWell)
{
    constexpr float frame = 1 / 60.0f;
    const std::string name = NameOfLevel(GetParam());
    Mission mission(name);
    CampaignDriver driver(*mission.world.input);
    const bool drives = !CampaignDriver::WaysOf(name).IsMissing();
    struct Seen
    {
        Vector3 eye; ///< relative to the vehicle's roof
        Quaternion look;
        float turning = 0; ///< degrees per second
        float moving = 0;  ///< fraction of the distance per second
    };
    std::optional<Seen> last;
    std::string faults;
    float hidden = 0, lastFault = -1;
    const auto watch = [&] {
        const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        const GameManager& game = mission.Game();
        const bool isPaused = GameTime().Scale() == 0; // the camera then moves to its place at once
        if (game.GameState() != GameState::Playing || isPaused || cameras.GetCurrentCamera() != Camera::Main() ||
            cameras.CurrentCamType() != CameraType::Outside)
            return last.reset();
        const SceneObject& camera = Camera::Main()->Object();
        const Vector3 roof = game.Vehicle->Position() + Vector3::Up() * game.VehicleSize.cabBounds.Size().y, way = camera.Position() - roof;
        Seen now{way, camera.Rotation()};
        if (last)
        {
            now.turning = Angle(last->look, now.look) / frame;
            now.moving = Distance(last->eye, now.eye) / frame / std::max(Length(way), 3.0f);
        }
        const LayerMask walls = Layers::Current().Mask({"Default"});
        const bool isHidden = bool(mission.world.Get<Physics>().Raycast({roof, Normalized(way)}, Length(way), walls, Triggers::Ignore));
        hidden = isHidden ? hidden + frame : 0;
        const bool jerks = last && (std::abs(now.turning - last->turning) > 60 || std::abs(now.moving - last->moving) > 2.5f);
        if ((jerks || hidden > 0.2f) && GameTime().Now() > std::exchange(lastFault, GameTime().Now()) + 0.5f)
            faults += std::string(faults.empty() ? "" : ", ") + (jerks ? "jerks" : "hidden") + " at " + ToText(GameTime().Now(), 1) +
                      " s (" + driver.Where() + ")";
        last = now;
    };
    mission.RunUntil([&] { return watch(), drives && mission.HasEnded(driver); }, drives ? 200 : 5);
    std::printf("%s %s\n", name.c_str(), faults.empty() ? "is seen well" : faults.c_str());
    EXPECT_EQ(faults, "");
}

INSTANTIATE_TEST_SUITE_P(All, Campaign, testing::Range(1, 76));
