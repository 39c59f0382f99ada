/*
 * Hands its sound to the AudioManager by name, using no audio source of its own.
 */
#include "ObjectSound.h"

#include "AudioManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ObjectSound> registered;
}

void ObjectSound::Describe(engine::Fields<ObjectSound>& fields) { fields.Add<&ObjectSound::sound>(); }

void ObjectSound::Play() { AudioManager::Announce(sound); }
}
