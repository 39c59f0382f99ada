/*
 * Gives an engine's torque and friction at a speed, from rated figures or from measured points.
 */
#include "EngineCurve.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
constexpr float Square(float x) { return x * x; }
}

float RatedTorque::At(float rpm) const
{
    if (rpm < 0)
        return 0;
    // At half of maxTorqueRPM this is 1 - 0.25, so 75 % of the maximum.
    if (rpm < maxTorqueRPM)
        return maxTorque * (1 - Square(rpm / maxTorqueRPM - 1));
    // Torque is power in watts divided by angular speed.
    const float atMaxPower = 1000 * maxPower * CV2KW / (maxPowerRPM * RPM2angularVelo);
    return std::max(maxTorque - Square((rpm - maxTorqueRPM) / (maxPowerRPM - maxTorqueRPM)) * (maxTorque - atMaxPower), 0.0f);
}

float TorqueAt(const std::vector<TorquePoint>& points, float rpm)
{
    const auto after = std::ranges::find_if(points, [=](const TorquePoint& point) { return point.rpm > rpm; });
    // The first test also covers an empty list, and makes after[-1] valid below.
    if (after == points.begin() || after == points.end())
        return 0;
    const TorquePoint &from = after[-1], &to = *after;
    return from.torque + (to.torque - from.torque) * (rpm - from.rpm) / (to.rpm - from.rpm);
}

float EngineFriction::At(float rpm) const
{
    const float still = rpm >= minRPM ? 0.1f : 1 - 0.9f * rpm / minRPM; // below minRPM an engine struggles with its own compression
    // Reaches the full scale at maxRPM, as 0.1 + 0.9 is 1.
    return scale * (still + (1 - still) * rpm / maxRPM);
}
}
