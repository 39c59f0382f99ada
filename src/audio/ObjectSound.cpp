#include "ObjectSound.h"

#include "engine/audio/AudioSource.h"

namespace Trevalo
{
void ObjectSound::Play()
{
    if (const engine::Handle<engine::AudioSource> source = Get<engine::AudioSource>())
        source->Play();
}
}
