#pragma once

#include <cstdint>
#include <memory>

namespace engine
{
class AudioClip;

/// One sound that is being heard. Its end is counted on the world's clock, never asked of a device.
struct Voice
{
    std::uint64_t number = 0; ///< never used twice
    std::shared_ptr<const AudioClip> clip;
    float volume = 1;   ///< on top of its source's
    float position = 0; ///< seconds into the clip
    bool held = false;  ///< by its source or the listener
    bool begun = false; ///< it is heard from the end of its first frame on, and counted from there
};
}
