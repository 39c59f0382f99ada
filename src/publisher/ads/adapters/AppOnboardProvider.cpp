/*
 * Connects the library's events to the provider's video events and tracks whether a video is open
 * and whether the network has failed for good. Initialize must come first: until then caching and
 * showing do nothing and no video is available.
 */
#include "AppOnboardProvider.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<AppOnboardProvider> registered;
const std::string tag = "AOB";
}

void AppOnboardProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    if (!consent)
        engine::Log().Error("==== apponboard no consent");
    ProviderBase::Initialize(parent, ids);
    // The first id is the app's, the rest are zones. The check for an empty list keeps begin() + 1
    // from going past the end.
    library->Initialize(Id(0), ids.empty() ? ids : std::vector(ids.begin() + 1, ids.end()));
    On(library->ExperienceCompleted, &AppOnboardProvider::AppOnboardCompleted);
    On(library->PresentationFailed, &AppOnboardProvider::OnAppOnboardFail);
    On(library->Message, [](Text message) { TXLogger::Info("AppOnBoard " + message); });
    if (IsDebugOn())
    {
        On(library->PluginVersionName, [this](Text version) {
            TXLogger::Info("AppOnBoard UpdatePluginVersionName " + version);
            PluginVersion = version;
        });
        // Asked for only after the handler is connected, so that an immediate answer isn't lost.
        library->ReportPluginVersion();
    }
    isInitialized = IsProviderEnable = true;
}

void AppOnboardProvider::CacheVideo(Text variant)
{
    if (!isInitialized)
        return;
    GetVideoRequestEvent.Raise(tag, variant);
    // Nothing is loaded here, so success is reported at once. After a permanent failure only the
    // request event goes out.
    if (!permanentFail)
        VideoCachedSuccessfulEvent.Raise(tag);
}

bool AppOnboardProvider::IsVideoAvailable(Text placement)
{
    TXLogger::Info("AppOnboardProvider :: IsVideoAvailable :: " + placement);
    return IsVideoAvailable();
}

void AppOnboardProvider::Show(Text what)
{
    // A second request while a video is open is dropped without an event, unless the failure is
    // permanent.
    if (!isInitialized || (isVideoShowed && !permanentFail))
        return;
    if (!permanentFail)
        TXLogger::Info("AppOnboard : show " + what);
    RaiseLater(FailWhileWathchingVideoEvent);
}

void AppOnboardProvider::AppOnboardCompleted(bool reachedEnd, bool visitedStore)
{
    TXLogger::Info("AppOnBoard AppOnboardCompleted " + engine::ToText(reachedEnd) + " " + engine::ToText(visitedStore));
    // Clearing the flag here makes a repeated or unexpected completion raise nothing.
    if (!std::exchange(isVideoShowed, false))
        return;
    if (!reachedEnd)
        return VideoWatchingCaneceledEvent.Raise();
    if (visitedStore)
        VideoClickEvent.Raise(tag);
    VideoDisplayEvent.Raise(tag);
    VideoWatchedWithSuccessEvent.Raise(1);
}

void AppOnboardProvider::OnAppOnboardFail(std::uint32_t presentationId, const std::string& errorMessage, bool permanent)
{
    TXLogger::Info("AppOnBoard OnAppOnboardFail " + engine::ToText(permanent) + " " + errorMessage + " " + engine::ToText(presentationId));
    if (std::exchange(isVideoShowed, false))
        FailWhileWathchingVideoEvent.Raise();
    // Stored even if no video was open. A later failure that isn't permanent clears it again.
    permanentFail = permanent;
}
