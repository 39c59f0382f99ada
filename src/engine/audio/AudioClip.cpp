#include "AudioClip.h"

#include "engine/data/ResourceStore.h"

#include <algorithm>
#include <cstdio>

#include <sndfile.h>

namespace engine
{
namespace
{
constexpr std::size_t most = 48000 * 2 * 60 * 15; ///< samples; a longer "sound" is a damaged header
constexpr std::size_t longFile = 200'000;         ///< bytes of packed sound

const ResourceLoader<AudioClip> loader({".wav", ".ogg", ".mp3"}, [](const ResourceFile& file) {
    const bool isMusic = file.ending != ".wav" && file.bytes.size() > longFile;
    return isMusic ? AudioClip::DecodeAside(file.bytes) : AudioClip::Decode(file.bytes);
});

/// An opened file, with its bytes.
class SoundFile
{
public:
    SF_INFO info{};

    explicit SoundFile(std::span<const std::byte> file) : bytes(file.begin(), file.end())
    {
        SF_VIRTUAL_IO io{Size, Seek, Read, nullptr, Tell};
        sound.reset(sf_open_virtual(&io, SFM_READ, &info, this));
    }
    bool IsSound() const { return sound && info.channels >= 1 && info.channels <= 2 && info.samplerate >= 1000; }

    std::vector<std::int16_t> ReadAll(const std::stop_token& stop = {})
    {
        std::vector<std::int16_t> samples;
        const std::size_t told = std::size_t(std::max<sf_count_t>(info.frames, 0)) * std::size_t(info.channels);
        samples.reserve(std::min({told, most, bytes.size() * 16})); // the header's own count may lie
        std::int16_t block[8192];
        for (sf_count_t got; (got = sf_readf_short(sound.get(), block, 8192 / info.channels)) > 0;)
        {
            if (samples.size() >= most || stop.stop_requested())
                break;
            samples.insert(samples.end(), block, block + got * info.channels);
        }
        return samples;
    }

private:
    static SoundFile& Self(void* self) { return *static_cast<SoundFile*>(self); }
    static sf_count_t Size(void* self) { return sf_count_t(Self(self).bytes.size()); }
    static sf_count_t Seek(sf_count_t offset, int from, void* self)
    {
        sf_count_t& at = Self(self).at;
        const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? at : Size(self);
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

    std::vector<std::byte> bytes;
    sf_count_t at = 0;
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> sound{nullptr, sf_close};
};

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
    return clip && !clip->samples.empty() ? clip : nullptr;
}

std::shared_ptr<AudioClip> AudioClip::DecodeAside(std::span<const std::byte> bytes)
{
    auto file = std::make_unique<SoundFile>(bytes);
    const std::shared_ptr<AudioClip> clip = ClipOf(*file);
    if (!clip)
        return nullptr;
    clip->expected = std::min(std::size_t(std::max<sf_count_t>(file->info.frames, 0)) * std::size_t(clip->channels), most);
    clip->ready = false;
    clip->reader = std::jthread([file = std::move(file), self = clip.get()](const std::stop_token& stop) {
        self->samples = file->ReadAll(stop);
        self->ready = true;
    });
    return clip;
}
}
