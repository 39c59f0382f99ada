/*
 * Keeps the list of points and carries out what a visit leads to. Points add and remove
 * themselves, then call PointVisited when their state changes; it adjusts the time limit, raises
 * the event, and either ends the step or announces the find.
 */
#include "PointsOfInterestManager.h"

#include "OnObjectAnimationPlayer.h"
#include "audio/AudioManager.h"
#include "engine/data/Number.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<PointsOfInterestManager> registered;

/// False if the clock counts up or doesn't matter, so that a time bonus isn't worth a message.
bool IsTimeShort()
{
    return Settings::Chosen().GameDifficulty() != GameDifficulty::Baby &&
           GameConfiguration::GameConfigDataManager::Instance().Config().TimeSettings->TimeFlow == GameConfiguration::TimeFlow::Decrease;
}
}

void PointsOfInterestManager::Describe(Fields<PointsOfInterestManager>& fields)
{
    fields.Add<&PointsOfInterestManager::allowGameFinishOnLastPoint>();
}

void PointsOfInterestManager::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] {
            // Decided when the level is loaded, as it depends on the chosen difficulty and the
            // level's time settings.
            canShowMassage = IsTimeShort();
            POIAvalable = !points.empty();
        });
}

int PointsOfInterestManager::RemainingPoints() const
{
    return int(std::ranges::count(points, false, [](const Handle<PointOfInterest>& point) { return point->IsVisited(); }));
}

void PointsOfInterestManager::RegisterPoint(PointOfInterest& point)
{
    // A point listed twice would also be counted twice by RemainingPoints.
    if (std::ranges::find(points, &point) == points.end())
        points.push_back(&point);
}

void PointsOfInterestManager::PointVisited(PointOfInterest& point, float bonus)
{
    // The time limit and the event come before the test for turning back, so that undone visits
    // also correct the clock and reach the listeners, but can't end the step.
    GameManager::Instance()->IncreaseTimeLimit(bonus);
    PointOfInterestVisited.Raise(point);
    if (GameStateRecorder::IsTurningBack())
        return;
    // The point has already marked itself as visited, so 0 means that this was the last one. A
    // FinishMonitor means there is another goal, and play goes on.
    if (RemainingPoints() == 0 && allowGameFinishOnLastPoint && !GameManager::Instance()->FinishMonitor)
        return EndLevelOrStep(point);
    AudioManager::Announce("sounds/reached");
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    // Undone visits get this far too, and they must not promise extra time.
    if (point.IsVisited() && canShowMassage && display)
        display->DisplayMessage(MiscTexts::extraTime + ToText(point.timeBonus) + MiscTexts::seconds,
                                {.animationTime = 0.5f, .duration = 0.25f});
}

/// Plays the comic, then loads the next step. The component for that is added to the last point, and so is unloaded with the finished step.
void PointsOfInterestManager::EndLevelOrStep(PointOfInterest& last)
{
    last.Object().GetOrAdd<Levels::OnObjectAnimationPlayer>()->CallAnimation();
}
}
