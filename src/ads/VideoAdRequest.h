#pragma once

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

    static bool IsVideoAdAvailable(VideoAdVariant) { return false; }
};
}
