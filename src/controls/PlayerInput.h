#pragma once

#include "engine/object/Event.h"

namespace Trevalo
{
/// What the player does, by name, from whichever control. So far from keys and the first pad alone.
class PlayerInput
{
public:
    enum class InputActions
    {
        GearUp = 0,
        GearDown = 1,
        Handbrake = 2,
        Engine = 3,
    };

    engine::Event<InputActions> ActionInputRegistered; ///< from the gear stick

    PlayerInput();
    static PlayerInput& Instance();

    float Steer() const; ///< −1 left to 1 right
    float Throttle() const;
    float Brakes() const;
    float HandBrake() const;
    bool Engine() const { return false; } ///< no control starts the engine

    /// Left and right have changed places, as in a mirrored view.
    bool ReverseSteering() const { return reverseSteering; }
    void SetReverseSteering(bool value) { reverseSteering = value; }

    void GearUp() { ActionInputRegistered.Raise(InputActions::GearUp); }
    void GearDown() { ActionInputRegistered.Raise(InputActions::GearDown); }

private:
    bool reverseSteering = false;
};
}
