#pragma once

#include "engine/object/System.h"

#include <AL/alc.h>

#include <memory>
#include <vector>

namespace engine
{
/// Plays the world's sounds through OpenAL; does nothing without a sound device. When the device disappears, as when headphones are
/// unplugged, it switches to another. Volume changes are smoothed over a tenth of a second.
class AudioOutput : public System
{
public:
    AudioOutput(); ///< on the system's default device
    /// On the given device, which it closes at the end. `attributes` are those of the OpenAL context, in pairs.
    AudioOutput(ALCdevice* device, std::vector<int> attributes);
    ~AudioOutput() override;

    void OnDraw() override;

private:
    struct Device;

    void Use(ALCdevice* output, std::vector<int> attributes);
    void FindLostDevice();

    std::unique_ptr<Device> device;
    float nextSearch = 0;
};
}
