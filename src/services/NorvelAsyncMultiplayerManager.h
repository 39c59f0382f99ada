#pragma once

#include "engine/object/Event.h"
#include "engine/object/Living.h"
#include "mission/GameTypes.h"

#include <optional>
#include <string>
#include <vector>

namespace Trevalo
{
enum class GameResult;
}

namespace PluginAgents::NorvelAsyncMultiplayer
{
/// The data that the two players of a match share.
struct MultiplayerData
{
    std::string levelName;
    GameMode gameMode{};
    std::vector<std::byte> additionalData; ///< the opponent's recorded run
    VehicleType enemyVehicle{};
    int randomSeed = 0;

    /// "120:4711": vehicle and seed.
    std::string GeneratePrimaryData() const;
    static bool TryParsePrimaryData(const std::string& value, const std::string& categoryValue, MultiplayerData& data);
    /// "Marvoss_level04"
    static bool TryParseCategory(const std::string& category, GameMode& gameMode, std::string& levelName);
};

/// Matches against recorded runs of other players. No service offers them yet: they are never available, and results are only logged.
class NorvelAsyncMultiplayerManager : public engine::Living
{
public:
    static inline engine::Event<> MultiplayerInitializedEvent;
    static constexpr bool IsInitialized = false;

    struct IgnoredLevel
    {
        GameMode gameMode;
        std::string levelName;
    };
    std::vector<GameMode> ignoredGameModes; ///< left out by SelectRandomMatchData
    std::vector<IgnoredLevel> ignoredLevels;

    static NorvelAsyncMultiplayerManager& Instance();
    static void Init() { Instance(); }
    static bool IsMultiplayerAvailable() { return false; }
    static void StartMultiplayerGame();

    // For a service to call.
    struct Challenge
    {
        bool isChallenged = false;
        std::string primaryData;
        std::vector<std::byte> additionalData; ///< the opponent's run, at most mostAdditionalData
        std::optional<float> score;
        std::string opponentName;
        std::string category;
        std::string avatar; ///< the player's kind of vehicle
    };
    static constexpr std::size_t mostAdditionalData = 4 * 1024 * 1024;
    void PlayChallenge(Challenge challenge);
    void BackFromBattleScreen();
    MultiplayerData SelectRandomMatchData() const;
    void HandleNVPWFInitializedEvent() { MultiplayerInitializedEvent.Raise(); }
    void HandleLoadSceneStarted(const std::string&) {}
    void HandleLoadSceneFinished(const std::string& sceneName);
    void HandleGameFinished();
    void HandleDisableTouchesInGame();
    void HandleEnableTouchesInGame();

private:
    void Start(const Challenge& challenge);
    void HandleInstanceInit();
    void HandleLevelLoaded();
    void reportAsyncMultiplayerScore(Trevalo::GameResult result);
    void reportAsyncMultiplayerScore(int score, const std::string& scoreText, const std::string& category, const std::string& primaryData,
                                     const std::vector<std::byte>& secondaryData);

    MultiplayerData lastMatchData;
    engine::Subscription gameScene, gameEnd;
    int touchCounter = 0;
};
}
