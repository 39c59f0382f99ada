#pragma once

#include "engine/input/Key.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class ObserverCollider;

/// Enter, or another key, presses the button on or above its object, as a finger would: not while another window lies over it
/// or moves.
class EnterKey : public engine::Component
{
public:
    engine::Key key = engine::Key::Return;

    static void Describe(engine::Fields<EnterKey>& fields);

protected:
    void OnUpdate() override;
    void OnDisable() override { isPressed = false; }

private:
    bool IsInReach() const;

    bool isPressed = false;
};
}
