#pragma once

#include "engine/object/Component.h"

#include <memory>

namespace engine
{
class AudioClip;
class AudioSource;
}

namespace Trevalo
{
/// Plays clips chosen at random, on the audio source of its object.
class ObjectSoundManager : public engine::Component
{
public:
    std::vector<std::shared_ptr<engine::AudioClip>> clips;
    engine::Handle<engine::AudioSource> audioSource;

    static void Describe(engine::Fields<ObjectSoundManager>& fields);

    bool IsAudioPlaying() const;
    void SetNewAudioClip(); ///< at random
    void Play();
    void PlayAndChangeClip();

protected:
    void OnStart() override;

private:
    engine::Routine ChangeClipAfterClipEnd();
};
}
