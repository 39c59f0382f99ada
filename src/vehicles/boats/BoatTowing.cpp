/*
 * Ties another boat to this one with a physics joint and draws ropes between them. Connecting
 * limits the throttle, starts the joint where the boats happen to be and lets a routine move it to
 * its final anchor. Each late update then stretches the ropes between the connectors and the
 * target's anchor. Disconnecting hides the ropes, which are kept for the next tow, and restores
 * the full throttle range.
 */
#include "BoatTowing.h"

#include "BoatController.h"
#include "engine/math/Approach.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Template.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TowingRope, BoatTowing> registered;

void LimitThrottle(float least, float most)
{
    if (const Handle<BoatController> boat = BoatController::Instance())
        boat->LimitInput(least, most);
}

void Stretch(SceneObject& half, const Vector3& from, const Vector3& to)
{
    // Points the half's z axis at its end and scales z by the distance, which fits a model one
    // unit long.
    half.SetPose(from, Quaternion::Look(to - from));
    half.SetLocalScale({1, 1, Distance(from, to)});
}
}

void TowingRope::Describe(Fields<TowingRope>& fields) { fields.Add<&TowingRope::frontJNT, &TowingRope::centerJNT, &TowingRope::backJNT>(); }

void TowingRope::UpdateJoints(const SceneObject& anchor, const SceneObject& targetAnchor) const
{
    // The rope is straight: both halves meet midway between the anchors.
    const Vector3 front = anchor.Position(), back = targetAnchor.Position(), center = Lerp(front, back, 0.5f);
    Stretch(*frontJNT, front, center);
    Stretch(*centerJNT, center, back);
    backJNT->SetPosition(back);
}

void BoatTowing::Describe(Fields<BoatTowing>& fields)
{
    fields.Add<&BoatTowing::smoothSpeed, &BoatTowing::leastDistance, &BoatTowing::rope, &BoatTowing::ropeConnectors>();
}

void BoatTowing::OnCreate()
{
    joint = Get<ConfigurableJoint>();
    joint->SetEnabled(false); // without another boat it would be attached to the world
}

void BoatTowing::ConnectBoat(RigidBody& target, Handle<SceneObject> toAnchor)
{
    if (std::exchange(isConnected, true))
        return;
    // Made at the first connection only, one for each connector, so that the indices match in
    // OnLateUpdate.
    if (ropes.empty() && rope)
        for (std::size_t i = 0; i < ropeConnectors.size(); ++i)
            ropes.push_back(rope->Copy({.parent = &Object()})->Get<TowingRope>());
    for (const Handle<TowingRope>& each : ropes)
        each->Object().SetActive(true);
    // At most half throttle, and no going astern into the towed boat; Disconnect lifts this.
    LimitThrottle(0, 0.5f);
    targetAnchor = toAnchor;
    const Vector3 here = target.Object().PointToLocal(Position()); // avoids a jump at the start
    joint->SetConnectedAnchor(here);
    joint->SetAnchor({0, here.y, 0});
    joint->SetConnectedBody(&target);
    joint->SetEnabled(true);
    StartRoutine(SmoothConnection(), "SmoothConnection");
}

Routine BoatTowing::SmoothConnection()
{
    const Vector3 start = joint->ConnectedAnchor(), goal = targetAnchor->LocalPosition();
    // Takes 1 / smoothSpeed seconds: at 2, half a second.
    for (float timer = 0; timer < 1; timer += GameTime().Delta() * smoothSpeed)
    {
        joint->SetConnectedAnchor(Lerp(start, goal, timer));
        co_await EndOfFrame();
    }
    joint->moveZ.low = leastDistance;
    // The loop ends without a step at exactly 1, so the goal is set here.
    joint->SetConnectedAnchor(goal);
}

void BoatTowing::OnLateUpdate()
{
    // The target's anchor may vanish during a tow; the ropes then stay as they were.
    if (isConnected && targetAnchor)
        for (std::size_t i = 0; i < ropes.size(); ++i)
            ropes[i]->UpdateJoints(*ropeConnectors[i], *targetAnchor);
}

void BoatTowing::Disconnect()
{
    if (!std::exchange(isConnected, false))
        return;
    for (const Handle<TowingRope>& each : ropes)
        each->Object().SetActive(false);
    LimitThrottle(-1, 1);
    // Otherwise a routine still under way would go on moving the joint's anchor after the tow.
    StopRoutines("SmoothConnection");
    // Switched off before the body is taken away, or the joint would tie this boat to the world.
    joint->SetEnabled(false);
    joint->SetConnectedBody({});
}
}
