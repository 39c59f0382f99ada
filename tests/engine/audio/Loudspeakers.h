#pragma once

#include "engine/audio/AudioOutput.h"

#include <AL/alext.h>

#include <vector>

namespace engine
{
/// Captures the audio output, however fast the world runs.
class Loudspeakers
{
public:
    static constexpr int rate = 44100;

    /// Call after each frame with the frame's length. Returns interleaved left and right samples.
    std::vector<float> Hear(float seconds)
    {
        output.OnDraw();
        std::vector<float> samples(std::size_t(seconds * rate + 0.5f) * 2);
        Function<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT")(device, samples.data(), ALCsizei(samples.size() / 2));
        return samples;
    }

private:
    template <class T>
    static T Function(const char* name)
    {
        return reinterpret_cast<T>(alcGetProcAddress(nullptr, name));
    }

    ALCdevice* device = Function<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
    AudioOutput output{device, {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, rate}};
};
}
