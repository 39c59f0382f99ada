#pragma once

#include "engine/object/EnumNames.h"
#include "engine/object/Event.h"

namespace Trevalo
{
/// Runs a rewarded video: darkens the screen, silences the menu's music, and raises an event with the result and the purpose of the video.
/// The caller of ShowVideoAdOnly grants the reward. All listeners get the results of all videos.
class VideoAdRequest : public engine::Living
{
public:
    enum class VideoAdVariant
    {
        VIDEO = 0,
        CRASH = 1, ///< to continue after a crash or a timeout
        UNLOCK_LEVEL = 2,
        EXTRA_STAR = 3,
        FREE_ROAM_AUTO_AD = 4,
        CURRENCY_REWARD = 5,
        CURRENCY_REWARD_DOUBLE = 6,
    };

    static inline engine::Event<VideoAdVariant> VideoAdCycleStarted; ///< may come after its result: see IsCycleOpen
    static inline engine::Event<VideoAdVariant> VideoAdCycleCompleted;
    static inline engine::Event<VideoAdVariant> VideoAdCycleCanceled;
    static inline engine::Event<VideoAdVariant> VideoAdCycleFailed;

    static inline engine::Event<bool, VideoAdVariant> VideoAdAvailabilityChange;

    /// Videos count as watched without being shown, so none is available for coins. Without the publisher's server there are no videos.
    static bool IsVideoAdAvailable(VideoAdVariant variant);
    static void SignalAvailabilityChange(bool available, VideoAdVariant variant);

    static void ShowVideoAdOnly(VideoAdVariant variant);
    /// Whether a video is running.
    static bool IsCycleOpen();

    /// While it is above 0, buttons that ask for a video act without one. Nothing gives any credit yet.
    static int VideoAdCredit() { return Instance().videoAdCredit; }
    static void SetVideoAdCredit(int credit) { Instance().videoAdCredit = credit; }
    static void UseVideoAdCredit() { --Instance().videoAdCredit; }

    VideoAdRequest();

private:
    static VideoAdRequest& Instance();
    void Finish(const engine::Event<VideoAdVariant>& result, const char* name);
    void Wait(bool begins);

    VideoAdVariant lastVideoAdVariant = VideoAdVariant::VIDEO;
    std::uint32_t lastVideoAdAvailability = 0; ///< one bit for each variant
    int videoAdCredit = 0;
    bool isOpen = false;
    bool audioPauseState = false; ///< whether the audio was paused before the video
};

inline void Describe(engine::Names<VideoAdRequest::VideoAdVariant>& names)
{
    using enum VideoAdRequest::VideoAdVariant;
    names.Add<VIDEO, CRASH, UNLOCK_LEVEL, EXTRA_STAR, FREE_ROAM_AUTO_AD, CURRENCY_REWARD, CURRENCY_REWARD_DOUBLE>();
}
}
