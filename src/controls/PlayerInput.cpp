/*
 * The constructor hands the engine's input to DefineDrivingInput; after that, the getters look up
 * their axis by name at each call and keep no value of their own.
 */
#include "PlayerInput.h"

#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "vehicles/car/DrivingInput.h"

namespace Trevalo
{
PlayerInput::PlayerInput() { DefineDrivingInput(engine::Input()); }

PlayerInput& PlayerInput::Instance() { return engine::World::Current().Get<PlayerInput>(); }

float PlayerInput::Steer() const { return engine::Input().Axis("Horizontal"); }
float PlayerInput::Throttle() const { return engine::Input().Axis("Throttle"); }
float PlayerInput::Brakes() const { return engine::Input().Axis("Brake"); }
float PlayerInput::HandBrake() const { return engine::Input().Axis("Handbrake"); }
}
