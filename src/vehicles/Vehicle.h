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
    std::string placementTag = "TruckPlacement"; ///< tag of the parking zones that it reacts to
    bool cancollide = true;                      ///< false: collisions are ignored
    bool staysAtStop = false;                    ///< at a stop of the route, where holding the brake doesn't drive it backwards

    engine::Event<engine::SceneObject&> CheckpointTriggerEntered;
    engine::Event<engine::SceneObject&> EndGameTriggerEntered; ///< when the first collider of a parking zone is entered
    /// When the last collider of a parking zone or a checkpoint is left; the handle is empty if the zone itself is gone.
    engine::Event<const engine::Handle<engine::SceneObject>&> EndGameTriggerExited;
    engine::Event<const engine::Contact&> VehicleCollision;
    std::optional<FailureCause> CrashCause; ///< a more specific cause than that collision itself, if there is one

    static void Describe(engine::Fields<Vehicle>& fields);
    static void DescribeState(engine::StateFields<Vehicle>& state);

    virtual bool CanDrive() const { return canDrive; }
    virtual void SetCanDrive(bool value) { canDrive = value; }
    virtual bool ManualReverse() const { return manualReverse; }
    virtual void SetManualReverse(bool value) { manualReverse = value; }
    /// From now on, holding the brake at a standstill drives backwards. How this sets ManualReverse depends on the kind of vehicle.
    virtual void ReverseByBrake() { SetManualReverse(false); }
    /// Whether the brake is driving it backwards right now, so that the pedals have swapped roles.
    virtual bool IsReversing() const { return false; }
    virtual float SteeringSensitivity() const { return steeringSensitivity; }
    virtual void SetSteeringSensitivity(float value) { steeringSensitivity = value; }
    /// Whether a higher sensitivity makes it steer faster, not slower.
    virtual bool SensitivityTurnsFaster() const { return false; }
    /// Whether it faces the zone that it is in, give or take 100 degrees.
    virtual bool CorrectApproachAngle() const { return correctApproachAngle; }
    virtual void SetCorrectApproachAngle(bool value) { correctApproachAngle = value; }

    float Velocity() const { return velocity; } ///< metres per second, never negative
    void SetVelocity(float value) { velocity = value; }
    float DrivingDirection() const { return drivingDirection; } ///< metres per second forward; negative in reverse
    void SetDrivingDirection(float value) { drivingDirection = value; }

    engine::Handle<engine::RigidBody> Rigidbody();
    /// All sensors below the vehicle, including inactive ones, cached at the first call.
    const std::vector<engine::Handle<CarProximitySensor>>& Sensors();

    /// Freezes the vehicle and its trailers in place.
    virtual void StopEngine();
    virtual void StartEngine();
    bool IsFrozen() const { return isFrozen; }

    /// Whether it touches something immovable, which can last while crashes don't count.
    bool LeansOnSomething() const { return !leansOn.IsEmpty(); }
    /// True for loose objects, such as crates.
    static bool GivesWay(const engine::Contact& contact);

    /// Give or take 100 degrees.
    static bool Faces(const engine::SceneObject& part, const engine::SceneObject& zone);

    // Public because trailers pass on what they touch.
    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactEnd(const engine::Contact& contact) override;
    void OnTriggerEnter(engine::Collider& zone) override;
    void OnTriggerExit(engine::Collider& zone) override;

protected:
    void OnPhysicsStep() override;
    virtual void OnVehicleCollision(const engine::Contact& contact) { VehicleCollision.Raise(contact); }

private:
    /// Parking zones or checkpoints.
    struct ZoneKind
    {
        const char* routine;
        engine::Event<engine::SceneObject&>& entered;
        engine::TouchedColliders colliders; ///< the ones that the vehicle is in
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
