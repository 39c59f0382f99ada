/*
 * Runs a step that is finished by a tap instead of by driving. When a level has loaded, a routine
 * waits until the scene is visible and starts the game. Updates then wait for a tap, leave the
 * binoculars and hand over to the comic on the same object.
 */
#include "ClickableTarget.h"

#include "engine/data/Log.h"
#include "engine/sprite/HitBox.h"
#include "levels/search/BinocularsCameraCollider.h"
#include "mission/GameManager.h"
#include "mission/comics/AnimationManager.h"
#include "navigation/OnObjectAnimationPlayer.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ClickableTarget> registered;
}

void ClickableTarget::OnStart()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] { StartRoutine(Begin(), "begin"); });
}

/// The player doesn't drive off here, so the clock starts as soon as the scene is visible.
Routine ClickableTarget::Begin()
{
    gotTapped = finished = false;
    const Handle<GameManager> game = GameManager::Instance();
    co_await Until([=] {
        const bool isLoaded = game->GameState() == GameState::WaitingForPlayer; // false while a restart is loading
        return isLoaded && !Levels::AnimationManager::CoversGame() && !game->IsPaused();
    });
    if (game->Vehicle)
        game->Vehicle->StartEngine();
    game->StartGame();
}

bool ClickableTarget::IsHit(const Ray& ray, float nearest) const
{
    // No hit box or no intersection means no hit. With a wall at 10, a target at 8 is hit and one
    // at 12 is hidden.
    const Handle<HitBox> box = Get<HitBox>();
    const std::optional<float> distance = box ? box->Distance(ray) : std::nullopt;
    return distance && *distance <= nearest;
}

void ClickableTarget::OnUpdate()
{
    // A tap during the wait in Begin isn't lost: gotTapped stays set until the game has started.
    if (finished || !CanEndGame() || !GameManager::Instance()->IsGameStarted) // the time may be up
        return;
    // gotTapped stays true, so without this flag the next update would end the step again.
    finished = true;
    if (const Handle<BinocularsCameraCollider> binoculars = BinocularsCameraCollider::Instance())
        binoculars->SwitchCamera();
    EndGame();
}

void ClickableTarget::EndGame()
{
    if (const Handle<Levels::OnObjectAnimationPlayer> comic = Get<Levels::OnObjectAnimationPlayer>())
        return comic->CallAnimation();
    Log().Error("ERROR: Used animation checkpoint on object without animation caller, ending level.");
    OnFinishGame();
}

void ClickableTarget::ResetObjectState()
{
    LevelElement::ResetObjectState();
    gotTapped = finished = false;
}
}
