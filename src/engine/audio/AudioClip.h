#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine
{
/// A sound. Music stays compressed; an AudioStream decodes it during playback.
class AudioClip
{
public:
    std::string name;                  ///< its path among the game's files
    std::vector<std::int16_t> samples; ///< channels interleaved; empty if the clip is packed
    int channels = 1;
    int rate = 44100;

    /// Takes WAV, OGG or MP3. Null when the bytes are no sound.
    static std::shared_ptr<AudioClip> Decode(std::span<const std::byte> file);
    static std::shared_ptr<AudioClip> KeepPacked(std::span<const std::byte> file);

    bool IsPacked() const { return !packed.empty(); }
    float Length() const { return float(IsPacked() ? packedMoments : samples.size() / std::size_t(channels)) / float(rate); }

private:
    friend class AudioStream;
    std::vector<std::byte> packed;
    std::size_t packedMoments = 0;
};

/// Decodes a packed clip piece by piece.
class AudioStream
{
public:
    AudioStream(std::shared_ptr<const AudioClip> clip, float fromSecond);
    ~AudioStream();

    /// The next second of samples; less at the clip's end, then none, or its start again if it loops.
    std::vector<std::int16_t> Read(bool loops);

private:
    std::shared_ptr<const AudioClip> clip;
    std::unique_ptr<class SoundFile> file;
};
}
