/*
 * Switches the volume that pref names between valueOn and 0 by way of the AudioManager, and
 * changes nothing while there is no AudioManager.
 */
#include "AudioSwitchButtonCommand.h"

#include "audio/AudioManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<AudioSwitchButtonCommand> registered;
}

void AudioSwitchButtonCommand::Describe(engine::Fields<AudioSwitchButtonCommand>& fields)
{
    fields.Base<FloatPrefSwitchButtonCommand>().Add<&AudioSwitchButtonCommand::valueOn>();
}

void AudioSwitchButtonCommand::SetValue(bool value)
{
    if (const engine::Handle<AudioManager> audio = AudioManager::Instance())
        audio->ChangeVolume(pref, value ? valueOn : 0);
}
}
