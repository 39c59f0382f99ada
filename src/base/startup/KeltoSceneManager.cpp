/*
 * Requests a main scene together with its companions and reports the start and end of the switch
 * through two events. LoadKeltoScene sets a loading flag that makes further requests fail with a
 * warning, and a routine clears it in the next frame. InitScenes is registered as a start-up
 * service and only adds companions to the scene that is already active. The flag and the previous
 * scene's name belong to the current World.
 */
#include "KeltoSceneManager.h"

#include "StartupService.h"
#include "base/util/TaskletHost.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneManager.h"

namespace Trevalo
{
namespace
{
const std::string commonSceneName = "common";
const std::string emptySceneName = "empty";

const StartupService service(StartupStep::Scenes, KeltoSceneManager::InitScenes);

struct State
{
    std::string lastLoadedScene;
    bool isLoading = false;

    static State& Current() { return engine::World::Current().Get<State>(); }
};

// The flag is cleared before the event, so a handler may start the next switch at once.
void FinishLoading(const std::string& sceneName)
{
    State::Current().isLoading = false;
    KeltoSceneManager::LoadSceneFinished.Raise(sceneName);
}

// Takes the name by value, because the routine goes on a frame later, when the caller's string may
// be gone.
engine::Routine WaitForSceneAndSignal(std::string sceneName)
{
    co_await engine::NextFrame();
    FinishLoading(sceneName);
}

/// Loads a companion scene, unless it is loaded or already requested.
void LoadBeside(const std::string& sceneName)
{
    engine::SceneManager& scenes = engine::Scenes();
    if (!scenes.IsLoaded(sceneName) && !scenes.IsAskedFor(sceneName))
        scenes.LoadAdditive(sceneName);
}

void LoadCommonScene()
{
    if (!KeltoSceneManager::CurrentSceneEquals(commonSceneName) || !State::Current().lastLoadedScene.empty())
        engine::Scenes().LoadAdditive(commonSceneName);
}

/// A level runs in the scene of its scenery. The empty scene before it releases everything that the old scenes used.
void LoadLevelScenes()
{
    // SceneryName has to be set before a level is loaded. If it returns "city", the scene is
    // "game_city".
    const std::string scenery = KeltoSceneManager::GameSceneName + "_" + KeltoSceneManager::SceneryName();
    engine::Scenes().Load(emptySceneName);
    engine::Scenes().Load(scenery);
    engine::Scenes().LoadAdditive(KeltoSceneManager::GameSceneName);
    LoadCommonScene();
    TaskletHost::HostTasklet(WaitForSceneAndSignal(scenery));
}

// True if the caller must give up, with a warning in the log.
bool RefuseWhileLoading()
{
    if (State::Current().isLoading)
        engine::Log().Warning("Loading already in progress");
    return State::Current().isLoading;
}
}

const std::string& KeltoSceneManager::CurrentSceneName() { return engine::Scenes().ActiveName(); }
const std::string& KeltoSceneManager::LastLoadedScene() { return State::Current().lastLoadedScene; }
bool KeltoSceneManager::IsLoading() { return State::Current().isLoading; }

// The order of the names matters: the second is searched for in the first. An empty first name
// matches nothing.
bool KeltoSceneManager::SceneEquals(std::string_view sceneNameA, std::string_view sceneNameB)
{
    return !sceneNameA.empty() && sceneNameA.find(sceneNameB) != std::string_view::npos;
}

void KeltoSceneManager::LoadKeltoScene(const std::string& sceneName)
{
    if (RefuseWhileLoading())
        return;
    State& state = State::Current();
    state.isLoading = true;
    // Has to be read before the loads below change the active scene.
    state.lastLoadedScene = CurrentSceneName();
    LoadSceneStarted.Raise(sceneName);
    // An exact comparison, unlike CurrentSceneEquals: a request for "game_city" is loaded as an
    // ordinary scene.
    if (sceneName == GameSceneName)
        return LoadLevelScenes();
    engine::Scenes().Load(sceneName);
    LoadCommonScene();
    if (sceneName == MenuSceneName)
        engine::Scenes().LoadAdditive(GarageSceneName);
    TaskletHost::HostTasklet(WaitForSceneAndSignal(sceneName));
}

void KeltoSceneManager::LoadKeltoSceneAdditive(const std::string& sceneName) { engine::Scenes().LoadAdditive(sceneName); }

void KeltoSceneManager::InitScenes()
{
    if (RefuseWhileLoading())
        return;
    if (!CurrentSceneEquals(LoadingSceneName) && !CurrentSceneEquals(commonSceneName))
        LoadBeside(commonSceneName);
    // Garage and menu belong together, so a start in the garage adds the menu. Other starting
    // scenes except the game's add the garage.
    if (CurrentSceneEquals(GarageSceneName))
        LoadBeside(MenuSceneName);
    else if (!CurrentSceneEquals(GameSceneName))
        LoadBeside(GarageSceneName);
    // Listeners hear of the starting scene as well, here at once and without LoadSceneStarted.
    FinishLoading(CurrentSceneName());
}
}
