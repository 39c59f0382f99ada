/*
 * Takes a mission from the player's choice to the moment of driving. LoadLevel, or LoadLevelWWW
 * for a level fetched over HTTP, builds the level in a routine, and both meet in TakeVehicle; from
 * there a few frames, perhaps a story, and the player's readiness lead to StartGame.
 * IsLoadingLevel keeps a second load out until the first has finished or failed. A mission can
 * have steps: CurrentLevelSettings changes with each of them, while MainLevelSetting and
 * mainLevelIndex stay with the mission as a whole.
 */
#include "base/startup/KeltoSceneManager.h"
#include "base/util/Util.h"
#include "engine/data/Log.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpRequest.h"
#include "levels/LevelSettingsModifierManager.h"
#include "levels/SceneryDataManager.h"
#include "levels/comics/AnimationManager.h"
#include "levels/story/StoryManager.h"
#include "mission/CrashHandling.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelDataManager.h"
#include "mission/level/LevelElement.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "scoring/GarageConfig.h"
#include "scoring/GarageUpgrades.h"
#include "scoring/IAPStoreData.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "ui/menus/MenuManager.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/Drivetrain.h"

#include <algorithm>
#include <cmath>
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
    // Extents are half sizes: with a size of 1.5 no axis falls below 0.75. A box 0.4 wide becomes
    // 1.5 wide about the same centre, and a wider one is unchanged.
    bounds.extents = Max(bounds.extents, Vector3::One() * (size / 2));
    return bounds;
}
}

void GameManager::OnStart()
{
    LevelScoreDataManager& scores = LevelScoreDataManager::Instance();
    // Unlocking changes what the level lists show, so index and scores are read again. No step is
    // loaded by this, hence false.
    On(scores.AllLevelsUnlocked, [this] { ReloadCurrentLevelsData(false); });
    On(scores.LevelUnlocked, [this] { ReloadCurrentLevelsData(false); });
    LoadLevel(false);
}

bool GameManager::HasNextStep() const
{
    // The mission's own level is step 0, so the first key looked for is 1.
    return MainLevelSetting && MainLevelSetting->LevelSteps && MainLevelSetting->LevelSteps->contains(currentStep + 1);
}

void GameManager::LoadLevel(bool isStep)
{
    if (IsLoadingLevel)
        return Log().Warning("Loading of level already in progress. Wait for it to finish to load again");
    Settings::LevelSettings& chosen = Chosen();
    if (isStep)
    {
        if (!HasNextStep())
            return;
        // HasNextStep has just found this key, so at() can't throw, and the counter moves only
        // when there is a step to load.
        chosen.SetLevelName(MainLevelSetting->LevelSteps->at(++currentStep));
    }

    isFirstStart = true;
    IsLevelLoaded = false;
    // The mission before may have been left paused or slowed down.
    GameTime().SetScale(1);
    lastTimeScale = 1;
    ReloadCurrentLevelsData(isStep);
    SetState(GameState::LoadingLevel);
    const VehicleType vehicleType = chosen.VehicleType();
    Log().Info("Load level " + chosen.LevelName() + " Mode:" + NameOf(chosen.GameMode()) + " Difficulty" + NameOf(chosen.GameDifficulty()) +
               " Vehicle:" + NameOf(vehicleType));

    // The choice can change later, in a menu for example. This copy keeps what was really loaded,
    // and TuneVehicle reads the vehicle type from it.
    Settings::LevelSettings& loaded = Settings::GameSettings::Instance().loadedLevelSettings;
    loaded.SetGameDifficulty(chosen.GameDifficulty());
    loaded.SetGameMode(chosen.GameMode());
    loaded.SetLevelName(chosen.LevelName());
    loaded.SetVehicleType(vehicleType);

    // Set before the routine starts, so that a second call is turned away from now on.
    IsLoadingLevel = true;
    StartRoutine(
        LoadingSequence(chosen.LevelName(), chosen.SceneryName(), chosen.GameMode(), chosen.GameDifficulty(), vehicleType, isStep));
}

void GameManager::ReloadCurrentLevelsData(bool includeSteps)
{
    const Settings::LevelSettings& chosen = Chosen();
    // For a step the search is skipped, and LevelIndex stays on the mission that the step belongs
    // to. A name that isn't in the list keeps the earlier index as well.
    if (!includeSteps)
    {
        const std::vector<std::string> names = LevelDataManager::Instance().GetMissions(chosen.GameMode());
        if (const auto found = std::ranges::find(names, chosen.LevelName()); found != names.end())
            mainLevelIndex = int(found - names.begin());
    }
    LevelIndex = mainLevelIndex;
    modeScores = LevelScoreDataManager::Instance().LoadModeScores();
    UnlockNextLevelCheck();
    // Raised last, so that listeners find the new index and scores.
    LevelDataReloaded.Raise();
}

// The texts are taken by value, because the routine goes on after its caller has returned and the
// choice may be another by then.
Routine GameManager::LoadingSequence(std::string levelName, std::string sceneryName, GameMode gameMode, GameDifficulty difficulty,
                                     VehicleType vehicleType, bool isStep)
{
    LevelPreload.RaiseGuarded(*this);
    // Entered without its scenery's scene: only the scenery's own elements can be had.
    if (KeltoSceneManager::LastLoadedScene().empty() && sceneryName != lastLoadedScenery)
    {
        co_await EndOfFrame();
        Levels::SceneryDataManager::Instance().LoadScenery(sceneryName);
        // Remembered so that another mission in the same scenery doesn't load it again.
        lastLoadedScenery = sceneryName;
    }
    co_await Util::WaitForFrames(3);

    LevelDataManager::Instance().LoadLevel(levelName, gameMode, vehicleType, isStep);
    const GameConfiguration::GameModeConfig* mode = GameConfigDataManager::Instance().ModeConfig();
    // A level can name its own vehicle settings through this parameter; otherwise the name of the
    // vehicle type selects them.
    const std::string* ownSettings = mode ? mode->TryGetCustomParameter(levelName, "vehicleSettings") : nullptr;
    VehicleSettingsManager::Instance().LoadVehicleSettings(difficulty, ownSettings ? *ownSettings : NameOf(vehicleType));
    FindFinishMonitor();
    // Needs the level data loaded above, and sets the CurrentLevelSettings that are kept for the
    // whole mission below.
    ResetStateParams(isStep);
    if (!isStep)
    {
        MainLevelSetting = CurrentLevelSettings;
        // The garage follows the vehicle that the level's place in its mode stands for, which need
        // not be the type chosen for driving.
        GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(
            GetVehicleTypeByLevelName(levelName, VehicleType::ClassicAmerican));
        currentStep = 0;
    }
    // Gives the new level's objects some frames to be set up before TakeVehicle searches the world
    // for them.
    co_await Util::WaitForFrames(3);

    TakeVehicle();
}

void GameManager::FindFinishMonitor()
{
    // Called by every load, but a monitor already held is kept. Subscribing to it again would play
    // the end of the mission twice.
    if (!FinishMonitor)
    {
        FinishMonitor = World::Current().Find<Levels::GameFinishMonitor>();
        if (FinishMonitor)
            On(FinishMonitor->FinishGame, [this] { PlayEndGameAnimation(GameResult::Finished); });
    }
}

/// The one that the mission has placed; others may drive in its traffic.
Handle<Trevalo::Vehicle> GameManager::FindPlayersVehicle()
{
    for (const Handle<Trevalo::Vehicle>& vehicle : World::Current().FindAll<Trevalo::Vehicle>())
        if (const Handle<Levels::LevelElement> place = vehicle->FindAbove<Levels::LevelElement>();
            place && LevelDataManager::IsCarPath(place->elementPath))
            return vehicle;
    // No vehicle lies below a car's element, so whichever one exists is taken. An empty handle
    // makes TakeVehicle give up.
    return World::Current().Find<Trevalo::Vehicle>();
}

// Both ways of loading end here. It needs the settings from ResetStateParams, and without them or
// a vehicle the player is sent back to the menu.
void GameManager::TakeVehicle()
{
    Vehicle = FindPlayersVehicle();
    if (!Vehicle || !CurrentLevelSettings)
        return GiveUpLoading();
    OnVehicleLoaded();
    StartRoutine(WaitForAwakesAndSignalLevelLoaded(), "WaitForAwakesAndSignalLevelLoaded");
}

void GameManager::LoadLevelWWW(const std::string& levelName, std::function<void(const std::string& error)> downloadCallback)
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

Routine GameManager::LoadLevelFromWWW(std::string levelName, std::function<void(const std::string& error)> downloadCallback)
{
    // The name is encoded because it becomes part of an address: a space turns into %20.
    const std::string address = Hubrex::GetLocalParameter("levelUrl") + PercentEncode(levelName) + ".txt";
    Log().Info("START REQUEST:" + address);
    const std::shared_ptr<HttpRequest> request = Http().Get(address);
    co_await Answer(request);
    // Null stands for a failed request as well as for text that can't be read. Error() tells the
    // two apart below.
    const std::shared_ptr<Levels::LevelData> data =
        request->Error().empty() ? DataManagement::Serializer::Deserialize<Levels::LevelData>(request->Body()) : nullptr;
    if (!data)
    {
        IsLoadingLevel = false;
        if (request->Error().empty())
            downloadCallback("Serialization error");
        co_return;
    }
    LevelDataManager::Instance().LoadLevel(data);
    // An empty text reports success. It means that the data has arrived, not yet that the level
    // can be played, as the vehicle is looked for later.
    downloadCallback({});
    FindFinishMonitor();
    ResetStateParams(false);
    MainLevelSetting = CurrentLevelSettings;
    co_await Util::WaitForFrames(3);
    TakeVehicle();
}

void GameManager::GiveUpLoading()
{
    Log().Error("The level " + Chosen().LevelName() + " can't be played: it has no settings, or no vehicle");
    // Otherwise every later load would be turned away as already in progress.
    IsLoadingLevel = false;
    MenuManager::Instance().CloseMenu("Loading");
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::MenuSceneName);
}

// Prepares the state for the level data loaded last, so that must be in place. For a step
// combineTime is true and the clock runs on: if the first part took 40 seconds, the second starts
// at 40. Any other load starts at zero.
void GameManager::ResetStateParams(bool combineTime)
{
    const GameConfiguration::GameConfig& config = GameConfigDataManager::Instance().Config();
    const std::shared_ptr<Levels::LevelData>& data = LevelDataManager::Instance().LastLoadedLevelData;
    // Stays null when the level has no settings, which TakeVehicle treats as a failed load.
    CurrentLevelSettings = data && data->Settings
                               ? Levels::LevelSettingsModifierManager::Instance().ModifySettings(*data->Settings, Chosen().GameDifficulty())
                               : nullptr;
    if (CurrentLevelSettings)
    {
        ReadTimes(*CurrentLevelSettings);
        if (!combineTime)
            ElapsedTime = PenaltyTime = 0;
    }
    NextUnlocked = false;
    IsGameStarted = false;
    FailureCause = Gameplay::FailureCause::None;
    TimeoutCause = Gameplay::FailureCause::TimeUp;
    timeFlow = config.TimeSettings->TimeFlow;
    timeoutBehaviour = config.TimeSettings->TimeoutBehaviour;
    lastTimeScale = 1;
    // A step that counts something else than the one before decides how the whole mission is scored.
    if (std::exchange(scoringMode, config.ScoringMode) != config.ScoringMode || !combineTime)
        Score = Scoring::MakeScore(config.ScoringMode);
}

void GameManager::ReadTimes(const Levels::LevelSettings& settings)
{
    // In less than its target time nobody could win a mission.
    const float multiplier =
        HubrexUtil::GetRemoteParameterFloat(RemoteParamName::GAME_CONFIG_TIME_LIMIT_MULTIPLAYER,
                                            GameConfigDataManager::Instance().Config().TimeSettings->TimeLimitMultiplier, 1, 1000);
    // The sign is a switch and the amount still counts: a target of -90 means unlimited time with
    // a best time of 90.
    IsInfiniteTime = settings.TargetTime < 0;
    BestTime = BestTimeDefault = std::abs(settings.TargetTime);
    // Rounded up to whole seconds: a multiplier of 1.25 and a target of 90 give 112.5, so the
    // limit is 113.
    TimeLimit = TimeLimitDefault = std::ceil(multiplier * BestTime);
    // This parameter replaces the two default values only; BestTime and TimeLimit keep what the
    // target time gave. With 60 and a multiplier of 1.5 the defaults become 60 and 90. A value
    // that is no float is ignored.
    const auto limit = settings.LevelParameters->find(LevelSettingsParameters::DefaultTimeLimit);
    if (limit != settings.LevelParameters->end())
        if (const float* seconds = limit->second.As<float>())
        {
            BestTimeDefault = *seconds;
            TimeLimitDefault = multiplier * *seconds;
        }
}

// Derives the vehicle from the level's place, so the order of LevelsConfig matters. If there were
// four levels for each vehicle, a level with five main ones before it would get 5 / 4 = 1, the
// second vehicle in the order. Parts of other levels, unknown names and places beyond the last
// vehicle get the default.
VehicleType GameManager::GetVehicleTypeByLevelName(const std::string& levelName, VehicleType defaultVehicleType)
{
    const auto mode = GameConfigDataManager::Instance().Config().FindMode(Chosen().GameMode());
    if (!mode || !mode->LevelsConfig)
        return defaultVehicleType;
    std::size_t place = 0; // among the levels that are no parts of others
    for (const auto& [name, level] : *mode->LevelsConfig)
        if (name == levelName)
        {
            const std::size_t vehicle = place / Scoring::IAPStoreData::levelsPerVehicle;
            const auto& order = Scoring::IAPStoreData::IAPvehicleTypesOrder;
            return level && !level->isSubLevel && vehicle < order.size() ? order[vehicle] : defaultVehicleType;
        }
        else if (level && !level->isSubLevel)
            ++place;
    return defaultVehicleType;
}

void GameManager::OnVehicleLoaded()
{
    On(Vehicle->VehicleCollision, [this] { CallCrashHandling(CrashContext::RegularCrash); });
    Trailers = World::Current().FindAll<Trailer>();
    // Puts the trailers in the order of their index, which trailersBounds then shares. Those with
    // equal indices stay as they were found.
    std::ranges::stable_sort(Trailers, {}, [](const Handle<Trailer>& trailer) { return trailer->index; });
    TuneVehicle();
    SetupVehicleSize();
    // Raised when trailers, tuning and sizes are ready. DelayStart takes control from the car at
    // this event, and SignalLoadingFinished later sees that through CanDrive.
    VehicleLoaded.RaiseGuarded(*this);
}

/// As far as the garage has made it better.
void GameManager::TuneVehicle()
{
    const VehicleType type = Settings::GameSettings::Instance().loadedLevelSettings.VehicleType();
    const int level = GarageConfigDataManager::Instance().Config().GetSerializableParameters(type)->upgradeLevel;
    const Handle<Drivetrain> drivetrain = Vehicle->Get<Drivetrain>();
    // Below level 1 there is no upgrade to apply, and the vehicle keeps the settings it has.
    if (level < 1 || !drivetrain)
        return;
    GarageUpgrades::LoadUpgradedKeltoCarSettings(type, level);
    // Has to follow the upgraded settings, so that the drivetrain starts with them.
    drivetrain->StartUp();
}

void GameManager::SetupVehicleSize()
{
    VehicleSize = {};
    SceneObject& root = Vehicle->Object().Parent()->FindAbove<Levels::LevelElement>()->Object();
    const Vector3 position = root.Position();
    const Quaternion rotation = root.Rotation();
    // Boxes are measured along the world's axes, so the vehicle is first put at the origin without
    // rotation. Standing at 45 degrees, one of 10 by 2 metres would measure about 8.5 both ways.
    root.SetPose({}, {});
    VehicleSize.cabBounds = AtLeast(Util::CalculateObjectBounds(Vehicle->Object()), 1.5f);
    // Starts as the cab's box and grows around each trailer; without trailers the two are equal.
    VehicleSize.totalBounds = VehicleSize.cabBounds;
    for (const Handle<Trailer>& trailer : Trailers)
    {
        VehicleSize.trailersBounds.push_back(AtLeast(Util::CalculateObjectBounds(trailer->Object()), 1.5f));
        VehicleSize.totalBounds.Enclose(VehicleSize.trailersBounds.back());
    }
    // Nothing waits between the two moves, so no frame is drawn with the vehicle at the origin.
    root.SetPose(position, rotation);
}

Routine GameManager::WaitForAwakesAndSignalLevelLoaded()
{
    // LoadLevel sets isFirstStart, which gives a fresh level more frames to settle than a later
    // start gets.
    co_await Util::WaitForFrames(isFirstStart ? 5 : 3);
    lastTimeScale = 1;
    PauseLevel(false);
    MenuManager::Instance().CloseMenu("Loading");
    const Handle<Story::StoryManager> story = Story::StoryManager::Instance();
    // Read before the flag is cleared in the next step, so the start story is offered once for
    // each LoadLevel.
    const bool hasStory = isFirstStart && story && story->HasStartStory();
    isFirstStart = false;
    if (!hasStory)
        co_return SignalLoadingFinished();
    // Subscribed before the dialog plays, so that even one that ends at once lets the loading
    // finish.
    Once(story->DialogFinished, [this] { SignalLoadingFinished(); });
    story->PlayDialog(Story::StoryManager::DialogType::Start);
}

// State and flags are settled before LevelLoaded is raised, so a listener sees a finished load and
// could begin another.
void GameManager::SignalLoadingFinished()
{
    SetState(GameState::WaitingForPlayer);
    IsLevelLoaded = true;
    IsLoadingLevel = false;
    LevelLoaded.RaiseGuarded(*this);
    // What can't drive yet is held by a countdown, and starts when that lets it go.
    StartRoutine(WaitForPlayer(Vehicle->CanDrive()), "WaitForPlayer");
}

Routine GameManager::WaitForPlayer(bool needsInput)
{
    // Input from the present frame shouldn't start the mission, so the first look at the pedals
    // comes a frame later.
    if (needsInput)
        co_await NextFrame();
    // All conditions are tested afresh each time, as the vehicle can go or the game be paused
    // meanwhile. Throttle pressed during a pause or behind an animation that covers the game
    // therefore starts nothing. A car that was held needs no pedal: it is enough that it can
    // drive.
    co_await Until([this, needsInput] {
        const PlayerInput& input = PlayerInput::Instance();
        const bool isReady = gameState == GameState::WaitingForPlayer && Vehicle && Vehicle->CanDrive() && !IsPaused() &&
                             !Levels::AnimationManager::CoversGame();
        return isReady && (!needsInput || input.Throttle() != 0 || input.Brakes() != 0);
    });
    StartGame();
}
}
