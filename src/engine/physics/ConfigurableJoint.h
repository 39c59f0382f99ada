#pragma once

#include "Joint.h"

namespace engine
{
/// How far a joint gives way along or about one of its axes. The default holds fast; low above high leaves it free.
struct JointLimit
{
    float low = 0; ///< metres, or degrees; about y not beyond 90
    float high = 0;

    static constexpr JointLimit Free() { return {1, -1}; }
    static void Describe(Fields<JointLimit>& fields);
};

/// Pulls a joint back to where it began.
struct JointDrive
{
    float spring = 0; ///< newtons a metre, or newton metres a radian
    float damper = 0;

    static void Describe(Fields<JointDrive>& fields);
};

/// A joint of any kind, by what it lets its own object do: a ball when the three turns are free, a hinge when only the
/// one about its axis is.
class ConfigurableJoint : public Joint
{
public:
    // These count from when the joint takes hold of its bodies.
    Vector3 axis = Vector3::Right(); ///< the joint's x axis, in the own object
    JointLimit moveX, moveY, moveZ;
    JointLimit turnX, turnY, turnZ;
    JointDrive moveDrive;
    JointDrive turnDrive;

    static void Describe(Fields<ConfigurableJoint>& fields);

    /// In the own object.
    const Vector3& Anchor() const { return anchor; }
    void SetAnchor(const Vector3& value);
    /// In the connected object, or the world. Follows from the own anchor until it is set.
    Vector3 ConnectedAnchor() const { return connectedAnchor; }
    void SetConnectedAnchor(const Vector3& value);

private:
    void Configure(btGeneric6DofSpring2Constraint& constraint) const override;
    Pose OwnPlace() const override { return {anchor, Quaternion::FromTo(Vector3::Right(), axis)}; }
    Vector3 OtherAnchor(const Vector3& now) const override { return automaticAnchor ? connectedAnchor = now : connectedAnchor; }

    Vector3 anchor;
    mutable Vector3 connectedAnchor;
    bool automaticAnchor = true;
};
}
