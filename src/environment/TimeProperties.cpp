/*
 * Registers the set of light, sky, haze and wetness values and lists its fields by name; it
 * computes nothing itself, as RealTimeManager reads the values and applies them.
 */
#include "TimeProperties.h"

#include "engine/render/Material.h"

namespace Trevalo
{
namespace
{
const engine::Registered<TimeProperties> registered;
}

void TimeProperties::Describe(engine::Fields<TimeProperties>& fields)
{
    fields.Add<&TimeProperties::timeName, &TimeProperties::grad1, &TimeProperties::grad2, &TimeProperties::grad3, &TimeProperties::fogCol,
               &TimeProperties::lightColor, &TimeProperties::skybox, &TimeProperties::skyboxExposure, &TimeProperties::hazeEnd,
               &TimeProperties::hazeMost, &TimeProperties::windows, &TimeProperties::isDark, &TimeProperties::wet>();
}
}
