#pragma once

#include "engine/object/Component.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/TouchedColliders.h"

namespace Trevalo
{
/// Towed by the player's vehicle. Cares for its own parking zones, and passes on whatever else it touches: that counts as if
/// the vehicle did.
class Trailer : public engine::Component
{
public:
    std::string placementTag = "TrailerPlacement";
    std::string carPlacementTag = "TruckPlacement"; ///< of zones that are the vehicle's alone
    int index = 0;                                  ///< in towing order
    bool CorrectApproachAngle = false;              ///< it faces the zone that it is in

    engine::Event<engine::SceneObject&> EndGameTriggerEntered; ///< it is in its parking zone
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
