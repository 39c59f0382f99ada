#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "mission/GameManager.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "vehicles/boats/BoatController.h"

#include <algorithm>
#include <cmath>

using namespace engine;

// Only files in content/ use this class.
namespace Trevalo
{
namespace
{
/// A stretch of the buoy line at the edge of the sea; its right axis points back to the harbour. Pushes a boat back at her centre and turns
/// her along the buoys. Its own collider is for drifting things: it would push at the gunwale and heel her.
class BuoyLine : public Component
{
public:
    float gap = 4;     ///< metres between hull and buoys at which the push begins
    float push = 2.2f; ///< m/s² for each metre beyond that
    float brake = 3;   ///< m/s² for each m/s of outward speed
    float turn = 2.4f; ///< rad/s² with the bow straight out to sea; turns to the side that the player steers to

    static void Describe(Fields<BuoyLine>& fields) { fields.Add<&BuoyLine::gap, &BuoyLine::push, &BuoyLine::brake, &BuoyLine::turn>(); }

protected:
    void OnPhysicsStep() override
    {
        const Handle<BoatController> boat = BoatController::Instance();
        if (!boat)
            return;
        RigidBody& body = *boat->Rigid();
        const Vector3 inside = Object().Right(), along = Object().Forward(), from = body.Position() - Position();
        const Vector3 bow = body.Rotation() * Vector3::Forward(), side = body.Rotation() * Vector3::Right();
        const float reach = (std::abs(Dot(bow, inside)) * boat->size.z + std::abs(Dot(side, inside)) * boat->size.x) / 2;
        const float over = reach + gap - Dot(from, inside);
        if (over <= 0 || std::abs(Dot(from, along)) > Get<BoxCollider>()->Size().z / 2)
            return;
        const float outwards = std::max(0.0f, -Dot(body.Velocity(), inside));
        body.AddForce(inside * (push * over + brake * outwards), ForceMode::Acceleration);
        const float seawards = -Dot(bow, inside);
        const float way =
            seawards > 0 && boat->Steer() != 0 ? boat->Steer() : Dot(bow, along); // at this speed the rudder alone wouldn't turn her
        body.AddTorque(Vector3::Up() * (turn * seawards * std::copysign(1.0f, way)), ForceMode::Acceleration);
        TellWhy();
    }

private:
    /// Repeated for as long as the boat is held back: without the message, her slowness at full throttle would look like a fault.
    static void TellWhy()
    {
        const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
        if (display && GameManager::Instance()->GameState() == GameState::Playing)
            display->DisplayMessage(MiscTexts::levelEndZoneWarning, {.style = MessageStyle::Warning, .duration = 2});
    }
};
const Registered<BuoyLine> registered;
}
}
