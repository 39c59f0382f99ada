/*
 * Puts a random clip on the source at the start, and after PlayAndChangeClip() another one once
 * the source has fallen silent.
 */
#include "ObjectSoundManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Random.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ObjectSoundManager> registered;
}

void ObjectSoundManager::Describe(engine::Fields<ObjectSoundManager>& fields) { fields.Add<&ObjectSoundManager::clips>(); }

void ObjectSoundManager::OnStart()
{
    audioSource = Get<engine::AudioSource>();
    SetNewAudioClip();
}

bool ObjectSoundManager::IsAudioPlaying() const { return audioSource && audioSource->IsPlaying(); }

void ObjectSoundManager::SetNewAudioClip()
{
    // Without clips the source keeps the one it has. The same clip can be drawn twice in a row.
    if (audioSource && !clips.empty())
        audioSource->clip = clips[std::size_t(engine::Random().Int(0, int(clips.size())))];
}

void ObjectSoundManager::Play()
{
    if (audioSource)
        audioSource->Play();
}

void ObjectSoundManager::PlayAndChangeClip()
{
    Play();
    StartRoutine(ChangeClipAfterClipEnd());
}

engine::Routine ObjectSoundManager::ChangeClipAfterClipEnd()
{
    // Waits so that the clip being heard isn't replaced; if nothing plays, the change comes at
    // once.
    while (IsAudioPlaying())
        co_await engine::PhysicsStep();
    SetNewAudioClip();
}
}
