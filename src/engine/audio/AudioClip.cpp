/*
 * Decodes sound files held in memory through libsndfile, either at once or piece by piece. The
 * loader sends WAV and small compressed files to Decode and larger ones to KeepPacked, which
 * copies the packed bytes for an AudioStream to read later. SoundFile serves both ways: it lets
 * the library read a span through callbacks and appends the decoded samples to a vector. A moment
 * here is one sample for each channel.
 */
#include "AudioClip.h"

#include "engine/data/ResourceStore.h"

#include <algorithm>
#include <cstdio>

#include <sndfile.h>

namespace engine
{
namespace
{
constexpr std::size_t most = 48000 * 2 * 60 * 15; ///< samples; a header that claims more is damaged
constexpr std::size_t longFile = 200'000;         ///< bytes; larger compressed files count as music and are streamed

const ResourceLoader<AudioClip> loader({".wav", ".ogg", ".mp3"}, [](const ResourceFile& file) {
    const bool isMusic = file.ending != ".wav" && file.bytes.size() > longFile;
    const std::shared_ptr<AudioClip> clip = isMusic ? AudioClip::KeepPacked(file.bytes) : AudioClip::Decode(file.bytes);
    if (clip)
        clip->name = file.path;
    return clip;
});

}

/// An opened sound file. The caller keeps its bytes alive.
class SoundFile
{
public:
    SF_INFO info{};

    explicit SoundFile(std::span<const std::byte> file) : bytes(file)
    {
        // The callbacks get this object as their user data and already run during opening, so its
        // bytes have to be set before, and it mustn't move afterwards. There is no write callback,
        // as the file is only read.
        SF_VIRTUAL_IO io{Size, Seek, Read, nullptr, Tell};
        sound.reset(sf_open_virtual(&io, SFM_READ, &info, this));
    }
    bool IsSound() const { return sound && info.channels >= 1 && info.channels <= 2 && info.samplerate >= 1000; }

    std::vector<std::int16_t> ReadAll()
    {
        std::vector<std::int16_t> samples;
        const std::size_t told = std::size_t(std::max<sf_count_t>(info.frames, 0)) * std::size_t(info.channels);
        // A file of 1,000 bytes reserves at most 16,000 samples, whatever its header claims; the
        // loop goes by what is really decoded.
        samples.reserve(std::min({told, most, bytes.size() * 16})); // the header's own count may lie
        while (samples.size() < most && ReadMore(samples, 4096))
            ;
        return samples;
    }
    /// False at the end.
    bool ReadMore(std::vector<std::int16_t>& samples, std::size_t moments)
    {
        const std::size_t before = samples.size(), channels = std::size_t(info.channels);
        // Makes room for the full request, then cuts off what wasn't filled: 100 stereo moments
        // out of 4096 leave 200 new samples. An error counts as the end.
        samples.resize(before + moments * channels);
        const sf_count_t got = std::max<sf_count_t>(sf_readf_short(sound.get(), &samples[before], sf_count_t(moments)), 0);
        samples.resize(before + std::size_t(got) * channels);
        return got > 0;
    }
    void GoTo(float second) { sf_seek(sound.get(), sf_count_t(second * float(info.samplerate)), SEEK_SET); }

private:
    static SoundFile& Self(void* self) { return *static_cast<SoundFile*>(self); }
    static sf_count_t Size(void* self) { return sf_count_t(Self(self).bytes.size()); }
    static sf_count_t Seek(sf_count_t offset, int from, void* self)
    {
        sf_count_t& at = Self(self).at;
        const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? at : Size(self);
        // Clamped, so that Read can't start outside the bytes.
        return at = std::clamp<sf_count_t>(base + offset, 0, Size(self));
    }
    static sf_count_t Read(void* to, sf_count_t count, void* self)
    {
        sf_count_t& at = Self(self).at;
        count = std::min(count, Size(self) - at);
        std::copy_n(Self(self).bytes.begin() + at, count, static_cast<std::byte*>(to));
        at += count;
        return count;
    }
    static sf_count_t Tell(void* self) { return Self(self).at; }

    std::span<const std::byte> bytes;
    sf_count_t at = 0;
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> sound{nullptr, sf_close};
};

namespace
{
std::shared_ptr<AudioClip> ClipOf(const SoundFile& file)
{
    if (!file.IsSound())
        return nullptr;
    auto clip = std::make_shared<AudioClip>();
    clip->channels = file.info.channels;
    clip->rate = file.info.samplerate;
    return clip;
}
}

std::shared_ptr<AudioClip> AudioClip::Decode(std::span<const std::byte> bytes)
{
    SoundFile file(bytes);
    const std::shared_ptr<AudioClip> clip = ClipOf(file);
    if (clip)
        clip->samples = file.ReadAll();
    // A file that opens but yields no samples gives null too.
    return clip && !clip->samples.empty() ? clip : nullptr;
}

std::shared_ptr<AudioClip> AudioClip::KeepPacked(std::span<const std::byte> bytes)
{
    const SoundFile file(bytes);
    const std::shared_ptr<AudioClip> clip = ClipOf(file);
    // Bytes that are no sound take this way as well and come back as null.
    if (!clip || file.info.frames <= 0)
        return Decode(bytes); // the header doesn't give the length
    clip->packed.assign(bytes.begin(), bytes.end());
    clip->packedMoments = std::min(std::size_t(file.info.frames), most / std::size_t(clip->channels));
    return clip;
}

// Needs a packed clip. The clip is declared before the file, so its bytes are there when the file
// opens and outlast it on destruction.
AudioStream::AudioStream(std::shared_ptr<const AudioClip> music, float fromSecond)
    : clip(std::move(music)), file(std::make_unique<SoundFile>(clip->packed))
{
    if (fromSecond > 0)
        file->GoTo(fromSecond);
}

// Defined here because the header only declares SoundFile, and deleting one takes the full type.
AudioStream::~AudioStream() = default;

std::vector<std::int16_t> AudioStream::Read(bool loops)
{
    const std::size_t second = std::size_t(clip->rate);
    std::vector<std::int16_t> samples;
    // A clip of 2.5 seconds gives 1, 1 and 0.5 seconds; the call after that starts over if it
    // loops and otherwise returns nothing.
    if (!file->ReadMore(samples, second) && loops)
    {
        file->GoTo(0);
        file->ReadMore(samples, second);
    }
    return samples;
}
}
