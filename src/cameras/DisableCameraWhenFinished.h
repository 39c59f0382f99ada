#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Enables the camera on its object from the level's load until the result appears.
class DisableCameraWhenFinished : public engine::Component
{
protected:
    void OnStart() override;
};
}
