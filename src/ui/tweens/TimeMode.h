#pragma once

#include "engine/object/EnumNames.h"

namespace AnimationContainers
{
/// The clock that a tween runs on. Game time stands still at time scale 0.
enum class TimeMode
{
    RealTime = 0,
    GameTime = 1,
};
void Describe(engine::Names<TimeMode>& names);

float Now(TimeMode mode);
}
