#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine
{
/// A sound. Music stays packed: an AudioStream reads it while it is heard.
class AudioClip
{
public:
    std::string name;                  ///< its path among the game's files
    std::vector<std::int16_t> samples; ///< the channels of one moment side by side; none while it is packed
    int channels = 1;
    int rate = 44100;

    /// WAV, OGG or MP3. None when the bytes are no sound.
    static std::shared_ptr<AudioClip> Decode(std::span<const std::byte> file);
    static std::shared_ptr<AudioClip> KeepPacked(std::span<const std::byte> file);

    bool IsPacked() const { return !packed.empty(); }
    float Length() const { return float(IsPacked() ? packedMoments : samples.size() / std::size_t(channels)) / float(rate); }

private:
    friend class AudioStream;
    std::vector<std::byte> packed;
    std::size_t packedMoments = 0;
};

/// Unpacks a clip piece by piece.
class AudioStream
{
public:
    AudioStream(std::shared_ptr<const AudioClip> clip, float fromSecond);
    ~AudioStream();

    /// The next second; less at the end, and nothing behind it. What loops goes on from its start.
    std::vector<std::int16_t> Read(bool loops);

private:
    std::shared_ptr<const AudioClip> clip;
    std::unique_ptr<class SoundFile> file;
};
}
