#pragma once

#include <vector>

namespace Trevalo
{
inline constexpr float angularVelo2RPM = 9.549296f;
inline constexpr float RPM2angularVelo = 0.10471976f;
inline constexpr float KW2CV = 1.359f;
inline constexpr float CV2KW = 0.7358f;

/// Two parabolas: from nothing up to the greatest torque, and down from it through the one that gives the greatest power.
struct RatedTorque
{
    float maxPower;    ///< CV
    float maxPowerRPM; ///< must differ from maxTorqueRPM
    float maxTorque;   ///< N·m
    float maxTorqueRPM;

    float At(float rpm) const;
};

/// A measured point of a torque curve.
struct TorquePoint
{
    float rpm;
    float torque; ///< N·m
};

/// Along the straight lines between the points, which ascend; nothing below the first, at the last and beyond.
float TorqueAt(const std::vector<TorquePoint>& points, float rpm);

/// What an engine loses by itself.
struct EngineFriction
{
    float scale; ///< N·m at maxRPM
    float minRPM;
    float maxRPM;

    float At(float rpm) const;
};

/// N·m at that speed, in CV.
constexpr float PowerOf(float torque, float rpm) { return torque * rpm * RPM2angularVelo * 0.001f * KW2CV; }

/// The top of the last rising stretch of a curve, looked for in whole steps of 1 rpm.
struct Peak
{
    float value = 0;
    float rpm = 0;
    bool found = false;
};
template <class Curve>
Peak FindPeak(float minRPM, float maxRPM, Curve curve)
{
    Peak peak;
    if (minRPM >= maxRPM)
        return peak;
    float before = curve(minRPM);
    for (float rpm = minRPM + 1;; ++rpm)
    {
        const float now = curve(rpm);
        if (now > before)
            peak = {now, rpm, true};
        if (!(rpm < maxRPM))
            return peak;
        before = now;
    }
}
}
