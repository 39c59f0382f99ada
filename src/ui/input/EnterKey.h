#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class ObserverCollider;

/// Enter presses the button on or above its object, as a finger would: not while another window lies over it or moves.
class EnterKey : public engine::Component
{
protected:
    void OnUpdate() override;
    void OnDisable() override { isPressed = false; }

private:
    bool IsInReach() const;

    bool isPressed = false;
};
}
