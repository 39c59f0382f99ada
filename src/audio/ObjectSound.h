#pragma once

#include "Sound.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Plays a sound of the game when it is told to.
class ObjectSound : public engine::Component
{
public:
    Sound sound = Sound::Default;

    static void Describe(engine::Fields<ObjectSound>& fields);

    virtual void Play();
};
}
