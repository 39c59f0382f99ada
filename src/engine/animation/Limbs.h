#pragma once

#include "engine/object/Component.h"

#include <array>

namespace engine
{
enum class LimbGoal
{
    LeftFoot,
    RightFoot,
    LeftHand,
    RightHand,
};
void Describe(Names<LimbGoal>& names);

/// Inverse kinematics: arms and legs reach for goals after the animators have posed the body. Its object is the trunk. Each limb consists
/// of three children of the trunk, whose origins are the joints; without a goal it keeps the pose in which it was modelled.
class Limbs : public Component
{
public:
    static constexpr int updateOrder = 1000; ///< after the components that set the goals

    struct Limb
    {
        Handle<SceneObject> upper;
        Handle<SceneObject> lower;
        Handle<SceneObject> end; ///< hand or foot
        Vector3 bend{0, 0, 1};   ///< direction in which elbow or knee bends, in the axes of the trunk's parent
        static void Describe(Fields<Limb>& fields);
    };
    Limb leftFoot;
    Limb rightFoot;
    Limb leftHand;
    Limb rightHand;

    static void Describe(Fields<Limbs>& fields);

    /// Positions and rotations are in world space and stay until they are set anew. Weights go from 0 to 1.
    void SetGoal(LimbGoal goal, float weight, const Vector3& position);
    void SetGoal(LimbGoal goal, float weight, const Vector3& position, const Quaternion& rotation);
    void SetGoal(LimbGoal goal, float weight, const SceneObject& target) { SetGoal(goal, weight, target.Position(), target.Rotation()); }

protected:
    void OnStart() override;
    void OnAnimate() override;

private:
    struct Goal
    {
        Vector3 position;
        Quaternion rotation;
        float positionWeight = 0;
        float rotationWeight = 0;
    };
    Limb& Of(std::size_t goal) { return goal == 0 ? leftFoot : goal == 1 ? rightFoot : goal == 2 ? leftHand : rightHand; }
    void Move(const Limb& limb, const std::array<Vector3, 3>& joints, const Goal& goal) const;

    std::array<Goal, 4> goals;
    std::array<std::array<Vector3, 3>, 4> modelled; ///< joints of each limb, in the trunk's axes
};
}
