#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Starts a splash on the water where its object is.
class WaterSplashCreator : public engine::Component
{
protected:
    void OnStart() override;
};
}
