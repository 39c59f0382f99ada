/*
 * Checks what is finally heard, from the sources through the mixer to the rendered samples. The
 * fixture gives a world with one looping tone, and After() runs it frame by frame, letting the
 * loudspeakers render after each frame. The tests change volume, pause or position between such
 * runs and compare the loudness of the last frame with an earlier one.
 */
#include "Loudspeakers.h"

#include "engine/TestWorld.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/ResourceStore.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

namespace engine
{
namespace
{
class AudioOutputTest : public testing::Test
{
protected:
    static constexpr int rate = Loudspeakers::rate;

    // Declared before the source and the mixer, which are taken from it while the members are
    // initialised.
    TestWorld world;
    Loudspeakers loudspeakers;
    Handle<AudioSource> source = world.New<AudioSource>("source");
    AudioMixer& mixer = world.Get<AudioMixer>();
    float left = 0, right = 0; ///< loudness of the last frame

    AudioOutputTest()
    {
        source->clip = std::make_shared<AudioClip>();
        // One second holds 500 whole waves, so the loop has no jump at its seam.
        for (int i = 0; i < rate; ++i)
            source->clip->samples.push_back(std::int16_t(16000 * std::sin(2 * std::numbers::pi * 500 * i / rate)));
        source->loop = true;
        source->is3D = false;
    }

    /// Runs for this long, and returns the loudness of both channels together in the last frame.
    float After(float seconds)
    {
        for (int frames = int(std::lround(seconds * 50)); frames > 0; --frames)
        {
            world.Frame();
            const std::vector<float> samples = loudspeakers.Hear(0.02f);
            left = right = 0;
            for (std::size_t i = 0; i < samples.size(); ++i)
                (i % 2 == 0 ? left : right) += samples[i] * samples[i];
        }
        // Root of the mean square: a frame of 0.02 s has 44100 / 50 = 882 samples per channel.
        left = std::sqrt(left * 50 / rate);
        right = std::sqrt(right * 50 / rate);
        return left + right;
    }
};
}

TEST_F(AudioOutputTest, AVolumeThatLeapsIsFollowedSoftly)
{
    source->volume = 0.2f;
    source->Play();
    const float soft = After(0.3f);
    ASSERT_GT(soft, 0);
    source->volume = 1;
    // After one frame the sound must still be below half of the new level, which is 5 times the
    // old one; five frames later it has arrived.
    EXPECT_LT(After(0.02f), 2.5f * soft);
    EXPECT_NEAR(After(0.1f), 5 * soft, 0.3f * soft);
    source->loop = false;
    source->Play(); // restarted: a crash sound is loudest at its beginning
    After(0.02f);
    EXPECT_GT(After(0.02f), 4.5f * soft);
}

TEST_F(AudioOutputTest, APauseEndsInSilenceAndWithoutABurst)
{
    source->Play();
    const float loud = After(0.3f);
    for (float volume = 1; volume > 0; volume -= 0.1f) // as the game fades out
    {
        mixer.SetVolume(volume);
        After(0.02f);
    }
    mixer.SetPaused(true);
    float last = After(0.02f);
    mixer.SetVolume(1); // the game restores the volume once paused
    for (int frame = 0; frame < 20; ++frame)
    {
        const float now = After(0.02f);
        // Neither the pause nor the volume restored during it may make any frame louder than the
        // one before.
        EXPECT_LE(now, last + 0.001f) << frame;
        last = now;
    }
    EXPECT_EQ(last, 0);
    mixer.SetPaused(false);
    EXPECT_NEAR(After(0.2f), loud, 0.05f * loud);
}

TEST_F(AudioOutputTest, MusicIsNotCutOff)
{
    source->clip = Resources().Load<AudioClip>("Audio/Music/menu");
    source->Play();
    const float loud = After(2);
    mixer.SetPaused(true);
    // Still audible 0.2 s into the pause and silent 0.8 s later: music fades out.
    EXPECT_GT(After(0.2f), 0.1f * loud);
    EXPECT_EQ(After(0.8f), 0);
}

TEST_F(AudioOutputTest, WhatStandsOnTheLeftIsHeardThere)
{
    const Handle<AudioListener> ears = world.New<AudioListener>("ears");
    source->is3D = true;
    source->Object().SetPosition({-1, 0, 0});
    source->Play();
    const float near = After(0.3f);
    EXPECT_GT(left, 2 * right);
    ears->isMirrored = true;
    After(0.3f);
    EXPECT_GT(right, 2 * left);
    source->Object().SetPosition({-10, 0, 0});
    // Comparable in spite of the mirroring, as After() adds up both channels.
    EXPECT_LT(After(0.3f), 0.2f * near);
}
}
