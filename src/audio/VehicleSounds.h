#pragma once

#include "engine/math/Vector3.h"

namespace Trevalo
{
/// How strongly two things hit each other, 0 to 1: all of it from 10 m/s on, least when they only brush past.
float CrashStrength(const engine::Vector3& relativeVelocity, const engine::Vector3& normal);

/// Loudest when they slide along each other. `factor` makes it softer.
float ScrapeVolume(const engine::Vector3& relativeVelocity, const engine::Vector3& normal, float factor, float volume);

/// Of a tyre, by how fast it slides (m/s).
float SkidVolume(float slipVelo, float most);
}
