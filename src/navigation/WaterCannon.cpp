/*
 * Runs a water jet from the checkpoint events: ActionStarted stores the fire as the target and
 * starts the particles, and ActionStopped or ActionFinished stops them and clears it. OnLateUpdate
 * works from that target, turning this object sideways towards it while Aim tilts the jet and sets
 * its speed. Without a target the object eases back to its default rotation.
 */
#include "WaterCannon.h"

#include "EmergencyCheckpoint.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/ParticleSystem.h"
#include "mission/recording/GameStateRecorder.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaterCannon> registered;
}

void WaterCannon::Describe(Fields<WaterCannon>& fields)
{
    fields.Add<&WaterCannon::particle, &WaterCannon::spray, &WaterCannon::rotationSpeed>();
}

void WaterCannon::OnStart()
{
    particle->Stop();
    sound = particle->Get<AudioSource>();
    On(EmergencyCheckpoint::ActionStarted, &WaterCannon::StartParticle);
    On(EmergencyCheckpoint::ActionStopped, [this] { StopParticle(); });
    On(EmergencyCheckpoint::ActionFinished, [this] { StopParticle(); });
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this] { HandleRecorderState(); });
}

void WaterCannon::StartParticle(EmergencyCheckpoint& checkpoint)
{
    if (checkpoint.takenAlong) // this stop is for people, not for a fire
        return;
    particle->Play();
    target = checkpoint.emergencyObject;
    // The spray starts a second after the jet, and the target is looked at again since
    // StopParticle may have cleared it meanwhile.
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

/// Sets the speed and the slope at which the jet's arc ends at the target.
void WaterCannon::Aim()
{
    constexpr float degree = 0.01745329f;
    const Vector3 there = target->Position() - particle->Position();
    const float away = std::max(std::hypot(there.x, there.z), 2.0f), fall = -particle->acceleration.y;
    const float slope = std::clamp(std::atan2(there.y, away) / degree + 22, 24.0f, 70.0f); // degrees
    const float rise = std::max(away * std::tan(slope * degree) - there.y, 0.5f);          // metres above the target, without gravity
    // The fall during the flight has to use up just `rise`. For a target 20 m away at the same
    // height, the slope is 24 degrees and rise 8.9 m; with gravity at 9.81 that gives a time of
    // 1.35 s and a speed of about 16 m/s.
    const float time = std::sqrt(2 * rise / fall), speed = away / (time * std::cos(slope * degree));
    particle->Object().SetLocalRotation(Quaternion::Euler(-slope, 0, 0));
    for (const Handle<ParticleSystem>& part : particle->Object().FindAllBelow<ParticleSystem>())
    {
        part->startSpeed = speed;
        // Drops live just as long as the flight takes, so they vanish at the target instead of
        // passing it.
        part->minLifetime = part->maxLifetime = time;
    }
    if (spray)
        spray->Object().SetPosition(target->Position());
}

/// Plays the sound while the jet runs, also after a rewind.
void WaterCannon::Sound()
{
    if (sound && sound->IsPlaying() != particle->IsPlaying())
        particle->IsPlaying() ? sound->Play() : sound->Stop();
}

void WaterCannon::OnLateUpdate()
{
    Sound();
    // With rotationSpeed at 10, a frame of 0.02 s does 2 percent of the remaining turn, so the
    // turn slows down towards its end.
    const float share = GameTime().Delta() * rotationSpeed * 0.1f;
    if (!target)
        return Object().SetLocalRotation(Slerp(Object().LocalRotation(), {}, share));
    Aim();
    const float yaw = Quaternion::Look(target->Position() - Position()).EulerAngles().y;
    Object().SetRotation(Slerp(Rotation(), Quaternion::Euler(0, yaw, 0), share));
}
}
