/*
 * Runs one video cycle at a time and passes its result on together with the variant that was asked
 * for. ShowVideoAdOnly opens the cycle, Wait dims the screen and silences the audio, and the
 * AdManager shows the video. One of its three events then leads to Finish, which undoes the
 * waiting state before it tells the listeners. isOpen ties these steps together.
 */
#include "VideoAdRequest.h"

#include "AdManager.h"
#include "audio/AudioManager.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "mission/CrashHandling.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "ui/menus/DimmManager.h"

namespace Trevalo
{
namespace
{
// The check is passed as a function because this object is made at start-up, while the
// configuration may be downloaded later.
const CrashHandling::Offer video(ContinueOffer::Video,
                                 [] { return VideoAdRequest::IsVideoAdAvailable(VideoAdRequest::VideoAdVariant::CRASH); });
}

VideoAdRequest& VideoAdRequest::Instance() { return engine::World::Current().Get<VideoAdRequest>(); }

VideoAdRequest::VideoAdRequest()
{
    const auto finish = [this](engine::Event<>& told, const engine::Event<VideoAdVariant>& result, const char* name) {
        // The result events are static, so the reference to one stays valid after the constructor
        // has returned.
        told.AddOwned(Life(), [=, this, &result] { Finish(result, name); });
    };
    finish(AdManager::VideoAdWatchingSuccess, VideoAdCycleCompleted, "OnVideoAdCycleCompleted");
    finish(AdManager::VideoAdWatchingFailure, VideoAdCycleFailed, "OnVideoAdCycleFailed");
    finish(AdManager::VideoAdWatchingCancel, VideoAdCycleCanceled, "OnVideoAdCycleCanceled");
}

bool VideoAdRequest::IsVideoAdAvailable(VideoAdVariant variant)
{
    return Hubrex::IsConfigDownloaded() && variant != VideoAdVariant::CURRENCY_REWARD && variant != VideoAdVariant::CURRENCY_REWARD_DOUBLE;
}

void VideoAdRequest::SignalAvailabilityChange(bool available, VideoAdVariant variant)
{
    std::uint32_t& known = Instance().lastVideoAdAvailability;
    const std::uint32_t bit = 1u << int(variant);
    // Only changes are raised. EXTRA_STAR, for example, has the value 3 and thus bit 8. All bits
    // start at 0, so a first signal of "not available" raises nothing.
    if (bool(known & bit) == available)
        return;
    known ^= bit;
    VideoAdAvailabilityChange.Raise(available, variant);
}

bool VideoAdRequest::IsCycleOpen() { return Instance().isOpen; }

void VideoAdRequest::ShowVideoAdOnly(VideoAdVariant variant)
{
    VideoAdRequest& request = Instance();
    request.lastVideoAdVariant = variant;
    // The variant and isOpen are set before the video is requested, as Finish needs both and may
    // run during that call. A cycle that is already open must not begin its wait again, or
    // audioPauseState would record our own pause as the earlier state.
    if (!std::exchange(request.isOpen, true))
        request.Wait(true);
    AdManager::ShowVideoAd(engine::NameOf(variant));
    engine::Log().Info("====== VideoAdRequest + OnVideoAdCycleStarted:");
    VideoAdCycleStarted.Raise(variant);
}

void VideoAdRequest::Finish(const engine::Event<VideoAdVariant>& result, const char* name)
{
    // Drops a result that belongs to no open cycle. Clearing the flag before the event is raised
    // lets a listener start the next video from its handler.
    if (!std::exchange(isOpen, false))
        return;
    Wait(false);
    engine::Log().Info(std::string("====== VideoAdRequest + ") + name + ":");
    result.Raise(lastVideoAdVariant);
}

/// Blocks touches and silences the game during a video. In a mission, the pause has already silenced all but the end screen's music.
void VideoAdRequest::Wait(bool begins)
{
    if (const engine::Handle<DimmManager> dimming = DimmManager::Instance())
        begins ? dimming->EnableDimm(true, DimmLayer::Everything) : dimming->DisableDimm(true, DimmLayer::Everything);
    const engine::Handle<AudioManager> audio = AudioManager::Instance();
    if (!audio)
        return;
    if (begins)
        audio->SetMusicVolume(0);
    else
    {
        // Brings back the music volume that was set to 0 at the beginning.
        audio->LoadPrefs();
        audio->UpdateMusicVolume();
    }
    if (!KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName))
        return;
    // The earlier state is kept, so that audio which was already paused is neither paused again
    // nor resumed at the end.
    if (begins)
        audioPauseState = audio->Pause();
    if (!audioPauseState)
        begins ? audio->PauseImmediate() : audio->SetPause(false);
}
}
