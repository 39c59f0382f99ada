#pragma once

namespace Trevalo::Traffic_v2
{
/// Seconds. All crossings share them.
struct LightTimes
{
    float green = 10;
    float yellow = 4;
    float change = 2; ///< both directions have red, the next one with yellow

    float Total() const { return green + yellow + change; }
};

enum class LightPhase
{
    None = -1,
    Change = 0,
    Yellow = 1,
    Green = 2,
};

struct LightMoment
{
    LightPhase phase = LightPhase::None;
    bool isBottomAndTop = true; ///< true: the phase of these two sides; false: of the other two

    bool operator==(const LightMoment&) const = default;
};

/// The state of a crossing's lights at a mission time. `offset` is in seconds and sets the crossing apart from its neighbours. Without any
/// length the cycle has no phase.
LightMoment LightsAt(float elapsed, int offset, const LightTimes& times);
}
