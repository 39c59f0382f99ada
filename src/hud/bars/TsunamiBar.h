#pragma once

#include "engine/object/Component.h"

namespace engine
{
class AudioClip;
class AudioSource;
}

namespace Trevalo
{
/// The water of a flood, rising while the time runs out. Takes the place of the time in levels with a flood.
class TsunamiBar : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> bar;       ///< its left end stays where it is
    engine::Handle<engine::SceneObject> timeValue; ///< what it takes the place of
    std::vector<std::shared_ptr<engine::AudioClip>> screamSounds;
    engine::Handle<engine::AudioSource> audioSource;
    float amoutOfScreamsPerLevel = 4; ///< the last one is never heard: then the time is up

    static void Describe(engine::Fields<TsunamiBar>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void Show(bool isFlood);
    void Scream();

    bool rises = false;
    float left = 1; ///< of the time
    float nextScream = 0;
};
}
