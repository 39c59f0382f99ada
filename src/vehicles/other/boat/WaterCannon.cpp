/*
 * Sprays water at the object of an emergency checkpoint while its action runs. The checkpoint's
 * events set and clear target, and OnLateUpdate follows it: with a target it fits the jet's speed
 * and turns the cannon, without one the cannon swings back to its rest pose.
 */
#include "WaterCannon.h"

#include "engine/render/ParticleSystem.h"
#include "levels/EmergencyCheckpoint.h"
#include "recording/GameStateRecorder.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaterCannon> registered;
}

void WaterCannon::Describe(Fields<WaterCannon>& fields) { fields.Add<&WaterCannon::particle, &WaterCannon::spray, &WaterCannon::rotationSpeed>(); }

void WaterCannon::OnStart()
{
    particle->Stop();
    On(EmergencyCheckpoint::ActionStarted, &WaterCannon::StartParticle);
    On(EmergencyCheckpoint::ActionStopped, [this] { StopParticle(); });
    On(EmergencyCheckpoint::ActionFinished, [this] { StopParticle(); });
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this] { HandleRecorderState(); });
}

void WaterCannon::StartParticle(EmergencyCheckpoint& checkpoint)
{
    particle->Play();
    target = checkpoint.emergencyObject;
    // StopParticle may clear target within that second, and the spray must then stay off.
    After(1, [this] {
        if (target && spray)
            spray->Play();
    });
}

void WaterCannon::StopParticle()
{
    particle->Stop();
    if (spray)
        spray->Stop();
    target = {};
}

void WaterCannon::HandleRecorderState()
{
    if (particle->IsPlaying())
    {
        particle->Clear();
        if (spray)
            spray->Clear();
    }
}

/// Gives the water the speed with which its bow ends at the target.
void WaterCannon::Aim()
{
    const Vector3 way = particle->Object().Forward(), there = target->Position() - particle->Position();
    const float ahead = std::hypot(way.x, way.z), away = std::hypot(there.x, there.z);
    const float rise = away * way.y / std::max(ahead, 0.1f) - there.y; // above the target, if nothing fell
    const float fall = -particle->acceleration.y;
    // Aimed too low, or with nothing to pull the water down, no bow fits, and the last speed
    // stays.
    if (rise <= 0.5f || fall <= 0)
        return;
    // The water has to fall by rise while it covers away: aimed 45 degrees up at a target 20 m off
    // on the same level, with a fall of 10 m/s², it needs 2 s and about 14.1 m/s.
    const float time = std::sqrt(2 * rise / fall), speed = away / (time * ahead);
    for (const Handle<ParticleSystem>& part : particle->Object().FindAllBelow<ParticleSystem>())
    {
        part->startSpeed = speed;
        part->minLifetime = part->maxLifetime = time;
    }
    if (spray)
        spray->Object().SetPosition(target->Position());
}

void WaterCannon::OnLateUpdate()
{
    const float share = GameTime().Delta() * rotationSpeed * 0.1f;
    if (!target)
        return Object().SetLocalRotation(Slerp(Object().LocalRotation(), {}, share));
    Aim();
    // Only the heading is taken, so the cannon stays level even if the target is higher or lower.
    const float yaw = Quaternion::Look(target->Position() - Position()).EulerAngles().y;
    Object().SetRotation(Slerp(Rotation(), Quaternion::Euler(0, yaw, 0), share));
}
}
