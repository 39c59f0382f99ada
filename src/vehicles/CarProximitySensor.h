#pragma once

#include "RelativeCameraPosition.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Marks a place at a vehicle for cameras to start from.
class CarProximitySensor : public engine::Component
{
public:
    RelativeCameraPosition relativePosition{};

    static void Describe(engine::Fields<CarProximitySensor>& fields) { fields.Add<&CarProximitySensor::relativePosition>(); }
};
}
