/*
 * Registers the light component and names the fields it can be described by.
 */
#include "Light.h"

namespace engine
{
namespace
{
const Registered<Light> registered;
}

void Light::Describe(Fields<Light>& fields) { fields.Add<&Light::color, &Light::intensity, &Light::castsShadows>(); }
}
