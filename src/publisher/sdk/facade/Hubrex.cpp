#include "Hubrex.h"

#include "base/util/TXLogger.h"
#include "engine/object/World.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/common/XmlLoader.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "publisher/sdk/platform/EditorHubrex.h"

#include <algorithm>

using TXSDK::Utils::TXLogger;

namespace
{
struct Sdk
{
    engine::Handle<Hubrex> instance;
    bool wasDestroyed = false;
};

Sdk& Current() { return engine::World::Current().Get<Sdk>(); }

std::string Warn(const std::string& what)
{
    TXLogger::Info("WARNING: Hubrex dont have " + what, TXSDK::Utils::Enums::HXLogLevel::LOW);
    return {};
}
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
    if ((sdk.instance = world.Find<Hubrex>()))
        return;
    TXLogger::Info("Start Hubrex v." + std::string(Version) + " Initialization");
    const engine::Handle<engine::SceneObject> stuff = world.NewObject("HubrexStuff");
    stuff->SurviveSceneLoads();
    sdk.instance = world.New<Hubrex>("Hubrex", stuff);
    world.New<XmlLoader>("XmlLoader", stuff);
    const engine::Handle<EditorHubrex> platform = world.New<EditorHubrex>("EditorHubrex", &sdk.instance->Object());
    sdk.instance->platformHubrex = platform;
    platform->Initialize();
    platform->SetInitialized();
    TXLogger::Info("Finish Hubrex Initialization");
}

/// What the log tells of the events.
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
    Current().wasDestroyed = true;
}

engine::Handle<PlatformHubrex> Hubrex::Platform()
{
    const engine::Handle<Hubrex> hubrex = Instance();
    return hubrex ? hubrex->platformHubrex : nullptr;
}

template <>
AdServices* PlatformCalls<AdServices>::Platform()
{
    const engine::Handle<PlatformHubrex> platform = Hubrex::Platform();
    return platform ? platform->ads.Get() : nullptr;
}

template <>
CrossPromoServices* PlatformCalls<CrossPromoServices>::Platform()
{
    const engine::Handle<PlatformHubrex> platform = Hubrex::Platform();
    return platform ? platform->crossPromo.Get() : nullptr;
}

template <>
SocialServices* PlatformCalls<SocialServices>::Platform()
{
    return Hubrex::Platform().Get();
}

template <>
AnalyticsServices* PlatformCalls<AnalyticsServices>::Platform()
{
    return Hubrex::Platform().Get();
}

template <>
NotificationServices* PlatformCalls<NotificationServices>::Platform()
{
    return Hubrex::Platform().Get();
}

bool Hubrex::IsHubrexReady() { return Ask(&PlatformHubrex::IsHubrexReady); }
bool Hubrex::IsConfigDownloaded() { return Platform() && RemoteConfig::Instance().IsConfigDownloaded; }
bool Hubrex::IsFirstSession() { return Ask(&PlatformHubrex::IsFirstSession); }

std::string Hubrex::GetRemoteParameter(const std::string& key)
{
    if (!Platform())
        return {};
    const Dictionary& parameters = RemoteConfig::Instance().RemoteParameters;
    const auto found = parameters.find(key);
    return found != parameters.end() ? found->second : Warn("parameter with key=" + key + " in server xml");
}

std::string Hubrex::GetLocalParameter(const std::string& key)
{
    const engine::Handle<PlatformHubrex> platform = Platform();
    if (!platform)
        return {};
    const auto found = platform->LocalParameters.find(key);
    return found != platform->LocalParameters.end() ? found->second : Warn("parameter with key=" + key);
}

std::string Hubrex::GetParameter(const std::string& key)
{
    const std::string remote = GetRemoteParameter(key);
    return remote.empty() ? GetLocalParameter(key) : remote;
}

std::string Hubrex::GetLocalParameterKey(const std::string& value)
{
    const engine::Handle<PlatformHubrex> platform = Platform();
    if (!platform)
        return {};
    const auto found = std::ranges::find(platform->LocalParameters, value, &Dictionary::value_type::second);
    return found != platform->LocalParameters.end() ? found->first : Warn("parameter with value=" + value);
}

void Hubrex::RefreshConfig() { Ask(&PlatformHubrex::RefreshConfig); }
void Hubrex::RefreshConfig(const std::string& configUrl) { Ask(&PlatformHubrex::RefreshConfigFrom, configUrl); }
void Hubrex::RefreshConfig(const Dictionary& config) { Ask(&PlatformHubrex::RefreshConfigWith, config); }
bool Hubrex::IsInReview() { return Ask(&PlatformHubrex::IsInReview); }
bool Hubrex::DoIHaveNewestVersion() { return !Platform() || Ask(&PlatformHubrex::DoIHaveNewestVersion); }
bool Hubrex::IsFunctionalityEnable(HXFunctionality functionality) { return Ask(&PlatformHubrex::IsFunctionalityEnable, functionality); }

void Hubrex::CheckThatAppsAreInstalled(const std::vector<std::string>&) { TXLogger::Info("CheckThatAppsAreInstalled"); }
bool Hubrex::AppIsInstalled(const std::string& appId) { return HXIOSApplicationInfo::AppIsInstalled(appId); }

void Hubrex::ShowPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons)
{
    Ask(&PlatformHubrex::ShowPopup, title, message, buttons);
}

void Hubrex::ShowPopup(const std::string& title, const std::string& message, const std::string& button)
{
    ShowPopup(title, message, std::vector{button});
}

void Hubrex::ShowPrompt(const std::string& title, const std::string& message, const std::vector<std::string>& placeholders)
{
    Ask(&PlatformHubrex::ShowPrompt, title, message, placeholders);
}

void Hubrex::ShowUpdatePopup() { Ask(&PlatformHubrex::ShowUpdatePopup); }

void Hubrex::ChangeConsents() { Ask(&PlatformHubrex::ChangeConsents); }

void Hubrex::SetGameState(HXGameState state) { Ask(&PlatformHubrex::SetGameState, state); }
HXGameState Hubrex::GetGameState() { return Platform() ? Ask(&PlatformHubrex::GetGameState) : HXGameState::main_menu; }
void Hubrex::SetInGameplay(bool inGameplay) { Ask(&PlatformHubrex::SetInGameplay, inGameplay); }

void Hubrex::TriggerBackFromBackground()
{
    TXLogger::Info("Trigger BackFromBackgroundEvent");
    BackFromBackgroundEvent.Raise();
}

HXDeviceType Hubrex::GetDeviceType() { return Ask(&PlatformHubrex::GetDeviceType); }
std::string Hubrex::GetDeviceTypeString() { return Ask(&PlatformHubrex::GetDeviceTypeString); }
std::string Hubrex::GetDeviceLocalization() { return Ask(&PlatformHubrex::GetDeviceLocalization); }
std::string Hubrex::GetDeviceLanguage() { return Ask(&PlatformHubrex::GetDeviceLanguage); }
bool Hubrex::IsInTier(const std::string& tier) { return Ask(&PlatformHubrex::IsInTier, tier); }
