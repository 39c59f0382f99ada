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

/// Arms and legs that reach for goals, after the animators have chosen the pose. Its object is the trunk. Each limb has three
/// parts beside each other below it, whose origins are the joints; as they were modelled is how they hang without a goal.
class Limbs : public Component
{
public:
    static constexpr int updateOrder = 1000; ///< after whoever sets the goals

    struct Limb
    {
        Handle<SceneObject> upper;
        Handle<SceneObject> lower;
        Handle<SceneObject> end; ///< hand or foot
        Vector3 bend{0, 0, 1};   ///< the side of elbow or knee, in the axes of what carries the trunk
        static void Describe(Fields<Limb>& fields);
    };
    Limb leftFoot;
    Limb rightFoot;
    Limb leftHand;
    Limb rightHand;

    static void Describe(Fields<Limbs>& fields);

    /// In the world. They hold until they are set anew; weights from 0 to 1.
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
