#pragma once

#include "Achievement.h"

namespace Trevalo::Achievements
{
/// Reports achievements to the game service, and knows the checks for them. None is offered yet.
struct AchievementManager
{
    /// `progress` in percent. Achievements that the service has as reached aren't reported again.
    static void RegisterAchievement(const Achievement& achievement, float progress = 100);
    static void ShowAchievements();
    static void ReportAchievement(const std::string& achievementID, float percent);

    // Levels and stars
    static const CompletionCheckDelegate CompletedLevelsCheck, ThreeStarLevelsCountCheck, GoldenLevelsCountCheck, StarCountCheck,
        ModeTotalScoreCheck, Runs3StarsCheck, Runs2StarsCheck;
    /// The target is {points, levels}: so many levels need at least these points.
    static const CompletionCheckDelegate LevelsScoreCheck;
    // The last run
    static const CompletionCheckDelegate LastLevelStarCountCheck, LevelScoreCheck, LevelFailCheck, LastScoreRangeCheck, FailCountCheck,
        ImprovemenetCheck, ImprovemenetImmediateCheck;
    // Driving
    static const CompletionCheckDelegate ReverseDriveCheck, ForwardsDriveCheck, CleanDriveCheck, HitsCheck, ConsecutiveHitsCheck;
};
}
