#include "AudioMixer.h"

#include "AudioSource.h"
#include "engine/object/World.h"

namespace engine
{
namespace
{
constexpr float longestFrame = 0.1f; ///< seconds; a longer frame was spent loading, and sounds that began in it haven't been heard yet
}

void AudioMixer::OnAnimate()
{
    const float seconds = std::min(GameTime().RealDelta(), longestFrame);
    for (const Handle<AudioSource>& source : World::Current().FindAll<AudioSource>())
        if (!source->voices.empty())
            source->Advance(seconds, paused);
}
}
