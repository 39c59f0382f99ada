#pragma once

#include "engine/object/EnumNames.h"
#include "engine/object/Event.h"

namespace Trevalo
{
/// Runs a rewarded video: darkens the screen, silences the menu's music, and tells the result with the reason for which the
/// video was asked. Who asked grants the reward. Every cycle's result goes to all.
class VideoAdRequest : public engine::Living
{
public:
    enum class VideoAdVariant
    {
        VIDEO = 0,
        CRASH = 1, ///< to go on after a crash, or when the time is up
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

    /// Videos count as watched without being shown, so none may bring coins. Without the publisher's server there are none.
    static bool IsVideoAdAvailable(VideoAdVariant variant);
    static void SignalAvailabilityChange(bool available, VideoAdVariant variant);

    static void ShowVideoAdOnly(VideoAdVariant variant);
    /// A video is running.
    static bool IsCycleOpen();

    VideoAdRequest();

private:
    static VideoAdRequest& Instance();
    void Finish(const engine::Event<VideoAdVariant>& result, const char* name);
    void Wait(bool begins);

    VideoAdVariant lastVideoAdVariant = VideoAdVariant::VIDEO;
    std::uint32_t lastVideoAdAvailability = 0; ///< one bit for each variant
    bool isOpen = false;
    bool audioPauseState = false; ///< it was silent before
};

inline void Describe(engine::Names<VideoAdRequest::VideoAdVariant>& names)
{
    using enum VideoAdRequest::VideoAdVariant;
    names.Add<VIDEO, CRASH, UNLOCK_LEVEL, EXTRA_STAR, FREE_ROAM_AUTO_AD, CURRENCY_REWARD, CURRENCY_REWARD_DOUBLE>();
}
}
