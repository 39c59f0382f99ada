/*
 * Starts the SDK on first use and passes the game's calls on to the platform object. Asking for
 * the instance runs StartHubrex, which creates the objects in the current world;
 * PlatformBase::Instance goes the same way and then returns the platform stored in Hubrex. Most of
 * the static methods hand their arguments to a PlatformHubrex method through To. Once the Hubrex
 * object is destroyed, it isn't created again in that world.
 */
#include "Hubrex.h"

#include "base/util/TXLogger.h"
#include "engine/object/World.h"
#include "engine/render/View.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/common/XmlLoader.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "publisher/sdk/platform/EditorHubrex.h"

using TXSDK::Utils::TXLogger;

namespace
{
// Belongs to the current world. The flag tells "destroyed" from "not started yet", as the handle
// is empty in both cases.
struct Sdk
{
    engine::Handle<Hubrex> instance;
    bool wasDestroyed = false;
};

Sdk& Current() { return engine::World::Current().Get<Sdk>(); }
}

engine::Handle<Hubrex> Hubrex::Instance()
{
    StartHubrex();
    return Current().instance;
}

void Hubrex::StartHubrex()
{
    Sdk& sdk = Current();
    if (sdk.wasDestroyed || sdk.instance)
        return;
    engine::World& world = engine::World::Current();
    // Takes over a Hubrex that is already in the world, and then creates none of the objects
    // below.
    if ((sdk.instance = world.Find<Hubrex>()))
        return;
    TXLogger::Info("Start Hubrex v." + std::string(Version) + " Initialization");
    const engine::Handle<engine::SceneObject> stuff = world.NewObject("HubrexStuff");
    stuff->SurviveSceneLoads();
    // Stored before the loader and the platform are created, so a call to Instance from their
    // start-up finds it and doesn't start a second SDK.
    sdk.instance = world.New<Hubrex>("Hubrex", stuff);
    world.New<XmlLoader>("XmlLoader", stuff);
    const engine::Handle<EditorHubrex> platform = world.New<EditorHubrex>("EditorHubrex", &sdk.instance->Object());
    // Set before Initialize, so code that runs during it can already reach the platform through
    // PlatformBase::Instance.
    sdk.instance->platformHubrex = platform;
    platform->Initialize();
    platform->SetInitialized();
    TXLogger::Info("Finish Hubrex Initialization");
}

/// Logs some of the events.
void Hubrex::OnCreate()
{
    On(EndOfAdEvent, [] { TXLogger::Info("HX OnEndOfAd"); });
    On(AdFailEvent, [] { TXLogger::Info("HX OnAdFail"); });
    On(LoginInGCSuccessfullEvent, [] { engine::Log().Info("==== HX Game Center Player ID: " + GetGameCenterID()); });
    On(StoreIsOpenEvent, [](const std::string& appId) { TXLogger::Info("OnStoreIsOpen " + appId); });
    On(StoreFailToOpenEvent, [](const std::string& appId) { TXLogger::Info("OnStoreFailToOpen " + appId); });
    On(StoreWasClosedEvent, [](const std::string& appId) { TXLogger::Info("OnStoreWasClosed " + appId); });
}

void Hubrex::OnDestroy()
{
    Current().instance = {};
    // Keeps calls that come late, such as while the world is being taken down, from building the
    // SDK anew. From then on Instance returns an empty handle.
    Current().wasDestroyed = true;
}

engine::Handle<PlatformBase> PlatformBase::Instance()
{
    // May start the SDK. The result is null after the SDK was destroyed, so callers have to check
    // it.
    const engine::Handle<Hubrex> hubrex = Hubrex::Instance();
    return hubrex ? hubrex->platformHubrex : nullptr;
}

// The platform is asked for first, which starts the SDK if needed; without one, the remote config
// isn't touched and the answer is false.
bool Hubrex::IsConfigDownloaded() { return PlatformBase::Instance() && RemoteConfig::Instance().IsConfigDownloaded; }

void Hubrex::RefreshConfig() { To(&PlatformHubrex::RefreshConfig); }
void Hubrex::RefreshConfig(const std::string& configUrl) { To(&PlatformHubrex::RefreshConfigFrom, configUrl); }
void Hubrex::RefreshConfig(const Dictionary& config) { To(&PlatformHubrex::RefreshConfigWith, config); }
// Without a platform the answer is true, so a missing SDK doesn't look like an outdated game.
bool Hubrex::DoIHaveNewestVersion() { return !PlatformBase::Instance() || To(&PlatformHubrex::DoIHaveNewestVersion); }

void Hubrex::CheckThatAppsAreInstalled(const std::vector<std::string>&) { TXLogger::Info("CheckThatAppsAreInstalled"); }
bool Hubrex::AppIsInstalled(const std::string& appId) { return HXIOSApplicationInfo::AppIsInstalled(appId); }

void Hubrex::ShowPrompt(const std::string& title, const std::string& message, const std::string& placeholder, bool autocomplete)
{
    // Both overloads reach the same platform method; the number of placeholders in the vector
    // tells one text field from two.
    To(&PlatformHubrex::ShowPrompt, title, message, std::vector{placeholder}, autocomplete);
}

void Hubrex::ShowPrompt(const std::string& title, const std::string& message, const std::string& firstPlaceholder,
                        const std::string& secondPlaceholder, bool autocomplete)
{
    To(&PlatformHubrex::ShowPrompt, title, message, std::vector{firstPlaceholder, secondPlaceholder}, autocomplete);
}

void Hubrex::ShowUpdatePopup() { To(&PlatformHubrex::ShowUpdatePopup); }

void Hubrex::ChangeConsents() { To(&PlatformHubrex::ChangeConsents); }

void Hubrex::SetGameState(HXGameState state) { To(&PlatformHubrex::SetGameState, state); }
void Hubrex::SetInGameplay(bool inGameplay) { To(&PlatformHubrex::SetInGameplay, inGameplay); }

void Hubrex::TriggerBackFromBackground()
{
    TXLogger::Info("Trigger BackFromBackgroundEvent");
    BackFromBackgroundEvent.Raise();
}

std::string Hubrex::GetDeviceLanguage() { return To(&PlatformHubrex::GetDeviceLanguage); }
bool Hubrex::IsInTier(const std::string& tier) { return To(&PlatformHubrex::IsInTier, tier); }

void Hubrex::SetResolution(int width, int height, bool fullScreen, int)
{
    // Only the size and the full screen mode are passed on; the last argument has no effect.
    engine::World::Current().Get<engine::View>().Resize(width, height, fullScreen);
}
