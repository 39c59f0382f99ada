/*
 * Exchanges the scenery's segment while the game goes on. When the player's vehicle enters, a
 * routine clears the old scenery, adds the new scene and then notes its name in lastLoadedLevel,
 * which the triggers share.
 */
#include "LoadLevelAdditiveTrigger.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/physics/Collider.h"
#include "engine/render/Environment.h"
#include "engine/scene/SceneManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelElementManager.h"
#include "ui/widgets/LoadingIndicator.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
const Registered<LoadLevelAdditiveTrigger> registered;
const Registered<ScenerySegmentConnectorElement> registeredConnector;
}

void LoadLevelAdditiveTrigger::Describe(Fields<LoadLevelAdditiveTrigger>& fields) { fields.Add<&LoadLevelAdditiveTrigger::levelToLoad>(); }

void LoadLevelAdditiveTrigger::OnTriggerEnter(Collider& collider)
{
    // Keeps this trigger from starting a second load while its first is running.
    if (isLoading || !IsPlayersVehicle(collider))
        return;
    const std::string scenery = "game_" + Settings::GameSettings::Instance().levelSettings.SceneryName();
    // Before the first segment the scenery itself counts as loaded: with the scenery name "coast",
    // a trigger for "game_coast" does nothing.
    if (levelToLoad != (lastLoadedLevel.empty() ? scenery : lastLoadedLevel))
        StartRoutine(Load());
}

Routine LoadLevelAdditiveTrigger::Load()
{
    isLoading = true;
    UI::LoadingIndicator::ShowActivityView();
    // Cleared before the request, since doing it later could also remove what the new scene
    // brings.
    Environment::Current().lightmaps.clear();
    LevelElementManager::Instance().ClearScenery();
    const std::shared_ptr<SceneRequest> request = Scenes().LoadAdditive(levelToLoad);
    co_await Until([request] { return request->IsDone(); });
    isLoading = false;
    lastLoadedLevel = levelToLoad;
    UI::LoadingIndicator::HideActivityView();
}

void ScenerySegmentConnectorElement::OnCreate()
{
    // The name is static and outlives the scene. If it stayed, a trigger in the next scene could
    // take its segment for loaded.
    On(KeltoSceneManager::LoadSceneStarted, [] { LoadLevelAdditiveTrigger::lastLoadedLevel.clear(); });
}
}
