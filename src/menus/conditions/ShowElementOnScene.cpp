/*
 * Activates or deactivates its object by the name of the current scene, at the start and after
 * each finished scene load.
 */
#include "ShowElementOnScene.h"

#include "base/startup/KeltoSceneManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ShowElementOnScene> registered;
}

void ShowElementOnScene::Describe(engine::Fields<ShowElementOnScene>& fields)
{
    fields.Add<&ShowElementOnScene::sceneName, &ShowElementOnScene::stateOnScene>();
}

void ShowElementOnScene::OnStart()
{
    On(KeltoSceneManager::LoadSceneFinished, [this] { SetState(); });
    // The current scene may have finished loading before the subscription.
    SetState();
}

void ShowElementOnScene::SetState() { Object().SetActive(KeltoSceneManager::CurrentSceneEquals(sceneName) == stateOnScene); }
}
