#pragma once

#include "engine/object/Event.h"

namespace Trevalo
{
/// Rewarded videos. So far none is available.
class VideoAdRequest
{
public:
    enum class VideoAdVariant
    {
        CRASH = 1,
    };

    static inline engine::Event<VideoAdVariant> VideoAdCycleStarted; ///< a video is about to be shown
    static inline engine::Event<VideoAdVariant> VideoAdCycleCompleted;
    static inline engine::Event<VideoAdVariant> VideoAdCycleCanceled;
    static inline engine::Event<VideoAdVariant> VideoAdCycleFailed;

    static bool IsVideoAdAvailable(VideoAdVariant) { return false; }
};
}
