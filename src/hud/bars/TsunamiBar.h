#pragma once

#include "engine/object/Component.h"

namespace engine
{
class AudioClip;
class AudioSource;
}

namespace Trevalo
{
/// Shows a flood that rises as time runs out. Replaces the clock in levels with a flood.
class TsunamiBar : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> bar;       ///< scales from its left end
    engine::Handle<engine::SceneObject> timeValue; ///< the clock that the bar replaces
    std::vector<std::shared_ptr<engine::AudioClip>> screamSounds;
    engine::Handle<engine::AudioSource> audioSource;
    float amoutOfScreamsPerLevel = 4; ///< one scream is heard, when 1 / this of the time is left

    static void Describe(engine::Fields<TsunamiBar>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void Show(bool isFlood);
    void Scream();

    bool rises = false;
    float left = 1; ///< fraction of the time limit
    float nextScream = 0;
};
}
