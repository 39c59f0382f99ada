#pragma once

#include "engine/input/Key.h"
#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

#include <optional>

namespace Trevalo
{
class ObserverCollider;

/// A pixel on which a finger would press it now: none while it lies under another window, moves, or is off the screen.
std::optional<engine::Vector3> PlaceToPress(const ObserverCollider& button);

/// Enter, or another key, presses the button on or above its object, as a finger would. While the player has chosen a button
/// with the arrow keys, Enter is for that one.
class EnterKey : public engine::Component
{
public:
    engine::Key key = engine::Key::Return;
    bool isKeptDown = false; ///< as the throttle is: it doesn't wait until the key is let go
    /// Stands on the button for some seconds after the key was pressed; only once more in that time presses it. For what can't be
    /// taken back, and a key that many press for something else.
    engine::Handle<engine::SceneObject> question;

    static void Describe(engine::Fields<EnterKey>& fields);

    bool IsInReach() const;

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    bool IsMeant() const;
    engine::Routine Ask();

    bool isPressed = false;
};
}
