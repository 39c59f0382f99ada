/*
 * Raises a ladder while a busy stop has a fire or a LadderWork is in hand, and lowers it again
 * afterwards; a fire comes first. Each late update turns the target into a yaw and a pitch, moves
 * `raised` towards 1 or 0, and poses the turntable and both sections from these three values.
 * OnStart must run before that, as it stores the joint from which the target is measured and the
 * top slides.
 */
#include "TurntableLadder.h"

#include "EmergencyCheckpoint.h"
#include "LadderWork.h"
#include "WaypointManager.h"
#include "cameras/WorthSeeing.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"

#include <algorithm>
#include <cmath>
#include <utility>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TurntableLadder> registered;
constexpr float length = 8.8f, longer = 2.5f; ///< metres, and by how much it extends
constexpr float duration = 2.5f;              ///< seconds
constexpr float aboveWork = 1.5f;             ///< metres
constexpr float beforeFire = 50;              ///< degrees of pitch at a fire, which keep it clear of the house

Handle<SceneObject> Fire()
{
    const Handle<Waypoints::Waypoint> stop = Waypoints::WaypointManager::BusyStop();
    const Handle<EmergencyCheckpoint> emergency = stop ? stop->Get<EmergencyCheckpoint>() : nullptr;
    return emergency && !emergency->takenAlong ? emergency->emergencyObject : nullptr;
}
}

void TurntableLadder::Describe(Fields<TurntableLadder>& fields) { fields.Add<&TurntableLadder::ladder, &TurntableLadder::top>(); }

void TurntableLadder::OnStart() { joint = top->LocalPosition(); }

void TurntableLadder::OnLateUpdate()
{
    const Handle<SceneObject> fire = Fire();
    const Handle<LadderWork> work = LadderWork::InHand();
    if (std::exchange(inHand, work) != work)
        work ? WorthSeeing::Begins.Raise(work->Object(), false) : WorthSeeing::Ends.Raise();
    // Without a target the last yaw and pitch stay, so the ladder comes down from where it
    // pointed.
    if (fire || work)
    {
        const Vector3 there = Object().Parent()->PointToLocal(fire ? fire->Position() : work->Position()) - joint;
        yaw = Heading(there);
        // A target 2.9 m above the joint gives asin(4.4 / 8.8), so 30 degrees; from 7.3 m upwards
        // the clamp holds it at 90.
        pitch = fire ? beforeFire : std::asin(Clamp01((there.y + aboveWork) / length)) * degreesPerRadian;
    }
    raised = MoveTowards(raised, fire || work ? 1 : 0, GameTime().Delta() / duration);
    const float eased = raised * raised * (3 - 2 * raised);
    const Quaternion turned = Quaternion::Euler(-pitch * eased, yaw * eased, 0);
    Object().SetLocalRotation(Quaternion::Euler(0, yaw * eased, 0));
    ladder->SetLocalRotation(turned);
    top->SetLocalRotation(turned);
    top->SetLocalPosition(joint + turned * Vector3::Forward() * (longer * eased));
}
}
