#pragma once

#include "engine/object/Component.h"

#include <optional>

namespace engine
{
class Body;

enum class ForceMode
{
    Force,        ///< newtons, newton metres
    Acceleration, ///< the same for every mass
};

/// Blocks movement along and rotation about the world's axes.
enum class Freeze : unsigned
{
    None = 0,
    PositionX = 1,
    PositionY = 2,
    PositionZ = 4,
    RotationX = 8,
    RotationY = 16,
    RotationZ = 32,
    Position = 7,
    Rotation = 56,
    All = 63,
};
constexpr Freeze operator|(Freeze a, Freeze b) { return Freeze(unsigned(a) | unsigned(b)); }

/// Lets forces move its object, with all colliders on and below it that have no nearer body. During physics steps the object's transform is
/// the simulated pose; otherwise it is interpolated between the last two steps.
class RigidBody : public Component
{
public:
    RigidBody();
    ~RigidBody() override;

    Event<> RestEnded; ///< raised in a physics step, once IsAtRest() has become false

    static void Describe(Fields<RigidBody>& fields);
    static void DescribeState(StateFields<RigidBody>& state);

    float Mass() const { return mass; }
    void SetMass(float kilograms);
    float Drag() const { return drag; }
    void SetDrag(float value) { drag = value; } ///< the share of its speed that it loses in a second
    float AngularDrag() const { return angularDrag; }
    void SetAngularDrag(float value) { angularDrag = value; }
    float Friction() const { return friction; }
    void SetFriction(float value); ///< 0: none; the values of two touching bodies are multiplied
    float MaxAngularSpeed() const { return maxAngularSpeed; }
    void SetMaxAngularSpeed(float value) { maxAngularSpeed = value; } ///< radians per second

    /// These three are computed from the colliders until they are set. In the object's axes, but not scaled with it.
    Vector3 CenterOfMass() const;
    void SetCenterOfMass(const Vector3& value);
    void ResetCenterOfMass();
    Vector3 InertiaTensor() const; ///< about the axes that InertiaRotation turns to
    void SetInertiaTensor(const Vector3& value);
    Quaternion InertiaRotation() const;
    void SetInertiaRotation(const Quaternion& value);
    Vector3 WorldCenterOfMass() const;

    /// The simulated pose, not the interpolated one that the object has between steps. Setting it moves the object.
    Vector3 Position() const;
    void SetPosition(const Vector3& value);
    Quaternion Rotation() const;
    void SetRotation(const Quaternion& value);

    Vector3 Velocity() const;
    void SetVelocity(const Vector3& value);
    Vector3 AngularVelocity() const; ///< radians per second about the world's axes
    void SetAngularVelocity(const Vector3& value);
    Vector3 VelocityAt(const Vector3& worldPoint) const;

    /// A kinematic body is moved only by its transform, and pushes others.
    bool IsKinematic() const { return kinematic; }
    void SetKinematic(bool value);
    bool UsesGravity() const { return gravity; }
    void SetUsesGravity(bool value);
    void SetInterpolated(bool value) { interpolated = value; }
    /// Continuous collision detection, which keeps a fast body from passing through thin obstacles.
    bool IsContinuous() const { return continuous; }
    void SetContinuous(bool value);
    /// When false, the body collides with nothing and triggers ignore it, but queries still find it.
    bool DetectsCollisions() const { return detectsCollisions; }
    void SetDetectsCollisions(bool value);
    Freeze Frozen() const { return frozen; }
    void SetFrozen(Freeze axes);

    void Sleep();
    void Wake();
    bool IsSleeping() const;
    /// Asleep, and left out of physics steps until RestEnded.
    bool IsAtRest() const;

    /// Forces add up until the next physics step.
    void AddForce(const Vector3& force, ForceMode mode = ForceMode::Force);
    void AddForceAt(const Vector3& force, const Vector3& worldPoint, ForceMode mode = ForceMode::Force);
    /// Pushes the body away from `from`, less with distance and not at all beyond `radius`. The push comes from `lift` metres further down,
    /// which throws the body up.
    void AddExplosionForce(float force, const Vector3& from, float radius, float lift = 0);
    void AddTorque(const Vector3& torque, ForceMode mode = ForceMode::Force);
    void AddLocalTorque(const Vector3& torque, ForceMode mode = ForceMode::Force);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Body;
    friend class Fixture;
    friend class Joint;
    friend class WheelCollider;

    /// The solver's body, after applying pending changes of transforms; null while this component is disabled.
    Body* Current() const;

    std::unique_ptr<Body> body;
    float mass = 1;
    float drag = 0;
    float angularDrag = 0.05f;
    float friction = 0.775f; ///< two bodies with this value have a friction of 0.6
    float maxAngularSpeed = 7;
    std::optional<Vector3> centerOfMass;
    std::optional<Vector3> inertiaTensor;
    std::optional<Quaternion> inertiaRotation;
    Vector3 velocity; ///< set while disabled, and applied in OnEnable, like the next
    Vector3 angularVelocity;
    Freeze frozen = Freeze::None;
    bool kinematic = false;
    bool gravity = true;
    bool interpolated = true;
    bool continuous = false;
    bool detectsCollisions = true;
};
}
