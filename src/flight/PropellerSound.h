#pragma once

#include "engine/object/Fields.h"
#include "engine/object/Handle.h"

namespace engine
{
class AudioSource;
}

namespace Trevalo
{
/// Engine sound of an aircraft.
struct PropellerSound
{
    engine::Handle<engine::AudioSource> sound;
    float pitchMin = 0.5f;
    float pitchMax = 2;
    float pitchMultiplier = 0.8f; ///< pitch per unit of throttle

    static void Describe(engine::Fields<PropellerSound>& fields);
};
}
