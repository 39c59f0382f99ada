#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Keeps the light that casts a vehicle's shadow high above it, however the vehicle leans.
class BlobShadowController : public engine::Component
{
protected:
    void OnUpdate() override;
};
}
