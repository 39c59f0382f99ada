#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// The camera on its object shows the level from its load to the result.
class DisableCameraWhenFinished : public engine::Component
{
protected:
    void OnStart() override;
};
}
