#pragma once

#include "engine/object/Handle.h"
#include "engine/object/System.h"

#include <algorithm>

namespace engine
{
class AudioListener;

/// Volume and pause of all sounds. Also advances their playback time, by which they end.
class AudioMixer : public System
{
public:
    float Volume() const { return volume; }
    void SetVolume(float value) { volume = std::clamp(value, 0.0f, 1.0f); }
    bool IsPaused() const { return paused; }
    void SetPaused(bool value) { paused = value; }

    void OnAnimate() override;

private:
    float volume = 1;
    bool paused = false;
};
}
