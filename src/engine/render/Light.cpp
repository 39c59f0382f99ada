#include "Light.h"

namespace engine
{
namespace
{
const Registered<Light> registered;
}

void Light::Describe(Fields<Light>& fields)
{
    fields.Add("color", &Light::color).Add("intensity", &Light::intensity).Add("castsShadows", &Light::castsShadows);
}
}
