/*
 * Poses limbs so that their ends reach toward goals. OnStart records the modelled joints, SetGoal
 * stores a goal under its enumerator's index, and OnAnimate solves each complete limb anew from
 * the recorded joints, so errors don't add up over frames. Move works in the trunk's axes and
 * places lower and end itself, since they are siblings of upper and don't follow it.
 */
#include "Limbs.h"

#include "TwoBones.h"
#include "engine/math/Approach.h"

namespace engine
{
namespace
{
const Registered<Limbs> registered;
}

void Describe(Names<LimbGoal>& names)
{
    using enum LimbGoal;
    names.Add<LeftFoot, RightFoot, LeftHand, RightHand>();
}

void Limbs::Limb::Describe(Fields<Limb>& fields) { fields.Add<&Limb::upper, &Limb::lower, &Limb::end, &Limb::bend>(); }

void Limbs::Describe(Fields<Limbs>& fields) { fields.Add<&Limbs::leftFoot, &Limbs::rightFoot, &Limbs::leftHand, &Limbs::rightHand>(); }

void Limbs::SetGoal(LimbGoal goal, float weight, const Vector3& position)
{
    // The rotation and its weight stay as an earlier call has set them.
    Goal& its = goals[std::size_t(goal)];
    its.position = position;
    its.positionWeight = weight;
}

void Limbs::SetGoal(LimbGoal goal, float weight, const Vector3& position, const Quaternion& rotation)
{
    goals[std::size_t(goal)] = {position, rotation, weight, weight};
}

void Limbs::OnStart()
{
    // The parts must still be in their modelled pose here, as later frames measure from these
    // positions.
    for (std::size_t i = 0; i < modelled.size(); ++i)
        if (const Limb& limb = Of(i); limb.upper && limb.lower && limb.end)
            modelled[i] = {limb.upper->LocalPosition(), limb.lower->LocalPosition(), limb.end->LocalPosition()};
}

void Limbs::OnAnimate()
{
    for (std::size_t i = 0; i < modelled.size(); ++i)
        if (const Limb& limb = Of(i); limb.upper && limb.lower && limb.end)
            Move(limb, modelled[i], goals[i]);
}

void Limbs::Move(const Limb& limb, const std::array<Vector3, 3>& joints, const Goal& goal) const
{
    const TwoBones rest{joints[0], joints[1], joints[2]};
    // A weight of 0 leaves the target at the modelled end; 0.5 puts it halfway to the goal.
    const Vector3 target = Lerp(rest.end, Object().PointToLocal(goal.position), goal.positionWeight);
    // Undoes the trunk's own turn, so that the limb keeps bending the same way when the trunk
    // leans.
    const Vector3 bend = Inverse(Object().LocalRotation()) * limb.bend;
    const TwoBones now = Reach(rest, target, bend);
    limb.upper->SetLocalRotation(TurnOfBone(rest.joint - rest.root, limb.bend, now.joint - now.root, bend));
    const Quaternion lower = TurnOfBone(rest.end - rest.joint, limb.bend, now.end - now.joint, bend);
    limb.lower->SetLocalPosition(now.joint);
    limb.lower->SetLocalRotation(lower);
    limb.end->SetLocalPosition(now.end);
    // Without a rotation weight, the hand or foot turns along with the lower bone.
    limb.end->SetLocalRotation(Slerp(lower, Inverse(Object().Rotation()) * goal.rotation, goal.rotationWeight));
}
}
