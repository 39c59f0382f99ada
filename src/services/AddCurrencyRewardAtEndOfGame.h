#pragma once

#include "engine/object/Component.h"

#include <optional>

namespace Trevalo
{
/// The coins that a run earns of a level's reward: a quarter for each new star, and the last quarter with the third one.
int EarnedReward(int levelReward, int starsBefore, int stars);
/// The part of the reward that is left to earn for a player with this many stars.
int RewardLeft(int levelReward, int stars);

class ConditionalButton;

/// Pays the player for the new stars of a run, and the same again for watching a video.
class AddCurrencyRewardAtEndOfGame : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> notEarnedGoldYetObject; ///< shown if the level has stars left to win; may be missing
    engine::Handle<ConditionalButton> doubleRewardButton;       ///< may be missing

    engine::Event<int, bool> CurrencyRewardCalculated; ///< coins; whether the level had all stars before

    static void Describe(engine::Fields<AddCurrencyRewardAtEndOfGame>& fields);
    static engine::Handle<AddCurrencyRewardAtEndOfGame> Instance();

protected:
    void OnCreate() override;

private:
    void HandleGameStarted();
    void Pay();
    void HandleGameFinished();
    void DoubleReward();

    std::optional<int> reward; ///< the level's whole reward, in coins
    int startStarCount = 0;
    int payableAgain = 0; ///< coins of the last run, which a video pays again; then 0
};
}
