#pragma once

#include "engine/object/Component.h"

#include <optional>
#include <string>

namespace Trevalo
{
/// The coins that a level can bring in all. None when it has no reward.
std::optional<int> LevelReward(const std::string& levelName);

/// What a run brings of them: a quarter for each new star, and the last quarter with the third one.
int EarnedReward(int levelReward, int starsBefore, int stars);

/// Pays the player for the stars that a run has added to a level's.
class AddCurrencyRewardAtEndOfGame : public engine::Component
{
public:
    engine::Event<int, bool> CurrencyRewardCalculated; ///< coins; whether the level had all stars before

    static engine::Handle<AddCurrencyRewardAtEndOfGame> Instance();

protected:
    void OnCreate() override;

private:
    void HandleGameStarted();
    void HandleGameFinished();

    std::optional<int> reward;
    int startStarCount = 0;
};
}
