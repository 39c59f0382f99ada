#pragma once

#include "Joint.h"

namespace engine
{
/// The limit of a ball joint's rotation in one direction.
struct SoftJointLimit
{
    float limit = 0; ///< degrees
    float bounciness = 0;
    float contactDistance = 0; ///< not used by the solver, only stored in vehicle setups
};

/// Makes a joint limit springy. With both values at 0 the limit is hard.
struct JointLimitSpring
{
    float spring = 0; ///< newton metres per radian
    float damper = 0;
};

/// A ball joint, such as a trailer's hitch: it twists about one axis and swings about the two others, each within limits.
class CharacterJoint : public Joint
{
public:
    struct Settings
    {
        Vector3 anchor;                  ///< local to this object
        Vector3 axis = Vector3::Right(); ///< twist axis, local to this object
        Vector3 swingAxis = Vector3::Up();
        bool autoConfigureConnectedAnchor = true; ///< computes connectedAnchor from this object's anchor
        Vector3 connectedAnchor;                  ///< local to the connected object, or in the world without one
        JointLimitSpring twistLimitSpring;
        SoftJointLimit lowTwistLimit{-20};
        SoftJointLimit highTwistLimit{70};
        JointLimitSpring swingLimitSpring;
        SoftJointLimit swing1Limit{40};
        SoftJointLimit swing2Limit{40};
        // Not used by the solver, only stored in vehicle setups.
        bool enableProjection = false;
        float projectionDistance = 0.1f;
        float projectionAngle = 180;
        bool enablePreprocessing = true;
    };

    const Settings& Now() const { return settings; }
    void Set(const Settings& value);

private:
    void Configure(btGeneric6DofSpring2Constraint& constraint) const override;
    Pose OwnPlace() const override;
    Vector3 OtherAnchor(const Vector3& now) const override;

    mutable Settings settings; ///< mutable: an automatic connectedAnchor is stored when the joint attaches
};
}
