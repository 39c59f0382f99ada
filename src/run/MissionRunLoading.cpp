/*
 * Loads a mission or its next step over several frames and hands it to the player. LoadLevel
 * starts LoadingSequence, which builds the level, takes over its settings and then its vehicle;
 * LoadLevelWWW joins the same path with downloaded data. From TakeVehicle on, both go through
 * WaitForAwakesAndSignalLevelLoaded, an optional opening story and SignalLoadingFinished to
 * WaitForPlayer, which starts the game. IsLoadingLevel is set throughout and turns away a second
 * load, so a path that ends early has to clear it. A step keeps the main level's settings, and the
 * vehicle's place and switches where it can.
 */
#include "MissionRun.h"

#include "ForgivenTouches.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/util/Util.h"
#include "engine/data/Log.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpRequest.h"
#include "engine/physics/Contact.h"
#include "engine/render/Visibility.h"
#include "levels/LevelSettingsModifierManager.h"
#include "levels/SceneryDataManager.h"
#include "levels/story/StoryManager.h"
#include "mission/CrashHandling.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "mission/MissionParameter.h"
#include "mission/comics/AnimationManager.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelDataManager.h"
#include "mission/level/LevelElement.h"
#include "mission/level/LevelElementManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "scoring/GarageConfig.h"
#include "scoring/GarageUpgrades.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "scoring/VehicleOrder.h"
#include "ui/menus/MenuManager.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/car/CarSportMode.h"
#include "vehicles/car/EmergencyLights.h"
#include "vehicles/car/Siren.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/Drivetrain.h"

#include <algorithm>
#include <utility>

using namespace engine;
using Settings::Chosen;
using Trevalo::GameConfiguration::GameConfigDataManager;
using Trevalo::Levels::LevelDataManager;
using Trevalo::Scoring::LevelScoreDataManager;

namespace Trevalo
{
namespace
{
/// A box thinner than this would be hard to park in.
Bounds AtLeast(Bounds bounds, float size)
{
    // Extents are half sizes, hence the halving. With a size of 1.5, extents of (0.5, 1, 3) become
    // (0.75, 1, 3), and the centre stays.
    bounds.extents = Max(bounds.extents, Vector3::One() * (size / 2));
    return bounds;
}

/// What the player has switched on, to be restored in the next step, which creates a new vehicle.
struct SwitchedOn
{
    bool sportMode = false, siren = false;

    // Must be called before the next step is loaded, while the old vehicle is still the player's.
    // A missing sport mode or siren counts as off.
    static SwitchedOn Now()
    {
        const Handle<CarSportMode> sport = OfPlayersVehicle<CarSportMode>();
        const Handle<Siren> siren = Siren::Instance();
        return {sport && sport->IsOn(), siren && siren->IsPlaying()};
    }
    void Restore() const
    {
        // ChangeMode takes no target mode, so it is called only if the mode was on before the
        // step.
        if (const Handle<CarSportMode> sport = OfPlayersVehicle<CarSportMode>(); sport && sportMode)
            sport->ChangeMode();
        if (const Handle<Siren> own = Siren::Instance(); own && siren)
        {
            own->Play();
            EmergencyLights::SirenSwitched.Raise(); // updates the siren's button
        }
    }
};

/// If the next step starts close to where the vehicle stood, keeps the vehicle exactly where it was parked.
void StayWhere(const Vector3& place, float yaw)
{
    constexpr float beside = 2.5f; // metres
    for (const Handle<Levels::LevelElement>& start : Levels::LevelElementManager::Instance().Elements())
    {
        const Handle<Vehicle> vehicle = Levels::LevelDataManager::IsCarPath(start->elementPath) ? start->FindBelow<Vehicle>() : nullptr;
        if (!vehicle)
            continue;
        // Leaves out the height, so the vehicle keeps the one of the new start. From a start at
        // (8, 0, 4) to a place at (10, 0.4, 5) the way is (2, 0, 1), about 2.24 long, and the
        // start is moved. With the start at (8, 0, 3) it is about 2.83, and the start stays as the
        // mission has it.
        const Vector3 way = Scale(place - vehicle->Position(), {1, 0, 1});
        if (Length(way) > beside)
            return;
        // Turns around the vehicle, not around the element's own origin, so the vehicle's position
        // doesn't change and the way measured above still holds for the move. A parked yaw of 95
        // and a new one of 90 give a turn of 5. Moving the element takes along what is below it.
        start->Object().TurnAround(vehicle->Position(), Vector3::Up(), yaw - vehicle->Object().EulerAngles().y);
        start->Object().SetPosition(start->Position() + way);
    }
}
}

void MissionRun::OnStart()
{
    LevelScoreDataManager& scores = LevelScoreDataManager::Instance();
    On(scores.AllLevelsUnlocked, [this] { ReloadCurrentLevelsData(true); }); // true: the chosen level may be a later step
    On(scores.LevelUnlocked, [this] { ReloadCurrentLevelsData(true); });
    LoadLevel(false);
}

bool MissionRun::HasNextStep() const
{
    // The steps are listed in the main level's settings under their numbers, so MainLevelSetting
    // is asked, not the settings of the current step. In the main level, currentStep is 0 and the
    // key looked for is 1.
    return MainLevelSetting && MainLevelSetting->LevelSteps && MainLevelSetting->LevelSteps->contains(currentStep + 1);
}

void MissionRun::LoadLevel(bool isStep)
{
    if (IsLoadingLevel)
        return Log().Warning("Loading of level already in progress. Wait for it to finish to load again");
    Settings::LevelSettings& chosen = Chosen();
    if (isStep)
    {
        if (!HasNextStep())
            return;
        // Counts up before the lookup, so this is the key that HasNextStep has just found.
        // LoadingSequence sets the count back to 0 when a main level is loaded.
        chosen.SetLevelName(MainLevelSetting->LevelSteps->at(++currentStep));
    }

    // RestartLevel clears this right after its call of LoadLevel. That is early enough, as the
    // flag is read only in WaitForAwakesAndSignalLevelLoaded, several frames later.
    isFirstStart = true;
    IsLevelLoaded = false;
    GameTime().SetScale(1);
    lastTimeScale = 1;
    ReloadCurrentLevelsData(isStep);
    SetState(GameState::LoadingLevel);
    const VehicleType vehicleType = chosen.VehicleType();
    Log().Info("Load level " + chosen.LevelName() + " Mode:" + NameOf(chosen.GameMode()) + " Difficulty" + NameOf(chosen.GameDifficulty()) +
               " Vehicle:" + NameOf(vehicleType));

    // Records what is being loaded, apart from the choice, which may change meanwhile. TuneVehicle
    // reads the vehicle type from here.
    Settings::LevelSettings& loaded = Settings::GameSettings::Instance().loadedLevelSettings;
    loaded.SetGameDifficulty(chosen.GameDifficulty());
    loaded.SetGameMode(chosen.GameMode());
    loaded.SetLevelName(chosen.LevelName());
    loaded.SetVehicleType(vehicleType);

    IsLoadingLevel = true;
    StartRoutine(
        LoadingSequence(chosen.LevelName(), chosen.SceneryName(), chosen.GameMode(), chosen.GameDifficulty(), vehicleType, isStep));
}

// With includeSteps the chosen name may be that of a step, so it isn't looked up, and the index of
// the main level stays in force. Without it the name is searched in the list of missions for the
// chosen mode; if it isn't there, the old index is kept and isListed is false.
void MissionRun::ReloadCurrentLevelsData(bool includeSteps)
{
    const Settings::LevelSettings& chosen = Chosen();
    if (!includeSteps)
    {
        const std::vector<std::string> names = LevelDataManager::Instance().GetMissions(chosen.GameMode());
        const auto found = std::ranges::find(names, chosen.LevelName());
        isListed = found != names.end();
        if (isListed)
        {
            // A restart finds the same index and keeps wasFinished. Going from mission 3 to
            // mission 5 gives before = 3, which differs from 5, and clears it.
            const int before = std::exchange(mainLevelIndex, int(found - names.begin()));
            wasFinished = wasFinished && mainLevelIndex == before; // another mission has its own story
        }
    }
    LevelIndex = mainLevelIndex;
    modeScores = LevelScoreDataManager::Instance().LoadModeScores();
    if (!isListed && LevelIndex < int(modeScores.size()))
        modeScores[LevelIndex] = std::make_shared<Scoring::LevelScoreData>(); // the one there belongs to another mission
    UnlockNextLevelCheck();
    LevelDataReloaded.Raise();
}

// Takes its arguments by value, because the routine goes on after LoadLevel has returned and the
// choice may have changed.
Routine MissionRun::LoadingSequence(std::string levelName, std::string sceneryName, GameMode gameMode, GameDifficulty difficulty,
                                    VehicleType vehicleType, bool isStep)
{
    const SwitchedOn switchedOn = isStep ? SwitchedOn::Now() : SwitchedOn();
    LevelPreload.RaiseGuarded(*this);
    // Started without the scene of the scenery: only the elements in its file can be loaded.
    if (KeltoSceneManager::LastLoadedScene().empty() && sceneryName != lastLoadedScenery)
    {
        co_await EndOfFrame();
        Levels::SceneryDataManager::Instance().LoadScenery(sceneryName);
        lastLoadedScenery = sceneryName;
    }
    co_await Util::WaitForFrames(3);

    // The pose is read here because loading the step brings a new vehicle. StayWhere then compares
    // it with the new start.
    const Handle<Trevalo::Vehicle> before = isStep ? Vehicle : nullptr;
    const Vector3 stood = before ? before->Position() : Vector3();
    const float yaw = before ? before->Object().EulerAngles().y : 0;
    LevelDataManager::Instance().LoadLevel(levelName, gameMode, vehicleType, isStep);
    if (isStep)
        StayWhere(stood, yaw);
    // A level's own vehicle settings take precedence; otherwise those named after the vehicle type
    // are loaded.
    const std::string* ownSettings = OwnVehicleSettings(levelName);
    VehicleSettingsManager::Instance().LoadVehicleSettings(difficulty, ownSettings ? *ownSettings : NameOf(vehicleType));
    FindFinishMonitor();
    TakeLevel(isStep);
    if (!isStep)
    {
        // Only a main level replaces this. A step must leave it alone, or HasNextStep would search
        // the step's settings for the steps after it.
        MainLevelSetting = CurrentLevelSettings;
        GarageConfigDataManager& garage = GarageConfigDataManager::Instance();
        garage.Config().SetCurrentVehicleType(GetVehicleTypeByLevelName(levelName, VehicleType::ClassicAmerican));
        garage.SaveGarageConfig(); // the list of missions opens there after the next start, too
        currentStep = 0;
    }
    co_await Util::WaitForFrames(3);

    TakeVehicle();
    // Remembers this mission's vehicle across the wait, since the member may by then hold that of
    // another one.
    const Handle<Trevalo::Vehicle> taken = Vehicle;
    co_await Until([] { return !Levels::AnimationManager::CoversGame(); }); // no siren over a comic
    if (taken)                                                              // else another mission has begun meanwhile
        switchedOn.Restore();
}

void MissionRun::FindFinishMonitor()
{
    // Subscribes once for each monitor. A second subscription to the same one would call
    // PlayEndGameAnimation twice for one finish.
    if (!FinishMonitor)
    {
        FinishMonitor = World::Current().Find<Levels::GameFinishMonitor>();
        if (FinishMonitor)
            On(FinishMonitor->FinishGame, [this] { PlayEndGameAnimation(GameResult::Finished); });
    }
}

/// The vehicle placed by the mission; there may be others in the traffic.
Handle<Trevalo::Vehicle> MissionRun::FindPlayersVehicle()
{
    for (const Handle<Trevalo::Vehicle>& vehicle : World::Current().FindAll<Trevalo::Vehicle>())
        if (const Handle<Levels::LevelElement> place = vehicle->FindAbove<Levels::LevelElement>();
            place && LevelDataManager::IsCarPath(place->elementPath))
            return vehicle;
    // Falls back on whatever vehicle there is if none stands below an element with a car path. An
    // empty result makes TakeVehicle give up.
    return World::Current().Find<Trevalo::Vehicle>();
}

void MissionRun::TakeVehicle()
{
    Vehicle = FindPlayersVehicle();
    // The settings are missing if TakeLevel found no level data, or data without settings. Both
    // failures of a load end here, before anything uses the vehicle.
    if (!Vehicle || !CurrentLevelSettings)
        return GiveUpLoading();
    OnVehicleLoaded();
    StartRoutine(WaitForAwakesAndSignalLevelLoaded(), "WaitForAwakesAndSignalLevelLoaded");
}

void MissionRun::LoadLevelWWW(const std::string& levelName, std::function<void(const std::string& error)> downloadCallback)
{
    if (IsLoadingLevel)
        return Log().Warning("Loading of level already in progress. Wait for it to finish to load again");
    Chosen().SetLevelName(levelName);
    ReloadCurrentLevelsData(false);
    LevelPreload.RaiseGuarded(*this);
    IsLevelLoaded = false;
    IsLoadingLevel = true;
    StartRoutine(LoadLevelFromWWW(levelName, std::move(downloadCallback)), "LoadLevelFromWWW");
}

Routine MissionRun::LoadLevelFromWWW(std::string levelName, std::function<void(const std::string& error)> downloadCallback)
{
    const std::string address = Hubrex::GetLocalParameter("levelUrl") + PercentEncode(levelName) + ".txt";
    Log().Info("START REQUEST:" + address);
    const std::shared_ptr<HttpRequest> request = Http().Get(address);
    co_await Answer(request);
    const std::shared_ptr<Levels::LevelData> data =
        request->Error().empty() ? DataManagement::Serializer::Deserialize<Levels::LevelData>(request->Body()) : nullptr;
    // A failed download and an unreadable answer both arrive here without data, but only the
    // second is reported to the callback. The loading flag is cleared first, so the callback can
    // start another load.
    if (!data)
    {
        IsLoadingLevel = false;
        if (request->Error().empty())
            downloadCallback("Serialization error");
        co_return;
    }
    LevelDataManager::Instance().LoadLevel(data);
    // Reports that the data has arrived and been loaded, not that the mission can be played:
    // TakeVehicle may still give up some frames later.
    downloadCallback({});
    FindFinishMonitor();
    TakeLevel(false);
    MainLevelSetting = CurrentLevelSettings;
    co_await Util::WaitForFrames(3);
    TakeVehicle();
}

void MissionRun::GiveUpLoading()
{
    Log().Error("The level " + Chosen().LevelName() + " can't be played: it has no settings, or no vehicle");
    // Without this, later calls of LoadLevel would be turned away as if a load were still running.
    IsLoadingLevel = false;
    MenuManager::Instance().CloseMenu("Loading");
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::MenuSceneName);
}

/// Takes over the loaded level's settings, adjusted to the difficulty, and its kind of score.
void MissionRun::TakeLevel(bool isStep)
{
    const std::shared_ptr<Levels::LevelData>& data = LevelDataManager::Instance().LastLoadedLevelData;
    CurrentLevelSettings = data && data->Settings
                               ? Levels::LevelSettingsModifierManager::Instance().ModifySettings(*data->Settings, Chosen().GameDifficulty())
                               : nullptr;
    ResetStateParams(isStep);
    // If a step has another scoring mode than the previous one, the whole mission is scored by the new mode.
    const GameConfiguration::ScoringMode mode = GameConfigDataManager::Instance().Config().ScoringMode;
    // The exchange has to come first: behind !isStep it would be skipped for a main level, and
    // scoringMode would keep the old mode. A step with the same mode keeps the Score object, and
    // so what it has gathered; a main level or a change of mode gets a new one.
    if (std::exchange(scoringMode, mode) != mode || !isStep)
        Score = Scoring::MakeScore(mode);
}

void MissionRun::OnVehicleLoaded()
{
    On(Vehicle->VehicleCollision, [this, touches = Object().GetOrAdd<ForgivenTouches>()](const Contact& contact) {
        if (!touches->Forgives(contact))
            CallCrashHandling(CrashContext::RegularCrash, contact.Place(), Vehicle->CrashCause);
    });
    Trailers = World::Current().FindAll<Trailer>();
    // SetupVehicleSize fills its lists in this order, so entry i there belongs to Trailers[i].
    // Trailers with the same index stay in the order in which they were found.
    std::ranges::stable_sort(Trailers, {}, [](const Handle<Trailer>& trailer) { return trailer->index; });
    TuneVehicle();
    SetupVehicleSize();
    // Raised last, so that listeners find the trailers sorted, the upgrades applied and the sizes
    // measured.
    VehicleLoaded.RaiseGuarded(*this);
}

/// Applies the vehicle's upgrades from the garage.
void MissionRun::TuneVehicle()
{
    const VehicleType type = Settings::GameSettings::Instance().loadedLevelSettings.VehicleType();
    const int level = GarageConfigDataManager::Instance().Config().GetSerializableParameters(type)->upgradeLevel;
    const Handle<Drivetrain> drivetrain = Vehicle->Get<Drivetrain>();
    // Below level 1 there is no upgrade to load, and the settings from LoadVehicleSettings stay as
    // they are.
    if (level < 1 || !drivetrain)
        return;
    GarageUpgrades::LoadUpgradedKeltoCarSettings(type, level);
    // Comes after the upgraded settings are loaded, so that the drivetrain starts up with them.
    drivetrain->StartUp();
}

void MissionRun::SetupVehicleSize()
{
    VehicleSize = {};
    SceneObject& root = Vehicle->Object().Parent()->FindAbove<Levels::LevelElement>()->Object();
    const Vector3 position = root.Position();
    const Quaternion rotation = root.Rotation();
    // Measures with the element at the origin and unturned, because a box along the world's axes
    // grows when its content stands at an angle: 2 by 6 turned by 45 degrees would measure about
    // 5.7 by 5.7. The trailers' places are thereby relative to the element, too. The old pose is
    // put back at the end, within the same call, so no frame passes in between.
    root.SetPose({}, {});
    VehicleSize.cabBounds = AtLeast(Util::CalculateObjectBounds(Vehicle->Object()), 1.5f);
    // Starts from the cab's box and grows by each trailer's, both already widened to the least
    // size.
    VehicleSize.totalBounds = VehicleSize.cabBounds;
    for (const Handle<Trailer>& trailer : Trailers)
    {
        VehicleSize.trailersBounds.push_back(AtLeast(Util::CalculateObjectBounds(trailer->Object()), 1.5f));
        VehicleSize.trailersPlaces.push_back(trailer->Position());
        VehicleSize.totalBounds.Enclose(VehicleSize.trailersBounds.back());
    }
    root.SetPose(position, rotation);
}

Routine MissionRun::WaitForAwakesAndSignalLevelLoaded()
{
    co_await Util::WaitForFrames(isFirstStart ? 4 : 2);
    Visibility::MeetMaterials();
    co_await Util::WaitForFrames(1);
    lastTimeScale = 1;
    PauseLevel(false);
    MenuManager::Instance().CloseMenu("Loading");
    const Handle<Story::StoryManager> story = Story::StoryManager::Instance();
    // Has to be worked out before the flag is cleared in the next line, which keeps the story from
    // being told again.
    const bool hasStory = isFirstStart && story && story->HasStartStory();
    isFirstStart = false;
    if (!hasStory)
        co_return SignalLoadingFinished();
    // Subscribes before the dialogue starts, so that its end can't be missed. Until then the
    // mission still counts as loading.
    Once(story->DialogFinished, [this] { SignalLoadingFinished(); });
    story->PlayDialog(Story::StoryManager::DialogType::Start);
}

void MissionRun::SignalLoadingFinished()
{
    // State and flags are set before the event, so its listeners see a loaded mission.
    // IsLoadingLevel must also be false before the restart below, or RestartLevel would only put
    // it off again.
    SetState(GameState::WaitingForPlayer);
    IsLevelLoaded = true;
    IsLoadingLevel = false;
    LevelLoaded.RaiseGuarded(*this);
    // Clears the request as it reads it; otherwise the restarted mission would restart once more
    // at this point, and so on without end.
    if (std::exchange(restartsOnceLoaded, false))
    {
        MenuManager::Instance().CloseAll(false); // what opens after the dialogue would cover the new start
        return RestartLevel();
    }
    // A vehicle that can't drive yet is held by a countdown. The game then starts without any input, when the countdown ends.
    StartRoutine(WaitForPlayer(Vehicle->CanDrive()), "WaitForPlayer");
}

Routine MissionRun::WaitForPlayer(bool needsInput)
{
    if (needsInput)
        co_await NextFrame();
    // All conditions have to hold at the same moment, so a pause or a comic delays the start. When
    // input is needed, the brakes count as well as the throttle: throttle 0 and brakes 0.2 start
    // the game. Otherwise it starts as soon as the vehicle can drive.
    co_await Until([this, needsInput] {
        const PlayerInput& input = PlayerInput::Instance();
        const bool isReady = GameState() == GameState::WaitingForPlayer && Vehicle && Vehicle->CanDrive() && !IsPaused() &&
                             !Levels::AnimationManager::CoversGame();
        return isReady && (!needsInput || input.Throttle() != 0 || input.Brakes() != 0);
    });
    StartGame();
}
}
