#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Lets water splash where its object is.
class WaterSplashCreator : public engine::Component
{
protected:
    void OnStart() override;
};
}
