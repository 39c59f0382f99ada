#pragma once

#include "traffic/town/RoadPoint.h"

#include <optional>

namespace Trevalo::Traffic_v2
{
/// The rules of the road, as functions of what a driver does. All times are those of the run, in seconds. A rewind turns it
/// back: then nobody waits longer than he would have from there on.
enum class Verdict
{
    None,
    Bonus,
    Penalty,
};

/// Lets a fault count again only after a while.
class Interval
{
public:
    bool IsOver(float time, float length);
    void Begin(float time, float length) { end = time + length; }

private:
    float end = 0;
};

struct Lamps
{
    bool left = false;
    bool right = false;
};

/// Who turns shows it, with that lamp alone. Who drives straight on shows nothing, and earns nothing.
Verdict JudgeBlinkers(CrossroadSide entered, CrossroadSide left, Lamps on);
/// `onRed` is unknown where there are no lights. Turning right is allowed on red.
Verdict JudgeLights(CrossroadSide entered, CrossroadSide left, std::optional<bool> onRed);

/// In km/h and seconds.
struct SpeedRule
{
    float tolerance = 5;
    float allowedTime = 1;
    float nextPenalty = 5;
    float nextReward = 5; ///< 0: good driving earns nothing
};

class SpeedJudge
{
public:
    Verdict Judge(float time, float speed, float limit, const SpeedRule& rule);

private:
    float fastSince = 0; ///< or, after a penalty, from when on it counts again
    float nextReward = 0;
};

struct BrakeRule
{
    float safeSpeed = 2;     ///< km/h, up to which nobody minds
    float nextPenalty = 2;   ///< seconds
    bool isConstant = false; ///< the allowed time follows the speed while one brakes
};

/// How long one may brake without a break.
class BrakeJudge
{
public:
    /// `AllowedTime(speed)` in seconds.
    template <class AllowedTime>
    Verdict Judge(float time, float speed, bool isBraking, const BrakeRule& rule, AllowedTime allowed)
    {
        if (!isBraking || speed <= rule.safeSpeed)
            return Rest(time, rule);
        if (rule.isConstant || !limit)
            limit = allowed(speed);
        return Count(time, rule);
    }
    float Used() const { return used; } ///< of the allowed time, 0 to 1

private:
    Verdict Rest(float time, const BrakeRule& rule);
    Verdict Count(float time, const BrakeRule& rule);

    float since = 0; ///< or the end of the pause after a penalty
    std::optional<float> limit;
    float used = 0;
};
}
