#pragma once

#include "engine/input/Key.h"
#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

#include <optional>

namespace Trevalo
{
class ObserverCollider;

/// A pixel where a touch would press the button now; none while another window covers it, it is moving, or it is off the screen.
std::optional<engine::Vector3> PlaceToPress(const ObserverCollider& button);

/// Lets Enter, or another key, press the button on or above its object as a touch would. While another button is selected with the arrow
/// keys, Enter presses that one instead.
class EnterKey : public engine::Component
{
public:
    engine::Key key = engine::Key::Return;
    bool isKeptDown = false; ///< for keys that are held, like the throttle: the button doesn't wait for the key's release
    /// Shown on the button for some seconds after the key was pressed; only a second press in that time counts. For actions that can't be
    /// undone, on keys that players often press for other reasons.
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
