#pragma once

namespace Trevalo::Traffic_v2
{
/// Seconds. All crossings share them.
struct LightTimes
{
    float green = 10;
    float yellow = 4;
    float change = 2; ///< both directions have red, and the next one sees that its green is near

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
    bool isBottomAndTop = true; ///< whose cycle it is: theirs, or that of the other two sides

    bool operator==(const LightMoment&) const = default;
};

/// A crossing's cycle follows the clock of the mission, a few seconds off its neighbours'. A cycle without length has none.
LightMoment LightsAt(float elapsed, int offset, const LightTimes& times);
}
