/*
 * Judges driving from plain values and mission time, without access to the scene. The two
 * crossroad functions keep no state; Interval, SpeedJudge and BrakeJudge remember moments in time
 * and first pull back those that a rewind has left too far ahead.
 */
#include "DrivingRules.h"

#include "engine/math/Approach.h"

#include <algorithm>

namespace Trevalo::Traffic_v2
{
namespace
{
// The value counts quarter turns anticlockwise from the side entered: from side 3 to side 0 is (0
// - 3 + 4) % 4 = 1, a right turn.
enum class Way
{
    Back,
    Right,
    Straight,
    Left,
};

/// The values of CrossroadSide run anticlockwise.
Way WayOf(CrossroadSide entered, CrossroadSide left) { return Way((int(left) - int(entered) + 4) % 4); }
}

bool Interval::IsOver(float time, float length)
{
    // With an end of 52 and a length of 2, a rewind to second 30 moves the end to 32.
    end = std::min(end, time + length);
    return time >= end;
}

Verdict JudgeBlinkers(CrossroadSide entered, CrossroadSide left, Lamps on)
{
    const Way way = WayOf(entered, left);
    if ((way == Way::Left && on.left && !on.right) || (way == Way::Right && on.right && !on.left))
        return Verdict::Bonus;
    return way == Way::Straight && !on.left && !on.right ? Verdict::None : Verdict::Penalty;
}

Verdict JudgeLights(CrossroadSide entered, CrossroadSide left, std::optional<bool> onRed)
{
    if (onRed == false || WayOf(entered, left) == Way::Right)
        return Verdict::Bonus;
    // False was handled above, so a value here means red.
    return onRed ? Verdict::Penalty : Verdict::None;
}

Verdict SpeedJudge::Judge(float time, float speed, float limit, const SpeedRule& rule)
{
    fastSince = std::min(fastSince, time + rule.nextPenalty);
    nextReward = std::min(nextReward, time + rule.nextReward);
    if (speed > limit)
    {
        if (speed <= limit + rule.tolerance)
            return Verdict::None;
        nextReward = time + rule.nextReward;
        if (time < fastSince + rule.allowedTime)
            return Verdict::None;
        // Speeding from second 10 costs at 11, then at 17 by default.
        fastSince = time + rule.nextPenalty;
        return Verdict::Penalty;
    }
    // Slowing down briefly doesn't shorten the pause after a penalty.
    fastSince = std::max(fastSince, time);
    if (speed < 1)
        nextReward = time + rule.nextReward;
    if (rule.nextReward <= 0 || nextReward > time || speed <= 3)
        return Verdict::None;
    nextReward = time + rule.nextReward;
    return Verdict::Bonus;
}

Verdict BrakeJudge::Rest(float time, const BrakeRule& rule)
{
    since = std::min(since, time + rule.nextPenalty);
    // While the pause after a penalty lasts, the used fraction stays.
    if (since < time)
    {
        since = time;
        limit.reset();
        used = 0;
    }
    return Verdict::None;
}

Verdict BrakeJudge::Count(float time, const BrakeRule& rule)
{
    since = std::min(since, time + rule.nextPenalty);
    // Judge must have set the limit. A limit of 0 would divide by zero.
    used = *limit > 0 ? engine::Clamp01((time - since) / *limit) : time >= since ? 1.0f : 0.0f;
    if (time < since + *limit)
        return Verdict::None;
    since = time + rule.nextPenalty;
    return Verdict::Penalty;
}
}
