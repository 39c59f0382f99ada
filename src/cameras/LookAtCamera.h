#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Keeps its object facing the outside camera.
class LookAtCamera : public engine::Component
{
protected:
    void OnUpdate() override;
};
}
