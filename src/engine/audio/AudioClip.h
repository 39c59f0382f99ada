#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine
{
/// A sound in memory.
class AudioClip
{
public:
    std::string name;
    std::vector<std::int16_t> samples; ///< the channels of one moment side by side
    int channels = 1;
    int rate = 44100;

    /// WAV, OGG or MP3. None when the bytes are no sound.
    static std::shared_ptr<AudioClip> Decode(std::span<const std::byte> file);

    float Length() const { return float(samples.size() / channels) / float(rate); }
};
}
