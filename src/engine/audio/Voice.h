#pragma once

#include <cstdint>
#include <memory>

namespace engine
{
class AudioClip;

/// One playing sound. The world's clock decides when it ends, not the sound device.
struct Voice
{
    std::uint64_t number = 0; ///< unique
    std::shared_ptr<const AudioClip> clip;
    float volume = 1;   ///< multiplied by that of its source
    float position = 0; ///< seconds into the clip
    bool held = false;  ///< paused, by its source or the listener
    bool begun = false; ///< its first frame is over; playback starts at the end of that frame, so its time counts from there
};
}
