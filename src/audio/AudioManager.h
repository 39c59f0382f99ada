#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// Music and sound of the whole game. So far: whether it is paused.
class AudioManager : public engine::Component
{
public:
    static engine::Handle<AudioManager> Instance() { return engine::World::Current().Find<AudioManager>(); }

    bool Pause() const { return paused; }
    void SetPause(bool value) { paused = value; }
    void PauseImmediate() { paused = true; }

private:
    bool paused = false;
};
}
