#pragma once

#include "engine/object/EnumNames.h"

namespace Trevalo
{
/// Sounds that the game plays by name. The AudioManager knows their files.
enum class Sound
{
    Default = 0, ///< silence
    Button = 1,
    Proximity = 2,
    Star1 = 3,
    Star2 = 4,
    Star3 = 5,
    Star4 = 6,
    Fail = 7,
    Highscore = 8,
    Unlock = 9,
    EngineStart = 10,
    EngineStop = 11,
    Bong = 12,
    Lowscore = 13,
    Vroom = 15,
};
void Describe(engine::Names<Sound>& names);
}
