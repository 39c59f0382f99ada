/*
 * Turns velocities of contact into volumes for crashes, scrapes and skids, without keeping any
 * state.
 */
#include "VehicleSounds.h"

#include "engine/math/Approach.h"

using namespace engine;

namespace Trevalo
{
float CrashStrength(const Vector3& relativeVelocity, const Vector3& normal)
{
    const float headOn = std::abs(Dot(Normalized(relativeVelocity), normal));
    // At 5 m/s a head-on hit gives 0.5 * 1 = 0.5, a mere graze 0.5 * 0.3 = 0.15.
    return Clamp01(Length(relativeVelocity) * 0.1f) * Clamp01(headOn + 0.3f);
}

float ScrapeVolume(const Vector3& relativeVelocity, const Vector3& normal, float factor, float volume)
{
    const float along = 1 - std::abs(Dot(normal, Normalized(relativeVelocity)));
    return Clamp01(Length(relativeVelocity) / factor * along * volume);
}

float SkidVolume(float slipVelo, float most)
{
    const float volume = std::clamp(std::abs(slipVelo) * 0.00875f, 0.0f, most);
    // Slip below about 1.14 m/s gives silence.
    return volume > 0.01f ? volume : 0;
}
}
