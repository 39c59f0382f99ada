#pragma once

#include "engine/object/Component.h"

#include <optional>

namespace Trevalo
{
/// What a run brings of a level's coins: a quarter for each new star, and the last quarter with the third one.
int EarnedReward(int levelReward, int starsBefore, int stars);
/// What is still to be won with so many stars.
int RewardLeft(int levelReward, int stars);

class ConditionalButton;

/// Pays the player for the stars that a run has added to a level's, and once more who watches a video for it.
class AddCurrencyRewardAtEndOfGame : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> notEarnedGoldYetObject; ///< there is more to be won; may be missing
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

    std::optional<int> reward; ///< all that the level has
    int startStarCount = 0;
    int payableAgain = 0; ///< coins of the last run, until a video has doubled them
};
}
