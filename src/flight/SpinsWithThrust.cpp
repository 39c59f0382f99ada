/*
 * Spins an object about its z axis with the player's thrust, and can hide it below a threshold.
 */
#include "SpinsWithThrust.h"

#include "FlightManager.h"
#include "engine/render/Renderer.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SpinsWithThrust> registered;
constexpr float idle = 0.2f;
}

void SpinsWithThrust::Describe(Fields<SpinsWithThrust>& fields) { fields.Add<&SpinsWithThrust::fastest, &SpinsWithThrust::shownFrom>(); }

void SpinsWithThrust::OnUpdate()
{
    const Handle<FlightManager> flight = FlightManager::Instance();
    // The largest value wins, so the propeller keeps turning at 20% with no throttle, and without
    // a FlightManager too.
    const float thrust = std::max({idle, flight ? flight->airplane_speedRelativeToMax() : 0, PlayerInput::Instance().Throttle()});
    Object().Turn({0, 0, fastest * thrust * GameTime().Delta()});
    if (shownFrom > 0)
        Get<Renderer>()->SetEnabled(thrust > shownFrom);
}
}
