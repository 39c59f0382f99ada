/*
 * Starts the SDK and the player's storage side by side and treats each as a part that reports
 * through OnPartInitialize. OnStart subscribes to the SDK before starting it, then opens the
 * storage, whose present state, later changes or errors report the other part. Sign-in results go
 * on to the storage, but wait while the game scene is current.
 */
#include "ApplicationInitialization.h"

#include "BuildVersion.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "base/preferences/RemotePrefsAndroid.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "publisher/sdk/facade/Hubrex.h"

using PluginAgents::RemotePrefsAgent;
using enum Tarvex::SDK::NativeDataStorage::SystemState;

namespace Trevalo
{
namespace
{
const engine::Registered<ApplicationInitialization> registered;
}

// Even a mere question such as IsInitialized creates the component, and with it begins the
// start-up.
engine::Handle<ApplicationInitialization> ApplicationInitialization::Instance()
{
    engine::World& world = engine::World::Current();
    const engine::Handle<ApplicationInitialization> found = world.Find<ApplicationInitialization>();
    return found ? found : world.New<ApplicationInitialization>("ApplicationInitializer");
}

void ApplicationInitialization::OnStart()
{
    BuildVersionInfo::BuildVersion::Instance();
    // The SDK and the storage may answer long after the loading scene has gone, so the object that
    // listens has to outlive it.
    Object().SurviveSceneLoads();
    StartupService::InitBeforeSdk();
    On(Hubrex::RefreshConfigSuccessEvent, [] { Refresh.Raise(); });
    On(Hubrex::HubrexIsReadyEvent, [this] { OnPartInitialize(InitializationPart::HX); });
    Hubrex::StartHubrex();
    OpenStorage();
}

void ApplicationInitialization::OnDestroy() { RemotePrefsAgent::remotePrefsWrapper.reset(); }

void ApplicationInitialization::OpenStorage()
{
    RemotePrefsAgent::remotePrefsWrapper = std::make_unique<RemotePrefs::RemotePrefsAndroid>();
    NativeDataStorage::Synchronize(); // loads this device's copy, which must come before any sign-in
    On(Hubrex::LoginInGCSuccessfullEvent, &ApplicationInitialization::HandleSignIn);
    On(Hubrex::LoginInGCFailEvent, &NativeDataStorage::HandleLoginFailToGC);
    // Synchronize ran before anything listened to StateChange, so a state that it reached is read
    // here and checked at the end of this method.
    currentSaveState = NativeDataStorage::State();
    On(NativeDataStorage::StateChange, &ApplicationInitialization::HandleDataStorageStateChange);
    On(NativeDataStorage::ErrorOccurred, [this](NativeDataStorage::ErrorType errorType) {
        engine::Log().Error("ApplicationInitialization HandleDataStorageStateErrorOccurred errorType:[" + engine::NameOf(errorType) + "]");
        // An error counts as an answer too; otherwise a storage that fails could keep the player
        // in the loading scene.
        OnPartInitialize(InitializationPart::SAVE);
    });
    if (currentSaveState == OfflineMode || currentSaveState == Ready)
        OnPartInitialize(InitializationPart::SAVE);
}

/// A running mission would overwrite the cloud's records with those that it has read before: they are fetched after it.
void ApplicationInitialization::HandleSignIn()
{
    // The scene is checked anew after each load, so going from one mission straight into another
    // only postpones the sign-in further.
    if (KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::GameSceneName))
        Once(KeltoSceneManager::LoadSceneFinished, [this](const std::string&) { HandleSignIn(); });
    else
        NativeDataStorage::HandleLoginToGC();
}

void ApplicationInitialization::HandleDataStorageStateChange(NativeDataStorage::SystemState newState)
{
    engine::Log().Error("ApplicationInitialization HandleDataStorageStateChange form state:[" + engine::NameOf(currentSaveState) +
                        "] to state:[" + engine::NameOf(newState) + "]");
    // Replaced after the log entry, which names the old state as well as the new one.
    currentSaveState = newState;
    if (newState == Ready)
        RemotePrefsAgent::PrefsLoaded();
    if (newState == Unavailable || newState == OfflineMode || newState == Ready)
        OnPartInitialize(InitializationPart::SAVE);
}

void ApplicationInitialization::OnPartInitialize(InitializationPart part)
{
    // A storage that goes from OfflineMode to Ready reports SAVE twice. The second insert finds it
    // in the set, so nothing is set up or raised again.
    if (!completed.insert(part).second)
        return;
    StartupService::InitAll();
    // Set before the event, so that a listener asking IsInitialized gets true.
    isInitialized = true;
    InitializedEvent.Raise();
    LeaveLoadingScene();
}

void ApplicationInitialization::LeaveLoadingScene()
{
    // When the second part reports, the first may have started the move to the menu already. A
    // load under way, or another scene, is left alone.
    if (KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::LoadingSceneName) && !KeltoSceneManager::IsLoading())
        KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::MenuSceneName);
}
}
