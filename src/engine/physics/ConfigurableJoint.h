#pragma once

#include "Joint.h"

namespace engine
{
/// A joint's range of motion along or about one of its axes. The default locks the axis; low above high leaves it free.
struct JointLimit
{
    float low = 0; ///< metres, or degrees; about the y axis at most 90 either way
    float high = 0;

    static constexpr JointLimit Free() { return {1, -1}; }
    static void Describe(Fields<JointLimit>& fields);
};

/// Pulls a joint back to its initial pose.
struct JointDrive
{
    float spring = 0; ///< newtons per metre, or newton metres per radian
    float damper = 0;

    static void Describe(Fields<JointDrive>& fields);
};

/// A joint whose limits decide its type: a ball joint when all three rotations are free, a hinge when only turnX is.
class ConfigurableJoint : public Joint
{
public:
    // Read when the joint attaches to its bodies: set them before.
    Vector3 axis = Vector3::Right(); ///< the joint's x axis, local to this object
    JointLimit moveX, moveY, moveZ;
    JointLimit turnX, turnY, turnZ;
    JointDrive moveDrive;
    JointDrive turnDrive;

    static void Describe(Fields<ConfigurableJoint>& fields);

    /// Local to this object.
    const Vector3& Anchor() const { return anchor; }
    void SetAnchor(const Vector3& value);
    /// Local to the connected object, or in the world without one. Computed from Anchor() until it is set.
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
