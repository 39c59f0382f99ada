#pragma once

#include "traffic/town/RoadPoint.h"

#include <optional>

namespace Trevalo::Traffic_v2
{
/// What a traffic rule says about the driver. All times below are mission time in seconds. A rewind turns that back; no pause then lasts
/// longer than if it had begun at that moment.
enum class Verdict
{
    None,
    Bonus,
    Penalty,
};

/// Minimum time before the same fault counts again.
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

/// A driver who turns has to use that side's indicator alone. Driving straight on needs no indicator, and earns nothing.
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
    float fastSince = 0; ///< when the speeding began; after a penalty, when speeding counts again
    float nextReward = 0;
};

struct BrakeRule
{
    float safeSpeed = 2;     ///< km/h, up to which braking doesn't count
    float nextPenalty = 2;   ///< seconds
    bool isConstant = false; ///< the allowed time follows the speed during braking
};

/// Limits how long the driver may brake without a pause.
class BrakeJudge
{
public:
    /// `allowed(speed)` returns seconds.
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

    float since = 0; ///< when braking began; after a penalty, when braking counts again
    std::optional<float> limit;
    float used = 0;
};
}
