#pragma once

#include "engine/object/Event.h"

namespace Trevalo::Levels
{
/// The element that lets a level's time run down. So far only what it tells: no level has one.
class DownTimer
{
public:
    static inline engine::Event<bool> TsunamiAvailble; ///< whether its end is a flood
};
}
