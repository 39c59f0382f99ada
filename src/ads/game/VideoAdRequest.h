#pragma once

#include "engine/object/EnumNames.h"
#include "engine/object/Event.h"

namespace Trevalo
{
/// Rewarded videos. So far none is available.
class VideoAdRequest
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

    static inline engine::Event<VideoAdVariant> VideoAdCycleStarted; ///< a video is about to be shown
    static inline engine::Event<VideoAdVariant> VideoAdCycleCompleted;
    static inline engine::Event<VideoAdVariant> VideoAdCycleCanceled;
    static inline engine::Event<VideoAdVariant> VideoAdCycleFailed;

    static inline engine::Event<bool, VideoAdVariant> VideoAdAvailabilityChange;

    static bool IsVideoAdAvailable(VideoAdVariant) { return false; }
    static void ShowVideoAdOnly(VideoAdVariant variant) { VideoAdCycleFailed.Raise(variant); }
    static void RegisterVideoAdMenu(const std::string&, VideoAdVariant) {}
    static void RemoveVideoAdMenu(const std::string&) {}
};

inline void Describe(engine::Names<VideoAdRequest::VideoAdVariant>& names)
{
    using enum VideoAdRequest::VideoAdVariant;
    names.Add<VIDEO, CRASH, UNLOCK_LEVEL, EXTRA_STAR, FREE_ROAM_AUTO_AD, CURRENCY_REWARD, CURRENCY_REWARD_DOUBLE>();
}
}
