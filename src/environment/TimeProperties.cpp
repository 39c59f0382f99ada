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
    fields.Add("timeName", &TimeProperties::timeName)
        .Add("grad1", &TimeProperties::grad1)
        .Add("grad2", &TimeProperties::grad2)
        .Add("grad3", &TimeProperties::grad3)
        .Add("fogCol", &TimeProperties::fogCol)
        .Add("lightColor", &TimeProperties::lightColor)
        .Add("skybox", &TimeProperties::skybox)
        .Add("skyboxExposure", &TimeProperties::skyboxExposure);
}
}
