/*
 * Leads from a reached goal to the next step or to the end of the mission. CallAnimation starts
 * the comic, and the handlers registered at the start load the next level when it ends or fades.
 */
#include "OnObjectAnimationPlayer.h"

#include "engine/data/Log.h"
#include "mission/GameManager.h"
#include "mission/comics/AnimationManager.h"

namespace Trevalo::Levels
{
namespace
{
const engine::Registered<OnObjectAnimationPlayer> registered;
}

void OnObjectAnimationPlayer::OnStart()
{
    const engine::Handle<AnimationManager> comics = AnimationManager::Instance();
    if (!comics)
        return;
    const auto goOn = [this] {
        if (calledAnimation)
            return LoadNextLevel();
        engine::Log().Warning("WARNING: Played animation before it was called?");
        // Remembered so that the goal, once reached, loads the next step at once instead of
        // starting the comic.
        forceEndLevel = true;
    };
    On(comics->AnimationEnded, goOn);
    On(comics->Faded, goOn);
}

void OnObjectAnimationPlayer::LoadNextLevel() { GameManager::Instance()->LoadLevel(true); }

void OnObjectAnimationPlayer::CallAnimation()
{
    GameManager& game = *GameManager::Instance();
    if (game.IsDecided())
        return; // it was reached too late, by a vehicle that rolled on
    if (!game.HasNextStep())
        return game.PlayEndGameAnimation(GameResult::Finished);
    // Set before the comic plays, because the handlers load the level only if they find it true.
    calledAnimation = true;
    const engine::Handle<AnimationManager> comics = AnimationManager::Instance();
    if (forceEndLevel || !comics)
        return LoadNextLevel();
    game.PauseLevel(true); // clock and car rest behind the comic
    comics->PlayAnimation();
}
}
