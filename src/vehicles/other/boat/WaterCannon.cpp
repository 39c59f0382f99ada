#include "WaterCannon.h"

#include "engine/render/ParticleSystem.h"
#include "levels/EmergencyCheckpoint.h"
#include "recording/GameStateRecorder.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaterCannon> registered;
}

void WaterCannon::Describe(Fields<WaterCannon>& fields) { fields.Add<&WaterCannon::particle, &WaterCannon::rotationSpeed>(); }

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
}

void WaterCannon::StopParticle()
{
    particle->Stop();
    target = {};
}

void WaterCannon::HandleRecorderState()
{
    if (particle->IsPlaying())
        particle->Clear();
}

void WaterCannon::OnLateUpdate()
{
    const float share = GameTime().Delta() * rotationSpeed * 0.1f;
    if (!target)
        return Object().SetLocalRotation(Slerp(Object().LocalRotation(), {}, share));
    const float yaw = Quaternion::Look(target->Position() - Position()).EulerAngles().y;
    Object().SetRotation(Slerp(Rotation(), Quaternion::Euler(0, yaw, 0), share));
}
}
