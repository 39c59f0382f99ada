/*
 * Subscribes in OnStart to two events of the GameManager; until one is raised, this class leaves
 * the camera as it was.
 */
#include "DisableCameraWhenFinished.h"

#include "engine/render/Camera.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<DisableCameraWhenFinished> registered;
}

void DisableCameraWhenFinished::OnStart()
{
    const Handle<GameManager> game = GameManager::Instance();
    On(game->LevelLoaded, [this] { Get<Camera>()->SetEnabled(true); });
    On(game->GameFinished, [this] { Get<Camera>()->SetEnabled(false); });
}
}
