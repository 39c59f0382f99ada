/*
 * Checks when a source counts as playing, and how clips are decoded and streamed. The source tests
 * only let the world's time pass and render no sound, so playing ends by that clock. The clip
 * tests feed damaged bytes to the decoder and read packed music piece by piece through
 * AudioStream.
 */
#include "engine/audio/AudioSource.h"
#include "engine/TestWorld.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/data/ResourceStore.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
std::shared_ptr<AudioClip> Second()
{
    auto clip = std::make_shared<AudioClip>();
    clip->samples.resize(44100);
    return clip;
}
}

TEST(AudioSource, EndsOnTheWorldsClock)
{
    TestWorld world;
    const Handle<AudioSource> source = world.New<AudioSource>("source");
    source->clip = Second();
    source->pitch = 2;
    source->Play();
    // At pitch 2 the one-second clip lasts 0.5 s. It has played for 0.4 s here; the second spent
    // paused doesn't count, and the 0.12 s after Resume() bring it to 0.52 s, past its end.
    world.Run(0.4f);
    EXPECT_TRUE(source->IsPlaying());
    world.Get<AudioMixer>().SetPaused(true);
    world.Run(1);
    EXPECT_TRUE(source->IsPlaying());
    world.Get<AudioMixer>().SetPaused(false);
    source->Pause();
    EXPECT_FALSE(source->IsPlaying());
    source->Resume();
    world.Run(0.12f);
    EXPECT_FALSE(source->IsPlaying());
    source->loop = true;
    source->Play();
    world.Run(3);
    EXPECT_TRUE(source->IsPlaying());
    source->Object().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST(AudioSource, LoadingTakesNothingFromASound)
{
    TestWorld world;
    const Handle<AudioSource> source = world.New<AudioSource>("source");
    source->clip = Second();
    source->Play();
    world.Frame();
    EXPECT_EQ(source->PlayPosition(), 0); // a sound only starts at the end of its first frame
    world.Frame(3);
    EXPECT_TRUE(source->IsPlaying());
}

TEST(AudioClip, DamagedBytesAreNoSound)
{
    // The header announces 2147483647 bytes, but the data ends within the size of its first chunk.
    const char bytes[] = "RIFF\xff\xff\xff\x7fWAVEfmt \x10";
    EXPECT_FALSE(AudioClip::Decode(std::as_bytes(std::span(bytes))));
    EXPECT_FALSE(AudioClip::Decode({}));
}

TEST(AudioClip, MusicIsUnpackedWhileItPlays)
{
    TestWorld world;
    const std::shared_ptr<AudioClip> music = Resources().Load<AudioClip>("Audio/Music/game");
    ASSERT_TRUE(music);
    EXPECT_TRUE(music->samples.empty());
    EXPECT_GT(music->Length(), 20);

    AudioStream whole(music, 0), end(music, music->Length() - 0.5f);
    const std::vector<std::int16_t> start = whole.Read(false);
    std::size_t samples = start.size();
    for (std::size_t more; (more = whole.Read(false).size()) > 0;)
        samples += more;
    const float second = float(music->rate * music->channels);
    EXPECT_NEAR(float(samples) / second, music->Length(), 0.1f);
    EXPECT_NEAR(float(end.Read(true).size()) / second, 0.5f, 0.1f);
    // A looping read stops at the end of the music, and the next one starts over, so it equals the
    // first piece of the other stream.
    EXPECT_EQ(end.Read(true), start);
    EXPECT_TRUE(end.Read(false).size() > 0);

    EXPECT_FALSE(AudioClip::KeepPacked(std::vector<std::byte>(300'000)));
}
}
