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

/// Along and about the world's axes.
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

/// Makes its object, with all colliders at and below it that have no nearer body, move by forces. The object's transform
/// is the true pose inside physics steps; between them it is shown on its way between the last two.
class RigidBody : public Component
{
public:
    RigidBody();
    ~RigidBody() override;

    Event<> RestEnded; ///< told in the step in which it happens

    static void Describe(Fields<RigidBody>& fields);
    static void DescribeState(StateFields<RigidBody>& state);

    float Mass() const { return mass; }
    void SetMass(float kilograms);
    float Drag() const { return drag; }
    void SetDrag(float value) { drag = value; } ///< the share of its speed that it loses in a second
    float AngularDrag() const { return angularDrag; }
    void SetAngularDrag(float value) { angularDrag = value; }
    float Friction() const { return friction; }
    void SetFriction(float value); ///< 0 slides along whatever it touches; what both have is multiplied
    float MaxAngularSpeed() const { return maxAngularSpeed; }
    void SetMaxAngularSpeed(float value) { maxAngularSpeed = value; } ///< radians per second

    /// These three follow from the colliders until they are set. All in the object's axes, unscaled.
    Vector3 CenterOfMass() const;
    void SetCenterOfMass(const Vector3& value);
    void ResetCenterOfMass();
    Vector3 InertiaTensor() const; ///< about the axes that InertiaRotation turns to
    void SetInertiaTensor(const Vector3& value);
    Quaternion InertiaRotation() const;
    void SetInertiaRotation(const Quaternion& value);
    Vector3 WorldCenterOfMass() const;

    /// The true pose, also between steps. Writing it moves the object.
    Vector3 Position() const;
    void SetPosition(const Vector3& value);
    Quaternion Rotation() const;
    void SetRotation(const Quaternion& value);

    Vector3 Velocity() const;
    void SetVelocity(const Vector3& value);
    Vector3 AngularVelocity() const; ///< radians per second about the world's axes
    void SetAngularVelocity(const Vector3& value);
    Vector3 VelocityAt(const Vector3& worldPoint) const;

    /// Moved by its transform alone; pushes others.
    bool IsKinematic() const { return kinematic; }
    void SetKinematic(bool value);
    bool UsesGravity() const { return gravity; }
    void SetUsesGravity(bool value);
    void SetInterpolated(bool value) { interpolated = value; }
    /// Never passes through thin things, however fast.
    bool IsContinuous() const { return continuous; }
    void SetContinuous(bool value);
    /// When off, it touches nothing and triggers don't notice it; queries do.
    bool DetectsCollisions() const { return detectsCollisions; }
    void SetDetectsCollisions(bool value);
    Freeze Frozen() const { return frozen; }
    void SetFrozen(Freeze axes);

    void Sleep();
    void Wake();
    bool IsSleeping() const;
    /// Asleep for good: it stays as it is until RestEnded.
    bool IsAtRest() const;

    /// They add up until the next solving.
    void AddForce(const Vector3& force, ForceMode mode = ForceMode::Force);
    void AddForceAt(const Vector3& force, const Vector3& worldPoint, ForceMode mode = ForceMode::Force);
    /// Away from there, weaker with the distance and nothing beyond the radius; `lift` metres lower, so that it is thrown up.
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

    /// What the solver works with, up to date with the transform; null while the body takes no part.
    Body* Current() const;

    std::unique_ptr<Body> body;
    float mass = 1;
    float drag = 0;
    float angularDrag = 0.05f;
    float friction = 0.775f; ///< two such make 0.6
    float maxAngularSpeed = 7;
    std::optional<Vector3> centerOfMass;
    std::optional<Vector3> inertiaTensor;
    std::optional<Quaternion> inertiaRotation;
    Vector3 velocity; ///< for when it comes to life
    Vector3 angularVelocity;
    Freeze frozen = Freeze::None;
    bool kinematic = false;
    bool gravity = true;
    bool interpolated = true;
    bool continuous = false;
    bool detectsCollisions = true;
};
}
