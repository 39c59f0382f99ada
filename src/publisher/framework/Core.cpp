/*
 * Starts the framework once the first scene has loaded. `Start` reads the local settings and, if
 * they say so, calls `Initialize`, which may load an extra scene and hands the work to
 * `initializer`. The result comes back through `finish`, which unloads that scene, runs the states
 * after a success, raises the matching event and calls the callback last.
 */
#include "Core.h"

#include "ConfigTools.h"
#include "Log.h"
#include "Performance.h"
#include "ThreadUtility.h"
#include "engine/object/World.h"
#include "engine/scene/SceneManager.h"

namespace Velmora
{
Core::Core()
{
    engine::Scenes().FirstSceneLoaded.AddOwned(listener.Life(), [this] { Start(); });
}

Core& Core::Instance() { return engine::World::Current().Get<Core>(); }

void Core::OnFrameBegin() { ThreadUtility::InvokeAwaitingCallbacks(); }

void Core::Start()
{
    ThreadUtility::SetMainThreadId();
    Performance::StartExecution("core_init");
    try
    {
        InitializeLocalConfig();
        if (Config->GetDeserializedPropertyTree<ServicesFacadeConfig>("servicesFacade")->initializeCoreAutomatically)
            Initialize();
    }
    catch (const std::exception& error) // the game goes on without the framework
    {
        Log::Error(std::string(error.what()));
    }
}

void Core::Initialize(CoreInitializer::Done callback)
{
    // A call during or after a successful initialization ends here, without its callback being
    // called.
    if (initializer.IsInitialized() || initializer.IsInitializing())
        return;
    WillInitialize.Raise();
    // `Initialize` is public and may be called before `Start` has loaded the settings.
    InitializeLocalConfig();
    // Copied, since the section object is gone after this statement.
    const std::string scene = Config->GetDeserializedPropertyTree<ServicesFacadeConfig>("servicesFacade")->coreInitScenePath;
    if (!scene.empty())
        engine::Scenes().LoadAdditive(scene);
    const auto leaveScene = [scene] {
        if (!scene.empty())
            engine::Scenes().Unload(scene);
    };
    const auto finish = [this, leaveScene, callback = std::move(callback)](bool isSuccess) {
        leaveScene();
        Performance::EndExecution("core_init");
        if (isSuccess && initializer.States)
            initializer.States->Run();
        (isSuccess ? InitializationSucceeded : InitializationFailed).Raise();
        if (callback)
            callback(isSuccess);
    };
    try
    {
        initializer.Initialize(Config, finish);
    }
    catch (...) // nothing has started, so `finish` is never called
    {
        leaveScene();
        throw;
    }
}

void Core::InitializeLocalConfig()
{
    // Loaded only once: a second `Config` would leave behind the listeners and section objects of
    // the first.
    if (!Config)
        Config = ConfigTools::LoadConfig();
}
}
