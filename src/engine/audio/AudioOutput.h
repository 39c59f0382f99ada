#pragma once

#include "engine/object/System.h"

#include <AL/alc.h>

#include <memory>
#include <vector>

namespace engine
{
/// Makes the sounds of the world heard. The program makes one; without a sound device it does nothing. When headphones are pulled
/// out it goes on over what there is instead. A volume that leaps is followed within a tenth of a second.
class AudioOutput : public System
{
public:
    AudioOutput(); ///< over the loudspeakers
    /// Over another device, which it closes; `attributes` are those of its context, in pairs.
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
