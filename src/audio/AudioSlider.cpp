/*
 * Stores full volume for a preference that has no value yet, and passes each change of the slider
 * on to the AudioManager as a volume.
 */
#include "AudioSlider.h"

#include "AudioManager.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/math/Approach.h"

using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const engine::Registered<AudioSlider> registered;
}

void AudioSlider::Describe(engine::Fields<AudioSlider>& fields)
{
    fields.Base<PrefSlider>().Add<&AudioSlider::minSensitivity, &AudioSlider::maxSensitivity>();
}

void AudioSlider::OnStart()
{
    // The default volume is full; PrefSlider alone would start in the middle and halve it.
    RemotePrefsAgent::SetFloat(pref, RemotePrefsAgent::GetFloat(pref, 1));
    PrefSlider::OnStart();
}

void AudioSlider::UpdatePrefValue(float value)
{
    PrefSlider::UpdatePrefValue(value);
    // Maps 0 to 1 onto the two volumes: with ends of 0 and 0.5, a value of 0.5 gives 0.25.
    if (const engine::Handle<AudioManager> audio = AudioManager::Instance())
        audio->ChangeVolume(pref, engine::LerpUnclamped(minSensitivity, maxSensitivity, value));
}
}
