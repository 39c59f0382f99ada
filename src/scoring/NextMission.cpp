/*
 * Picks what the player should do next: a mission to play or a vehicle to buy. PlayableMissions
 * joins the mission names, the records and the wins at other difficulties into one list, and the
 * other functions filter or search it. The list is built anew for each question, but its records
 * are shared pointers to the loaded data.
 */
#include "NextMission.h"

#include "IAPStoreData.h"
#include "StoreManager.h"
#include "VehicleOrder.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"

#include <algorithm>

namespace Trevalo
{
std::vector<PlayableMission> PlayableMissions()
{
    const Levels::LevelDataManager& levels = Levels::LevelDataManager::Instance();
    const GameMode mode = Settings::Chosen().GameMode();
    const std::vector<std::string> all = levels.GetMissions(mode), playable = levels.GetLevelList(mode, false);
    Scoring::LevelScoreDataManager& scores = Scoring::LevelScoreDataManager::Instance();
    const Scoring::ScoreList records = scores.LoadModeScores();
    std::vector<Scoring::ScoreList> ofAllDifficulties;
    for (const GameDifficulty difficulty : engine::ValuesOf<GameDifficulty>())
        ofAllDifficulties.push_back(scores.LoadModeScores(mode, difficulty, Settings::Chosen().VehicleType()));
    std::vector<PlayableMission> missions;
    // Names and records are matched by position, so i counts through the full list and is kept as
    // the index even when missions without a file are left out.
    for (std::size_t i = 0; i < std::min(all.size(), records.size()); ++i)
        if (std::ranges::count(playable, all[i]) > 0)
            missions.push_back({all[i], int(i), records[i], std::ranges::any_of(ofAllDifficulties, [i](const Scoring::ScoreList& each) {
                                    // The list of another difficulty may be shorter; a mission
                                    // past its end counts as not won there.
                                    return i < each.size() && each[i]->StarCount > 0;
                                })});
    return missions;
}

std::optional<PlayableMission> PlayableMissionAfter(int index)
{
    const std::vector<PlayableMission> missions = PlayableMissions();
    // The binary search needs ascending indexes, which PlayableMissions provides. The given index
    // needn't be in the list: with 0, 1 and 4, both 1 and 2 lead to 4, and 4 leads to none.
    const auto next = std::ranges::upper_bound(missions, index, {}, &PlayableMission::index);
    return next == missions.end() ? std::nullopt : std::optional(*next);
}

std::optional<std::string> NextMission(std::optional<VehicleType> vehicle)
{
    std::vector<PlayableMission> missions = PlayableMissions();
    if (vehicle)
        std::erase_if(missions, [&](const PlayableMission& each) { return GetVehicleTypeByLevelName(each.name, *vehicle) != *vehicle; });
    return NextMissionOf(missions);
}

std::optional<std::string> NextMissionOf(std::vector<PlayableMission> missions)
{
    std::erase_if(missions, [](const PlayableMission& each) { return each.record->LevelState == Scoring::LevelState::Locked; });
    if (missions.empty())
        return std::nullopt;
    if (const auto notWon = std::ranges::find(missions, false, &PlayableMission::isWon); notWon != missions.end())
        return notWon->name;
    const auto stars = [](const PlayableMission& each) { return each.record->StarCount; };
    const auto vehicle = [](const PlayableMission& each) { return each.index / Scoring::IAPStoreData::levelsPerVehicle; };
    // Searches from the back, so everything after the hit has three stars at the chosen
    // difficulty.
    const auto starsLeft = std::find_if(missions.rbegin(), missions.rend(), [&](const PlayableMission& each) { return stars(each) < 3; });
    if (starsLeft == missions.rend())
        return missions.back().name;
    const auto first = std::ranges::find(missions, vehicle(*starsLeft), vehicle);
    // base() points just past the hit, so the range runs from the vehicle's first mission up to
    // and including it, and is never empty. Stars of 3, 2, 1, 1, 3 put the hit at the fourth
    // mission, and the third is chosen, since the first of equals wins.
    return std::ranges::min_element(first, starsLeft.base(), {}, stars)->name;
}

std::optional<VehicleType> VehicleForNewMissions()
{
    const std::optional<VehicleType> next = NextVehicleToBuy();
    // Checking next first keeps the dereference from running when no vehicle is left to buy.
    const bool canPay = next && Scoring::StoreManager::Instance().CanAffordCurrencyPurchase(*Scoring::ItemOf(*next));
    const bool hasNewMission = std::ranges::any_of(PlayableMissions(), [](const PlayableMission& each) {
        return each.record->LevelState != Scoring::LevelState::Locked && !each.isWon;
    });
    return canPay && !hasNewMission ? next : std::nullopt;
}
}
