/*
 * Moves and fades single drops that RainSystem creates once and reuses. An enabled renderer is the
 * only sign that a drop is in use: Spawn switches it on through Begin, and the end of its life, a
 * wiper or a reset switches it off. GlassDrop shares the ageing and replaces only the start and
 * the movement.
 */
#include "ScreenDrop.h"

#include "RainSystem.h"
#include "engine/data/Random.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/render/Renderer.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo::Weather
{
namespace
{
const Registered<ScreenDrop, GlassDrop> registered;
}

// Has to run before any other method, since they rely on system and renderer.
void ScreenDrop::Initialize(RainSystem& rainSystem)
{
    system = &rainSystem;
    renderer = Get<Renderer>();
    renderer->perDraw.SetFloat("_Offset", float(Random().Int(0, rainSystem.screenDropFrames)));
    renderer->perDraw.SetFloat("_Frames", float(rainSystem.screenDropFrames));
    DisableDrop();
}

bool ScreenDrop::IsFree() const { return !renderer->IsEnabled(); }
void ScreenDrop::DisableDrop() { renderer->SetEnabled(false); }

void ScreenDrop::Begin(const Vector3& place, float smallest, float largest)
{
    currentTime = 0;
    randomSpeed = Random().Range(0.5f, 1.2f);
    // Added to the life time, so a setting of 1 second gives 0.5 to 1.5. The setting must stay
    // above 0.5 to keep that sum positive.
    randomTime = Random().Range(-0.5f, 0.5f);
    const float size = Random().Range(smallest, largest);
    Object().SetLocalPosition(place);
    Object().SetLocalScale({size, size, 1});
    renderer->perDraw.SetFloat("_Distortion", float(384 + Random().Int(0, 127)));
    // Away from the centre, mostly sideways and never down: a place of (1, -2) gives (1, 0).
    direction = Normalized(Vector3{3 * place.x, std::max(0.0f, place.y), 0});
    renderer->SetEnabled(true);
}

void ScreenDrop::Spawn(const Vector3& place)
{
    Begin(place, system->screenDropMinScale, system->screenDropMaxScale);
    Object().SetLocalRotation(Quaternion::Euler(0, 0, std::atan2(direction.y, direction.x) * degreesPerRadian + 90));
}

void ScreenDrop::OnUpdate()
{
    if (IsFree())
        return;
    currentTime += GameTime().Delta() / (system->screenDropLifeTime + randomTime);
    if (currentTime >= 1)
        return DisableDrop();
    renderer->perDraw.SetColor("_Color", Lerp(system->screenDropColor, Color{0, 0, 0, 0}, currentTime));
    SlipDrop();
}

void ScreenDrop::Slip(float slip)
{
    // At 20 m/s a slip of 0.1 moves the drop 2 units per second, times its random speed. Without a
    // vehicle it doesn't slip.
    if (const Handle<Vehicle> vehicle = PlayersVehicle())
        Object().SetLocalPosition(Object().LocalPosition() + direction * (slip * GameTime().Delta() * vehicle->Velocity() * randomSpeed));
}

void ScreenDrop::SlipDrop()
{
    Slip(system->screenDropSlip);
    // Sinks slowly even when the vehicle stands still.
    Object().SetLocalPosition(Object().LocalPosition() - Vector3::Up() * (0.05f * GameTime().Delta()));
}

// Unlike a lens drop, it isn't turned to its direction.
void GlassDrop::Spawn(const Vector3& place) { Begin(place, system->glassDropMinScale, system->glassDropMaxScale); }
void GlassDrop::SlipDrop() { Slip(system->glassDropSlip); }
}
