/*
 * Loads scenes together with their companions and reports the start and the end. LoadKeltoScene()
 * sets the loading flag, asks for the scenes and leaves a routine that finishes one frame later.
 * InitScenes() instead adds what the scene already open lacks and finishes at once, without a
 * start event. Both refuse to run during a load.
 */
#include "KeltoSceneManager.h"

#include "core/util/TaskletHost.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneManager.h"

namespace Trevalo
{
namespace
{
const std::string commonSceneName = "common";
const std::string emptySceneName = "empty";

// Belongs to the current world, so a new world starts with no load in progress.
struct State
{
    std::string lastLoadedScene;
    bool isLoading = false;

    static State& Current() { return engine::World::Current().Get<State>(); }
};

void FinishLoading(const std::string& sceneName)
{
    // Cleared before the event, so a listener may start the next load.
    State::Current().isLoading = false;
    KeltoSceneManager::LoadSceneFinished.Raise(sceneName);
}

// Takes the name by value, because the routine outlives the call that started it.
engine::Routine WaitForSceneAndSignal(std::string sceneName)
{
    co_await engine::NextFrame();
    FinishLoading(sceneName);
}

/// A companion that is there, or on its way, is not loaded twice.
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

// Returns true when the caller must stop, and logs a warning then.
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

bool KeltoSceneManager::SceneEquals(std::string_view sceneNameA, std::string_view sceneNameB)
{
    // Looks for the second name inside the first: "levels/menu" matches "menu", but not the other
    // way round. An empty first name matches nothing.
    return !sceneNameA.empty() && sceneNameA.find(sceneNameB) != std::string_view::npos;
}

void KeltoSceneManager::LoadKeltoScene(const std::string& sceneName)
{
    if (RefuseWhileLoading())
        return;
    State& state = State::Current();
    state.isLoading = true;
    // The scene being left, so it is read before the new one is asked for.
    state.lastLoadedScene = CurrentSceneName();
    LoadSceneStarted.Raise(sceneName);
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
    // The garage and the menu bring each other along; the game scene needs neither.
    if (CurrentSceneEquals(GarageSceneName))
        LoadBeside(MenuSceneName);
    else if (!CurrentSceneEquals(GameSceneName))
        LoadBeside(GarageSceneName);
    FinishLoading(CurrentSceneName());
}
}
