#pragma once

#include "engine/object/System.h"

#include <memory>

namespace engine
{
/// Makes the sounds of the world heard. The program makes one; without a sound device it does nothing.
class AudioOutput : public System
{
public:
    AudioOutput();
    ~AudioOutput() override;

    void OnDraw() override;

private:
    struct Device;
    std::unique_ptr<Device> device;
};
}
