#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Frame;
}

namespace Trevalo
{
/// Lightens the button under the mouse. Belongs on the object of the touch dispatcher.
class MouseHover : public engine::Component
{
protected:
    void OnUpdate() override;

private:
    /// The frame of the button under the mouse, if there is a lighter picture for it.
    engine::Handle<engine::Frame> FindFace() const;

    engine::Handle<engine::Frame> lit;
};
}
