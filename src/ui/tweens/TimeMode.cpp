/*
 * Looks up the current time on the game or the real clock, by mode.
 */
#include "TimeMode.h"

#include "engine/object/GameClock.h"

namespace AnimationContainers
{
void Describe(engine::Names<TimeMode>& names) { names.Add<TimeMode::RealTime, TimeMode::GameTime>(); }

float Now(TimeMode mode) { return mode == TimeMode::GameTime ? engine::GameTime().Now() : engine::GameTime().RealNow(); }
}
