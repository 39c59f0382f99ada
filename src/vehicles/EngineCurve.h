#pragma once

#include <vector>

namespace Trevalo
{
inline constexpr float angularVelo2RPM = 9.549296f;
inline constexpr float RPM2angularVelo = 0.10471976f;
inline constexpr float KW2CV = 1.359f;
inline constexpr float CV2KW = 0.7358f;

/// Two parabolas: from 0 up to the maximum torque, and down from there through the torque at maximum power.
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

/// Interpolates linearly between points in ascending order; 0 below the first point, and from the last one on.
float TorqueAt(const std::vector<TorquePoint>& points, float rpm);

/// Torque that an engine loses to its own friction.
struct EngineFriction
{
    float scale; ///< N·m at maxRPM
    float minRPM;
    float maxRPM;

    float At(float rpm) const;
};

/// Power in CV for a torque in N·m at `rpm`.
constexpr float PowerOf(float torque, float rpm) { return torque * rpm * RPM2angularVelo * 0.001f * KW2CV; }

/// Top of the last rising section of a curve, searched in steps of 1 rpm.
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
