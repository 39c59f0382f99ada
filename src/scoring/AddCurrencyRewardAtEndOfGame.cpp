#include "AddCurrencyRewardAtEndOfGame.h"

#include "LevelScoreDataManager.h"
#include "Score.h"
#include "StoreManager.h"
#include "core/game/GameConfigDataManager.h"
#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "engine/object/World.h"

using namespace engine;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
const Registered<AddCurrencyRewardAtEndOfGame> registered;
}

std::optional<int> LevelReward(const std::string& levelName)
{
    const GameConfiguration::GameModeConfig* mode = GameConfiguration::GameConfigDataManager::Instance().ModeConfig();
    const Any* reward = mode ? mode->TryGetCustomViewParameter(levelName, GameConfiguration::MissionConfigurationParameters::Reward) : nullptr;
    const int* coins = reward ? reward->As<int>() : nullptr;
    return coins ? std::optional(*coins) : std::nullopt;
}

int EarnedReward(int levelReward, int starsBefore, int stars)
{
    if (stars <= starsBefore)
        return 0;
    const float quarter = 0.25f * float(levelReward);
    return int(float(stars - starsBefore) * quarter) + (stars == 3 ? int(quarter) : 0);
}

Handle<AddCurrencyRewardAtEndOfGame> AddCurrencyRewardAtEndOfGame::Instance()
{
    return World::Current().Find<AddCurrencyRewardAtEndOfGame>();
}

void AddCurrencyRewardAtEndOfGame::OnCreate()
{
    On(GameManager::Instance()->GameStarted, &AddCurrencyRewardAtEndOfGame::HandleGameStarted);
    On(GameManager::Instance()->GameFinished, &AddCurrencyRewardAtEndOfGame::HandleGameFinished);
}

void AddCurrencyRewardAtEndOfGame::HandleGameStarted()
{
    reward = LevelReward(Settings::GameSettings::Instance().levelSettings.LevelName());
    const auto record = GameManager::Instance()->CurrentScoreData();
    startStarCount = record ? record->StarCount : 0;
}

void AddCurrencyRewardAtEndOfGame::HandleGameFinished()
{
    if (!reward)
        return;
    const GameManager& game = *GameManager::Instance();
    const int amount = game.GameResult == GameResult::Finished ? EarnedReward(*reward, startStarCount, game.Score->StarCount()) : 0;
    if (amount > 0)
        StoreManager::Instance().SetCurrencyCount(StoreManager::Instance().CurrencyCount() + amount);
    CurrencyRewardCalculated.Raise(amount, startStarCount == 3);
}
}
