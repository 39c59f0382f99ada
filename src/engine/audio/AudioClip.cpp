#include "AudioClip.h"

#include "engine/data/ResourceStore.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

#include <sndfile.h>

namespace engine
{
namespace
{
struct Reader
{
    std::span<const std::byte> bytes;
    sf_count_t at = 0;

    static sf_count_t Size(void* self) { return sf_count_t(static_cast<Reader*>(self)->bytes.size()); }
    static sf_count_t Seek(sf_count_t offset, int from, void* self)
    {
        Reader& reader = *static_cast<Reader*>(self);
        const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? reader.at : Size(self);
        return reader.at = std::clamp<sf_count_t>(base + offset, 0, Size(self));
    }
    static sf_count_t Read(void* to, sf_count_t count, void* self)
    {
        Reader& reader = *static_cast<Reader*>(self);
        count = std::min(count, Size(self) - reader.at);
        std::memcpy(to, reader.bytes.data() + reader.at, count);
        reader.at += count;
        return count;
    }
    static sf_count_t Tell(void* self) { return static_cast<Reader*>(self)->at; }
};

const ResourceLoader<AudioClip> loader({".wav", ".ogg", ".mp3"}, [](const ResourceFile& file) { return AudioClip::Decode(file.bytes); });

constexpr int most = 48000 * 2 * 60 * 15; ///< samples; a longer "sound" is a damaged header
}

std::shared_ptr<AudioClip> AudioClip::Decode(std::span<const std::byte> file)
{
    SF_VIRTUAL_IO io{Reader::Size, Reader::Seek, Reader::Read, nullptr, Reader::Tell};
    Reader reader{file};
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> sound(sf_open_virtual(&io, SFM_READ, &info, &reader), sf_close);
    if (!sound || info.channels < 1 || info.channels > 2 || info.samplerate < 1000)
        return nullptr;
    auto clip = std::make_shared<AudioClip>();
    clip->channels = info.channels;
    clip->rate = info.samplerate;
    std::int16_t block[8192]; // the header's own count may lie
    for (sf_count_t got; (got = sf_readf_short(sound.get(), block, 8192 / info.channels)) > 0 && clip->samples.size() < most;)
        clip->samples.insert(clip->samples.end(), block, block + got * info.channels);
    return clip->samples.empty() ? nullptr : clip;
}
}
