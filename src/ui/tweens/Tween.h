#pragma once

#include "TimeMode.h"
#include "engine/object/Routine.h"

#include <functional>

namespace AnimationContainers
{
/// The one tween behind all others: calls `apply` with the elapsed part of the duration, 0 first, once a frame, and with 1
/// when the time is over. A duration of 0 or less is over at once.
engine::Routine Tween(TimeMode clock, float duration, std::function<void(float part)> apply);
}
