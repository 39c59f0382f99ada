#include "AudioMixer.h"

#include "AudioSource.h"
#include "engine/object/World.h"

namespace engine
{
void AudioMixer::OnAnimate()
{
    for (const Handle<AudioSource>& source : World::Current().FindAll<AudioSource>())
        if (!source->voices.empty())
            source->Advance(GameTime().RealDelta(), paused);
}
}
