/*
 * Sets the video placement and turns the bridge's text messages into video events. The ready,
 * start and click functions compare the reported placement with videoPlacement and raise nothing
 * for another one. A finish message counts only while isWhileShowingVideo is set, and its state
 * number selects the result event.
 */
#include "KeltoAdsProvider.h"

#include "engine/data/Number.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/support/NorvelExtension.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<KeltoAdsProvider> registered;
const engine::Registered<HXUAProvider> registeredBridge;
const std::string tag = "UA";
}

void KeltoVideoProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    TXLogger::Info("KeltoAds start init");
    ProviderBase::Initialize(parent, ids);
    // An empty parameter leaves the default placement in force.
    if (const std::string placement = HubrexBase::GetParameter("KeltoAdsVideoPlacement"); !placement.empty())
        videoPlacement = placement;
    TXLogger::Info("KeltoAds end init");
}

void KeltoAdsProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    KeltoVideoProvider::Initialize(parent, ids);
    if (IsDebugOn())
        TXLogger::Info("KeltoAds PluginVersion " + PluginVersion);
}

void HXUAProvider::ShowVideoForCoin(Text variant)
{
    // A request during a running video is dropped without any event; otherwise the base class
    // reports the failure.
    if (!isWhileShowingVideo)
        KeltoVideoProvider::ShowVideoForCoin(variant);
}

void HXUAProvider::UAReady(Text placement)
{
    TXLogger::Info("HXUAProvider :: UAReady :: " + placement);
    if (placement == videoPlacement)
        Report("OnVideoCachedSuccessfulEvent", VideoCachedSuccessfulEvent, tag);
}

void HXUAProvider::UADidError(Text message) { TXLogger::Info("HXUAProvider :: UADidError :: " + message); }

void HXUAProvider::UAPlacementStateChanged(Text message) { TXLogger::Info("HXUAProvider :: UAPlacementStateChanged :: " + message); }

void HXUAProvider::sdkVersion(Text version)
{
    PluginVersion = version;
    TXLogger::Info("HXUAProvider :: UpdatePluginVersionName :: " + version);
}

void HXUAProvider::UADidStart(Text placement)
{
    if (placement == videoPlacement)
        Report("OnVideoDisplayEvent", VideoDisplayEvent, tag);
}

void HXUAProvider::UADidClick(Text placement)
{
    TXLogger::Info("HXUAProvider :: UADidClick :: " + placement);
    if (placement == videoPlacement)
        Report("OnVideoClickEvent", VideoClickEvent, tag);
}

void HXUAProvider::UADidFinnish(Text message)
{
    TXLogger::Info("HXUAProvider :: UADidFinnish :: " + message);
    // Compares only the start, since the separator and the state follow the placement.
    if (!isWhileShowingVideo || !message.starts_with(videoPlacement))
        return;
    // Cleared before the result is raised, so a handler that asks for another video is not turned
    // away.
    isWhileShowingVideo = false;
    // "videoUnit_^_2" gives the parts "videoUnit" and "2", which is the completed state and raises
    // the success event with 1.
    const std::vector<std::string> parts = NorvelExtension::StringExtensions::Split(message, "_^_");
    // A message without a second part counts as state 0, the error state.
    const std::optional<int> state = parts.size() > 1 ? engine::ParseInt(parts[1]) : std::nullopt;
    // A number other than 0, 1 or 2 matches no case and raises nothing.
    switch (KeltoAdsFinishState(state.value_or(0)))
    {
    case KeltoAdsFinishState::kKeltoAdsFinishStateError: return FailWhileWathchingVideoEvent.Raise();
    case KeltoAdsFinishState::kKeltoAdsFinishStateSkipped: return VideoWatchingCaneceledEvent.Raise();
    case KeltoAdsFinishState::kKeltoAdsFinishStateCompleted: return VideoWatchedWithSuccessEvent.Raise(1);
    }
}
