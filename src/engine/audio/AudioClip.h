#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <thread>
#include <vector>

namespace engine
{
/// A sound in memory.
class AudioClip
{
public:
    std::string name;
    std::vector<std::int16_t> samples; ///< the channels of one moment side by side; only read them when it IsReady()
    int channels = 1;
    int rate = 44100;

    /// WAV, OGG or MP3. None when the bytes are no sound.
    static std::shared_ptr<AudioClip> Decode(std::span<const std::byte> file);
    /// For music, which takes a while: the samples come later, and nobody waits.
    static std::shared_ptr<AudioClip> DecodeAside(std::span<const std::byte> file);

    bool IsReady() const { return ready; }
    float Length() const { return float((ready ? samples.size() : expected) / channels) / float(rate); }

private:
    std::size_t expected = 0; ///< samples, while they are read
    std::atomic<bool> ready = true;
    std::jthread reader; ///< ends first
};
}
