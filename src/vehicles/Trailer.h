#pragma once

#include "engine/object/Component.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/TouchedColliders.h"

namespace Trevalo
{
/// Towed by the player's vehicle. Handles its own parking zones, and passes everything else that it touches on to the vehicle, as if that
/// had touched it.
class Trailer : public engine::Component
{
public:
    std::string placementTag = "TrailerPlacement";
    std::string carPlacementTag = "TruckPlacement"; ///< tag of zones that are only for the vehicle
    int index = 0;                                  ///< in towing order
    bool CorrectApproachAngle = false;              ///< it faces the zone that it is in

    engine::Event<engine::SceneObject&> EndGameTriggerEntered; ///< it has entered its parking zone
    engine::Event<const engine::Handle<engine::SceneObject>&> EndGameTriggerExited;

    static void Describe(engine::Fields<Trailer>& fields);

    engine::Handle<engine::RigidBody> Rigidbody() const { return Get<engine::RigidBody>(); }

protected:
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& zone) override;
    void OnTriggerExit(engine::Collider& zone) override;
    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactEnd(const engine::Contact& contact) override;

private:
    engine::Routine CheckAgain();
    void Leave(const engine::Handle<engine::SceneObject>& zone);

    engine::TouchedColliders zones;
    engine::Handle<engine::SceneObject> carParkingZoneTransform; ///< the zone entered first
};
}
