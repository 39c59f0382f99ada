/*
 * Prepares and runs a mission against another player's recorded run, and gathers its result.
 * PlayChallenge covers the screen, waits, then hands over to Start, which checks the challenge,
 * writes it to the chosen settings and loads the game scene. From there events lead on: a new
 * GameManager brings HandleInstanceInit, and its loaded level brings HandleLevelLoaded, which
 * swaps in the opponent's ghost from lastMatchData. HandleLoadSceneFinished has to be called once
 * the scene is there, since it hooks up the end of the game, where the result is put together.
 */
#include "NorvelAsyncMultiplayerManager.h"

#include "base/records/Serializer.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "base/util/TaskletHost.h"
#include "engine/data/Random.h"
#include "levels/LevelLoader.h"
#include "mission/EndingShow.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"
#include "scoring/Score.h"
#include "scoring/ghosts/GhostManager.h"
#include "ui/input/ButtonCommand.h"
#include "ui/input/DragObserver.h"
#include "ui/menus/MenuManager.h"
#include "ui/widgets/TextUtils.h"

using namespace engine;
using namespace Trevalo;
using NorvelGhost::GhostManager;
using NorvelGhost::GhostRecordsTable;
using Settings::Chosen;

namespace PluginAgents::NorvelAsyncMultiplayer
{
namespace
{
const StartupService service(StartupStep::AsyncMultiplayer, [] { NorvelAsyncMultiplayerManager::Init(); });
constexpr float menuTime = 0.35f; // real seconds until "Loading" covers the screen

// Takes the action by value, since the coroutine outlives the call: a reference could dangle by
// the time the wait is over.
Routine AfterMenu(std::function<void()> action)
{
    co_await RealSeconds(menuTime);
    action();
}

/// Whether players can choose this level.
bool IsKnown(GameMode mode, const std::string& level)
{
    // Start relies on this test to refuse a category that couldn't be parsed, which arrives as
    // GameMode::None with an empty name.
    return std::ranges::count(Levels::LevelDataManager::Instance().GetLevelList(mode, false), level) > 0;
}

class ShowElementWithNorvelAsyncMultiplayerAvailable : public Component
{
public:
    // The availability at which the object is active. As IsMultiplayerAvailable returns false,
    // objects with true here are hidden and those with false are shown.
    bool stateWithMultiplayer = true;

    static void Describe(Fields<ShowElementWithNorvelAsyncMultiplayerAvailable>& fields)
    {
        fields.Add<&ShowElementWithNorvelAsyncMultiplayerAvailable::stateWithMultiplayer>();
    }

protected:
    void OnCreate() override
    {
        On(NorvelAsyncMultiplayerManager::MultiplayerInitializedEvent, [this] { SetObjectState(); });
        // Sets the state at once too, since the event may have been raised before this object
        // existed.
        SetObjectState();
    }

private:
    void SetObjectState() { Object().SetActive(NorvelAsyncMultiplayerManager::IsMultiplayerAvailable() == stateWithMultiplayer); }
};

class StartNorvelAsyncMultiplayerGameCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override { NorvelAsyncMultiplayerManager::StartMultiplayerGame(); }
};

const Registered<ShowElementWithNorvelAsyncMultiplayerAvailable, StartNorvelAsyncMultiplayerGameCommand> registered;
}

// The vehicle is written as its enum number, so renumbering VehicleType would change the meaning
// of strings that were made before. The order has to match TryParsePrimaryData.
std::string MultiplayerData::GeneratePrimaryData() const { return std::to_string(int(enemyVehicle)) + ":" + std::to_string(randomSeed); }

bool MultiplayerData::TryParsePrimaryData(const std::string& value, const std::string& categoryValue, MultiplayerData& data)
{
    // Cleared first, so that nothing from an earlier match survives a refusal. If only the
    // category fails, vehicle and seed are already filled in.
    data = {};
    const std::vector<std::string_view> parts = Split(value, ':');
    if (parts.size() != 2)
        return false;
    const std::optional<int> vehicle = ParseInt(parts[0]), seed = ParseInt(parts[1]);
    if (!vehicle || !seed)
        return false;
    data.enemyVehicle = VehicleType(*vehicle);
    data.randomSeed = *seed;
    // "120:4711" with the category "Marvoss_level04" gives vehicle 120, seed 4711, mode Marvoss
    // and level "level04".
    return TryParseCategory(categoryValue, data.gameMode, data.levelName);
}

bool MultiplayerData::TryParseCategory(const std::string& category, GameMode& gameMode, std::string& levelName)
{
    // Exactly two parts are needed, so a level name with an underscore of its own is refused:
    // "Marvoss_big_level" splits into three. Both outputs are written even then, as None and an
    // empty name.
    const std::vector<std::string_view> parts = Split(category, '_');
    const std::optional<GameMode> mode = parts.size() == 2 ? Parse<GameMode>(parts[0]) : std::nullopt;
    gameMode = mode.value_or(GameMode::None);
    levelName = mode ? std::string(parts[1]) : "";
    return bool(mode);
}

NorvelAsyncMultiplayerManager& NorvelAsyncMultiplayerManager::Instance() { return World::Current().Get<NorvelAsyncMultiplayerManager>(); }

void NorvelAsyncMultiplayerManager::StartMultiplayerGame() { Log().Info("£££££££££££££ ASYNC MULTI START GAME"); }

void NorvelAsyncMultiplayerManager::PlayChallenge(Challenge challenge)
{
    MenuManager::Instance().OpenMenu("Loading");
    // The closure owns the challenge, because Start runs only after this call has returned.
    TaskletHost::HostTasklet(AfterMenu([this, challenge = std::move(challenge)] { Start(challenge); }));
}

void NorvelAsyncMultiplayerManager::Start(const Challenge& challenge)
{
    Log().Info(">>>>> PLAY CHALLENGE:  isChallenged = " + ToText(challenge.isChallenged) + ", category = " + challenge.category +
               ", primaryData = " + challenge.primaryData + ", additionalData.Length = " + std::to_string(challenge.additionalData.size()) +
               ", score = " + (challenge.score ? ToText(*challenge.score) : "") + ", opponentName = " + challenge.opponentName);
    MultiplayerData match;
    // Unreadable primary data isn't fatal: the match goes back to its defaults and takes mode and
    // level from the category alone. Only an unknown level ends the attempt.
    if (!MultiplayerData::TryParsePrimaryData(challenge.primaryData, challenge.category, match))
        match = {}, MultiplayerData::TryParseCategory(challenge.category, match.gameMode, match.levelName);
    if (!IsKnown(match.gameMode, match.levelName))
    {
        Log().Error("Category parsing error. Cannot parse '" + challenge.category + "' into valid category");
        return MenuManager::Instance().CloseMenu("Loading");
    }
    // A recording above 4,194,304 bytes is dropped, but the mission still starts.
    // HandleLevelLoaded then finds no data and leaves the level's own ghost in place.
    if (challenge.additionalData.size() <= mostAdditionalData)
        match.additionalData = challenge.additionalData;
    // Stored before the handlers below can run, since HandleLevelLoaded reads it. From here on
    // match is moved from, so the settings are taken from lastMatchData.
    lastMatchData = std::move(match);

    Settings::LevelSettings& chosen = Chosen();
    chosen.SetGameplayType(GameplayType::AsyncMultiplayer);
    chosen.SetGameDifficulty(GameDifficulty::Normal);
    chosen.SetGameMode(lastMatchData.gameMode);
    chosen.SetLevelName(lastMatchData.levelName);
    // An unreadable avatar keeps the vehicle that was chosen before.
    if (const std::optional<VehicleType> avatar = Parse<VehicleType>(challenge.avatar))
        chosen.SetVehicleType(*avatar);
    // Drops the subscription of an earlier challenge, so that one new game doesn't bring several
    // calls.
    GameManager::InstanceInit.Remove(gameScene);
    gameScene = GameManager::InstanceInit.AddOwned(Life(), [this] { HandleInstanceInit(); }, true);
    if (GameManager::Instance())
        HandleInstanceInit(); // a player in a mission may stay in its scene
    LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
}

void NorvelAsyncMultiplayerManager::HandleInstanceInit()
{
    if (const Handle<GhostManager> ghosts = GhostManager::Instance())
    {
        // The player's own run has to be recorded, because the report at the end asks for it with
        // GetRecordedGhost.
        ghosts->recordOnStart = ghosts->playOnStart = true;
        ghosts->saveOnGameFinish = ghosts->loadGhostAssetOnStart = false;
    }
    // By LevelLoaded, the level's own ghost exists, and can be replaced.
    Event<>& loaded = GameManager::Instance()->LevelLoaded;
    // Start calls this directly for a game that already exists, perhaps more than once for the
    // same one. Removing first keeps a single subscription.
    loaded.Remove(this, &NorvelAsyncMultiplayerManager::HandleLevelLoaded);
    loaded.Add(this, &NorvelAsyncMultiplayerManager::HandleLevelLoaded);
}

void NorvelAsyncMultiplayerManager::HandleLevelLoaded()
{
    const Handle<GhostManager> ghosts = GhostManager::Instance();
    // The gameplay type may have changed since the challenge began, and a match without a
    // recording keeps the level's own ghost.
    if (!ghosts || Chosen().GameplayType() != GameplayType::AsyncMultiplayer || lastMatchData.additionalData.empty())
        return;
    // A recording that can't be read is passed over in the same way.
    if (const auto table = DataManagement::Serializer::Deserialize<GhostRecordsTable>(lastMatchData.additionalData))
        ghosts->LoadGhost(lastMatchData.enemyVehicle, table);
}

void NorvelAsyncMultiplayerManager::BackFromBattleScreen()
{
    if (KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::GameSceneName))
        MenuManager::Instance().OpenMenu("Loading");
    TaskletHost::HostTasklet(AfterMenu([] {
        Log().Info(">>>> NVPWF BackFromBattleScreen");
        // Looked up only after the wait, since the game may have gone in the meantime.
        const Handle<GameManager> game = GameManager::Instance();
        if (!game)
            return;
        Log().Info(NameOf(game->GameState()));
        // Only a decided game leads back to the menu scene.
        if (game->IsDecided())
            LevelLoader::LoadLevel(KeltoSceneManager::MenuSceneName, false);
    }));
}

// Fills in mode and level only. The mode stays None if every mode is ignored, and the name stays
// empty if the drawn mode has no level left, so a caller has to check both.
MultiplayerData NorvelAsyncMultiplayerManager::SelectRandomMatchData() const
{
    MultiplayerData match;
    std::vector<GameMode> modes = ValuesOf<GameMode>();
    std::erase_if(modes, [this](GameMode mode) { return mode == GameMode::None || std::ranges::count(ignoredGameModes, mode) > 0; });
    if (modes.empty())
        return match;
    match.gameMode = modes[Random().Int(0, int(modes.size()))];
    std::vector<std::string> levels = Levels::LevelDataManager::Instance().GetLevelList(match.gameMode, false);
    // A level is left out only together with its mode: the same name in another mode can still be
    // drawn.
    std::erase_if(levels, [&](const std::string& level) {
        return std::ranges::any_of(
            ignoredLevels, [&](const IgnoredLevel& ignored) { return ignored.gameMode == match.gameMode && ignored.levelName == level; });
    });
    if (!levels.empty())
        match.levelName = levels[Random().Int(0, int(levels.size()))];
    return match;
}

void NorvelAsyncMultiplayerManager::HandleLoadSceneFinished(const std::string& sceneName)
{
    if (Chosen().GameplayType() != GameplayType::AsyncMultiplayer)
        return;
    Log().Info(">>> MULTIPLAYER SCENE LOADING FINISHED " + sceneName);
    const Handle<GameManager> game = GameManager::Instance();
    if (!KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::GameSceneName) || !game)
        return;
    // With an end animation, the result waits until that has finished.
    Event<>& end = game->EndGameAnimation ? game->EndGameAnimation->AnimationFinished : game->GameFinished;
    gameEnd = end.AddOwned(Life(), [this] { HandleGameFinished(); });
}

void NorvelAsyncMultiplayerManager::HandleGameFinished()
{
    const GameplayType type = Chosen().GameplayType();
    Log().Info("GAME FINISHED IN GAMEPLAY TYPE: " + NameOf(type));
    if (type != GameplayType::AsyncMultiplayerTournament)
        reportAsyncMultiplayerScore(GameManager::Instance()->GameResult);
}

void NorvelAsyncMultiplayerManager::reportAsyncMultiplayerScore(Trevalo::GameResult result)
{
    const GameManager& game = *GameManager::Instance();
    // Whatever isn't Failed counts as won. A loss is reported with 0 points and an empty time.
    const bool isWon = result != GameResult::Failed;
    const Settings::LevelSettings& chosen = Chosen();
    // Described from the side of the next player, for whom this run is the opponent's: that is why
    // the player's own vehicle goes into enemyVehicle. The fields must keep the order of their
    // declaration, as designated initializers require.
    const MultiplayerData match{.levelName = chosen.LevelName(),
                                .gameMode = chosen.GameMode(),
                                .enemyVehicle = chosen.VehicleType(),
                                .randomSeed = int(Random().Seed())};
    const Handle<GhostManager> ghosts = GhostManager::Instance();
    // Without a ghost manager or a recording, the report carries empty data.
    const std::shared_ptr<GhostRecordsTable> run = ghosts ? ghosts->GetRecordedGhost() : nullptr;
    Log().Info(">>> REPORTING SCORE WITH PRIMARY DATA: " + match.GeneratePrimaryData());
    reportAsyncMultiplayerScore(isWon ? game.Score->finalScore : 0,
                                isWon ? TextUtils::TimeFormater(game.ElapsedTime + game.PenaltyTime) : "", match.levelName,
                                match.GeneratePrimaryData(), run ? DataManagement::Serializer::Serialize(*run) : std::vector<std::byte>());
}

void NorvelAsyncMultiplayerManager::reportAsyncMultiplayerScore(int score, const std::string&, const std::string&, const std::string&,
                                                                const std::vector<std::byte>&)
{
    Log().Info("£££££££££££££ NORVEL ASYNC MULTI REPORT SCORE " + std::to_string(score));
}

void NorvelAsyncMultiplayerManager::HandleDisableTouchesInGame()
{
    ++touchCounter;
    DragObserver::SetBlockTouches(true);
}

void NorvelAsyncMultiplayerManager::HandleEnableTouchesInGame()
{
    // Ignores an enable without an earlier disable, so that the counter can't fall below zero.
    if (touchCounter == 0)
        return;
    --touchCounter;
    DragObserver::SetBlockTouches(false);
}
}
