#pragma once

#include "engine/math/Vector3.h"

namespace Trevalo
{
/// Strength of a collision, 0 to 1: highest from 10 m/s on, lowest when the objects only graze each other.
float CrashStrength(const engine::Vector3& relativeVelocity, const engine::Vector3& normal);

/// Volume of two objects scraping, loudest when they slide along each other. A larger `factor` makes it quieter.
float ScrapeVolume(const engine::Vector3& relativeVelocity, const engine::Vector3& normal, float factor, float volume);

/// Volume of a skidding tyre; `slipVelo` in m/s.
float SkidVolume(float slipVelo, float most);
}
