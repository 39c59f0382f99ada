/*
 * Goes straight on to the level's next step; a GameManager must exist.
 */
#include "OnObjectAnimationPlayer.h"

#include "core/game/GameManager.h"

namespace Trevalo::Levels
{
namespace
{
const engine::Registered<OnObjectAnimationPlayer> registered;
}

void OnObjectAnimationPlayer::CallAnimation() { GameManager::Instance()->LoadLevel(true); }
}
