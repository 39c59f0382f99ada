/*
 * Drives a points panel whose subclass supplies the scoring mode and the current points. OnStart
 * compares that mode with the configured one, at once and after each vehicle load, and SetShown
 * swaps the panel with the objects it replaces. OnUpdate writes text, bar and next goal, and
 * announces a star when the goal moves.
 */
#include "PointsPlate.h"

#include "audio/AudioManager.h"
#include "engine/data/Number.h"
#include "engine/math/Approach.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/layout/HudLayers.h"

#include <limits>

using namespace engine;

namespace Trevalo
{
void PointsPlate::Describe(Fields<PointsPlate>& fields)
{
    fields.Add<&PointsPlate::scores, &PointsPlate::bar, &PointsPlate::nextStar, &PointsPlate::hidden>();
}

void PointsPlate::OnStart()
{
    const Handle<GameManager> game = GameManager::Instance();
    const auto show = [this] {
        SetShown(GameConfiguration::GameConfigDataManager::Instance().Config().ScoringMode == Mode());
        // Forgets the old goal, so a change of mission isn't announced as a star won or lost.
        lastNext.reset();
    };
    On(game->VehicleLoaded, show);
    show();
    // SetShown returns early if a hidden panel stays hidden, so one that starts out active has to
    // be switched off here.
    Object().SetActive(isShown);
}

void PointsPlate::SetShown(bool value)
{
    if (std::exchange(isShown, value) == value && !value)
        return; // while shown, hide them again: the clock reappears each time a level loads
    Object().SetActive(value);
    for (const Handle<SceneObject>& each : hidden)
        if (each)
            ShowInHud(*each, !value);
}

void PointsPlate::OnUpdate()
{
    const std::optional<Points> points = GameManager::Instance()->IsLevelLoaded ? Now() : std::nullopt;
    if (!points)
        return;
    scores->SetText(points->text);
    if (bar)
        bar->SetLocalScale({Clamp01(points->share), 1, 1});
    // No next star counts as the largest int: going from 500 to none is a rise and announces a
    // star, and the way back is a fall. With no previous goal, next is compared with itself and
    // nothing sounds.
    const int next = points->next.value_or(std::numeric_limits<int>::max());
    const int last = std::exchange(lastNext, next).value_or(next);
    if (next != last && GameManager::Instance()->IsGameStarted && !GameStateRecorder::IsTurningBack())
        next > last ? AudioManager::Announce(Sound::Star1) : AudioManager::Announce("sounds/star-lost");
    if (!nextStar)
        return;
    nextStar->Object().SetActive(bool(points->next));
    if (points->next)
        nextStar->SetText(ToGroupedText(*points->next));
}
}
