#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Frame;
}

namespace Trevalo
{
/// Lightens the button under the mouse. Stands beside the dispatcher of the touches.
class MouseHover : public engine::Component
{
protected:
    void OnUpdate() override;

private:
    /// Of the button under the mouse, if it has a lighter one.
    engine::Handle<engine::Frame> FindFace() const;

    engine::Handle<engine::Frame> lit;
};
}
