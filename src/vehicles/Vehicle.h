#pragma once

#include "engine/object/Component.h"
#include "engine/physics/TouchedColliders.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
class CarProximitySensor;
enum class FailureCause;

/// The physics that drives a vehicle.
enum class KeltoVehicleType
{
    CAR = 0,
    BIKE = 1,
};
void Describe(engine::Names<KeltoVehicleType>& names);

/// Base of everything that the player drives. Measures its speed, notices parking zones, checkpoints and obstacles, and
/// can be frozen together with its trailers.
class Vehicle : public engine::Component
{
public:
    KeltoVehicleType vehicleType = KeltoVehicleType::CAR;
    std::string placementTag = "TruckPlacement"; ///< of the parking zones that it cares for
    bool cancollide = true;                      ///< off: obstacles are not told

    engine::Event<engine::SceneObject&> CheckpointTriggerEntered;
    engine::Event<engine::SceneObject&> EndGameTriggerEntered; ///< the first collider of a parking zone
    /// The last one, of a parking zone or a checkpoint; empty when the zone itself is gone.
    engine::Event<const engine::Handle<engine::SceneObject>&> EndGameTriggerExited;
    engine::Event<const engine::Contact&> VehicleCollision;
    std::optional<FailureCause> CrashCause; ///< of that collision, if there is more to say than that it was one

    static void Describe(engine::Fields<Vehicle>& fields);
    static void DescribeState(engine::StateFields<Vehicle>& state);

    virtual bool CanDrive() const { return canDrive; }
    virtual void SetCanDrive(bool value) { canDrive = value; }
    virtual bool ManualReverse() const { return manualReverse; }
    virtual void SetManualReverse(bool value) { manualReverse = value; }
    /// From now on the brake, held at a standstill, drives backwards. What that means for ManualReverse, each knows itself.
    virtual void ReverseByBrake() { SetManualReverse(false); }
    /// By the brake, at this moment: the pedals have changed places.
    virtual bool IsReversing() const { return false; }
    virtual float SteeringSensitivity() const { return steeringSensitivity; }
    virtual void SetSteeringSensitivity(float value) { steeringSensitivity = value; }
    /// Else more of it turns slower.
    virtual bool SensitivityTurnsFaster() const { return false; }
    /// Whether it faces the zone that it is in, give or take 100 degrees.
    virtual bool CorrectApproachAngle() const { return correctApproachAngle; }
    virtual void SetCorrectApproachAngle(bool value) { correctApproachAngle = value; }

    float Velocity() const { return velocity; } ///< metres per second, never negative
    void SetVelocity(float value) { velocity = value; }
    float DrivingDirection() const { return drivingDirection; } ///< metres per second forward; negative in reverse
    void SetDrivingDirection(float value) { drivingDirection = value; }

    engine::Handle<engine::RigidBody> Rigidbody();
    /// All below it, inactive ones too, as they were at the first call.
    const std::vector<engine::Handle<CarProximitySensor>>& Sensors();

    /// Freezes it and its trailers in place.
    virtual void StopEngine();
    virtual void StartEngine();
    bool IsFrozen() const { return isFrozen; }

    /// On what doesn't give way. Where crashes mean nothing for a while, it may stand so.
    bool LeansOnSomething() const { return !leansOn.IsEmpty(); }
    /// Loose things do, such as crates.
    static bool GivesWay(const engine::Contact& contact);

    /// Give or take 100 degrees.
    static bool Faces(const engine::SceneObject& part, const engine::SceneObject& zone);

    // Trailers pass on what they touch.
    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactEnd(const engine::Contact& contact) override;
    void OnTriggerEnter(engine::Collider& zone) override;
    void OnTriggerExit(engine::Collider& zone) override;

protected:
    void OnPhysicsStep() override;
    virtual void OnVehicleCollision(const engine::Contact& contact) { VehicleCollision.Raise(contact); }

private:
    /// Of parking zones or of checkpoints.
    struct ZoneKind
    {
        const char* routine;
        engine::Event<engine::SceneObject&>& entered;
        engine::TouchedColliders colliders; ///< that it is inside of
    };
    ZoneKind* KindOf(const engine::Collider& zone);
    engine::Routine CheckAgain(const ZoneKind* kind);
    void CheckApproach();
    void Leave(ZoneKind& kind, const engine::Handle<engine::SceneObject>& zone);
    void SetFrozen(bool frozen);

    ZoneKind endZone{"CheckAgain", EndGameTriggerEntered};
    ZoneKind checkpoint{"CheckpointAgain", CheckpointTriggerEntered};
    engine::TouchedColliders leansOn;
    engine::Handle<engine::SceneObject> carParkingZoneTransform; ///< the zone entered last
    engine::Handle<engine::RigidBody> rigidbodyThis;
    std::vector<engine::Handle<CarProximitySensor>> sensors;
    float velocity = 0;
    float drivingDirection = 0;
    float steeringSensitivity = 0;
    bool isFrozen = false;
    bool canDrive = true;
    bool manualReverse = false;
    bool correctApproachAngle = false;
};
}
