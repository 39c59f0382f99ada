/*
 * Shows star totals per difficulty as labels that fade into one another. Events only mark the
 * labels as outdated; the next OnUpdate rebuilds them in Count and, if there are several, starts
 * Cycle. Cycle works with indices into starLabels, so it must be stopped before the labels are
 * replaced, which CountAnew does.
 */
#include "LevelScoreDataManager.h"
#include "StarDisplay.h"
#include "StoreManager.h"
#include "engine/data/Text.h"
#include "engine/math/Approach.h"
#include "levels/LevelName.h"
#include "mission/GameSettings.h"
#include "mission/GameTypes.h"
#include "mission/level/LevelDataManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/Tween.h"

#include <algorithm>

using namespace engine;
using AnimationContainers::TimeMode;
using AnimationContainers::Tween;

namespace Trevalo
{
namespace
{
/// Shows the player's stars at the chosen difficulty, then at each other one with stars, in turns.
class AnimatedStarDisplay : public Component
{
public:
    // Serves as the template and is itself hidden once the copies exist.
    Handle<StarDisplay> starDisplay; ///< copied for each difficulty
    GameMode gameMode = GameMode::Marvoss;
    VehicleType vehicleType = VehicleType::ClassicAmerican;
    float animationTime = 1; ///< seconds of fading
    float displayTime = 3;   ///< seconds
    int starsPerLevel = 3;

    static void Describe(Fields<AnimatedStarDisplay>& fields)
    {
        using Self = AnimatedStarDisplay;
        fields
            .Add<&Self::starDisplay, &Self::gameMode, &Self::vehicleType, &Self::animationTime, &Self::displayTime, &Self::starsPerLevel>();
    }

protected:
    void OnCreate() override
    {
        On(Settings::Chosen().GameDifficultyChanged, [this] { CountAnew(); });
        On(MenuManager::Instance().MenuOpen, [this](MenuWindow& window) {
            if (FindAbove<MenuWindow>() == &window) // the player may have won more
                CountAnew();
        });
    }
    void OnUpdate() override
    {
        if (!std::exchange(isUpToDate, true))
            Count();
        // A single label needs no routine: it would be both the one fading out and the one fading
        // in.
        if (starLabels.size() > 1 && !isRunning)
            StartRoutine(Cycle());
    }
    // Clearing both flags makes the first update after enabling count again and start a new cycle.
    void OnDisable() override { isRunning = isUpToDate = false; }

private:
    void CountAnew()
    {
        StopRoutines();
        isRunning = isUpToDate = false;
    }
    void Count()
    {
        for (const Handle<StarDisplay>& old : std::exchange(starLabels, {}))
            old->Object().Destroy();
        // The chosen difficulty is listed even with 0 stars, the others only if they have some.
        std::vector<std::pair<int, GameDifficulty>> counts;
        const GameDifficulty chosen = Settings::Chosen().GameDifficulty();
        for (const GameDifficulty difficulty : ValuesOf<GameDifficulty>())
            if (const int stars = Scoring::StoreManager::GetCurrentStarCount(gameMode, difficulty, vehicleType);
                stars || difficulty == chosen)
                counts.push_back({stars, difficulty});
        // Sorts in descending order by the pair of chosen and stars, so the chosen difficulty
        // leads whatever its count. If it has 4 stars and two others have 6 and 9, the order is 4,
        // 9, 6. Equal counts keep the order of the enumeration.
        std::ranges::stable_sort(counts, std::greater(), [&](const auto& each) { return std::pair(each.second == chosen, each.first); });
        // Only names that contain a level number count towards the maximum: 12 such levels at 3
        // stars each give 36.
        const int levels = int(std::ranges::count_if(Levels::LevelDataManager::Instance().GetLevelList(gameMode, false),
                                                     [](const std::string& name) { return LevelNumber(name).has_value(); }));
        for (const auto& [stars, difficulty] : counts)
        {
            starLabels.push_back(starDisplay->Object().Copy({.parent = &Object()})->Get<StarDisplay>());
            // From the second count on, the template is inactive, so the copy has to be switched
            // on explicitly.
            starLabels.back()->Object().SetActive(true);
            starLabels.back()->SetTitle(Upper(DisplayName(difficulty)));
            starLabels.back()->SetStarCount(stars);
            starLabels.back()->SetStarMax(starsPerLevel * levels);
        }
        starDisplay->Object().SetActive(false);
    }
    static std::string DisplayName(GameDifficulty difficulty)
    {
        return difficulty == GameDifficulty::Kids ? "Easy" : difficulty == GameDifficulty::Baby ? "Invincible" : NameOf(difficulty);
    }

    Routine Cycle()
    {
        // Set before the first wait, or the next update would start a second cycle over the same
        // labels.
        isRunning = true;
        std::size_t shown = 0;
        for (std::size_t i = 0; i < starLabels.size(); ++i)
            starLabels[i]->SetOpacity(i == 0 ? 1 : 0);
        // The first label stays longer, 4.5 seconds with the default of 3. The loop then fades at
        // once and waits only between fades.
        co_await RealSeconds(displayTime * 1.5f);
        for (;; co_await RealSeconds(displayTime))
        {
            // Wraps around, so three labels go 0, 1, 2, 0.
            const std::size_t next = (shown + 1) % starLabels.size();
            co_await Tween(TimeMode::RealTime, animationTime, [&](float part) {
                // Each step starts from the opacity reached so far, not from the initial one, so
                // the fade speeds up: from 1, a part of 0.5 gives 0.5, and then 0.75 gives 0.125.
                // A part of 1 lands exactly on the target.
                starLabels[shown]->SetOpacity(Lerp(starLabels[shown]->Opacity(), 0.0f, part));
                starLabels[next]->SetOpacity(Lerp(starLabels[next]->Opacity(), 1.0f, part));
            });
            shown = next;
        }
    }

    // In the order of display, the chosen difficulty first. Count destroys the objects behind the
    // old handles before it fills the list again.
    std::vector<Handle<StarDisplay>> starLabels;
    bool isRunning = false;
    bool isUpToDate = false;
};
const Registered<AnimatedStarDisplay> registered;
}
}
