#pragma once

#include "RelativeCameraPosition.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Marks a point on a vehicle from which cameras start.
class CarProximitySensor : public engine::Component
{
public:
    RelativeCameraPosition relativePosition{};

    static void Describe(engine::Fields<CarProximitySensor>& fields) { fields.Add<&CarProximitySensor::relativePosition>(); }
};
}
