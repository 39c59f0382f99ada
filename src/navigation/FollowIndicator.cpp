/*
 * Switches the HUD between its normal elements and a distance display, and turns the zones of a
 * progress bar into distance brackets. A caller shows the indicator, sets the zones, then feeds it
 * progress and metres. The bar reports a change of zone, which is stored as the current bracket
 * and raised as an event. The round timer runs separately and only reports when its time has
 * passed.
 */
#include "FollowIndicator.h"

#include "TranslatePosition.h"
#include "WaypointArrowPlate.h"
#include "engine/object/World.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "ui/layout/HudLayers.h"
#include "ui/widgets/BarProgress.h"
#include "ui/widgets/RoundProgress.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FollowIndicator> registered;
}

void Describe(Names<FollowIndicator::DistanceBracket>& names)
{
    using enum FollowIndicator::DistanceBracket;
    names.Add<TooClose, JustRight, TooFar>();
}

void FollowIndicator::Describe(Fields<FollowIndicator>& fields)
{
    fields.Add<&FollowIndicator::roundProgressDistance, &FollowIndicator::barProgress, &FollowIndicator::carIndicator,
               &FollowIndicator::carSign, &FollowIndicator::boatSign, &FollowIndicator::metres, &FollowIndicator::wanted,
               &FollowIndicator::shown, &FollowIndicator::hidden>();
}

/// Also finds it in a hidden HUD: a mission that is tried again loads behind the end screen.
Handle<FollowIndicator> FollowIndicator::Instance() { return World::Current().Find<FollowIndicator>(Including::Inactive); }

void FollowIndicator::OnStart()
{
    // `isEnabled` starts as true, so this first call gets past the check for an unchanged value
    // and really hides the elements.
    HideIndicator();
    HideDistanceTimer();
    On(barProgress->ZoneChanged, &FollowIndicator::HandleZoneChanged);
    On(roundProgressDistance->TimePassed, [this] { DistanceTimePassed.Raise(); });
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->VehicleLoaded, [this] {
        HideIndicator();
        // Needed besides HideIndicator, which returns early, without touching the timer, if the
        // indicator is already hidden.
        HideDistanceTimer();
        SetProgress(0.5f, 0);
    });
    On(game->EndGameAnimationStarted, [this] { HideIndicator(); });
}

void FollowIndicator::ShowSign(bool isBoat)
{
    carSign->SetActive(!isBoat);
    boatSign->SetActive(isBoat);
}

void FollowIndicator::SetEnabledIndicator(bool value)
{
    // `exchange` stores the new value and returns the old one, so repeated calls change nothing in
    // the HUD.
    if (std::exchange(isEnabled, value) == value)
        return;
    for (const Handle<SceneObject>& each : shown)
        ShowInHud(*each, value);
    for (const Handle<SceneObject>& each : hidden)
        ShowInHud(*each, !value);
    if (!value)
        HideDistanceTimer();
}

void FollowIndicator::SetProgress(float progress, float metresAway)
{
    barProgress->SetProgress(progress);
    metres->SetText(WaypointArrowPlate::DistanceText(metresAway));
}

void FollowIndicator::SetZones(float tooFar, float tooClose, const std::string& text)
{
    barProgress->colorZones[0].changeValue = tooFar;
    barProgress->colorZones[1].changeValue = tooClose;
    barProgress->InitColorZones();
    wanted->SetText(text);
}

/// The bar grows as the vehicles come closer.
void FollowIndicator::HandleZoneChanged(int zone)
{
    if (zone < 0 || zone > 2)
        return;
    // The zones count from far to close, the brackets from close to far: zone 0 becomes TooFar
    // (2), zone 2 becomes TooClose (0).
    distance = DistanceBracket(2 - zone);
    WarningDistanceChanged.Raise(distance);
}

void FollowIndicator::ShowDistanceTimer(float time)
{
    ShowInHud(roundProgressDistance->Object(), true);
    roundProgressDistance->PlayProgress(time);
}

void FollowIndicator::HideDistanceTimer()
{
    roundProgressDistance->StopProgress();
    ShowInHud(roundProgressDistance->Object(), false);
}
}
