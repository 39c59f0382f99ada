#pragma once

#include "Joint.h"

namespace engine
{
/// How far a ball joint turns one way.
struct SoftJointLimit
{
    float limit = 0; ///< degrees
    float bounciness = 0;
    float contactDistance = 0; ///< kept for the texts that have it; the solver needs none
};

/// What a limit gives way by; 0: it is hard.
struct JointLimitSpring
{
    float spring = 0; ///< newton metres a radian
    float damper = 0;
};

/// A ball joint, such as a trailer's hitch: it twists about one axis and swings about the two others, each within limits.
class CharacterJoint : public Joint
{
public:
    struct Settings
    {
        Vector3 anchor;                  ///< in the own object
        Vector3 axis = Vector3::Right(); ///< of the twist
        Vector3 swingAxis = Vector3::Up();
        bool autoConfigureConnectedAnchor = true; ///< it follows from the own anchor
        Vector3 connectedAnchor;                  ///< in the connected object, or the world
        JointLimitSpring twistLimitSpring;
        SoftJointLimit lowTwistLimit{-20};
        SoftJointLimit highTwistLimit{70};
        JointLimitSpring swingLimitSpring;
        SoftJointLimit swing1Limit{40};
        SoftJointLimit swing2Limit{40};
        // Kept for the texts that have them: this solver needs neither.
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

    mutable Settings settings; ///< an anchor that follows is noted when the joint takes hold
};
}
