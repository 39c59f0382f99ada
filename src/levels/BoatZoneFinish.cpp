#include "BoatZoneFinish.h"

#include "engine/object/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "navigation/FrameVisual.h"
#include "navigation/OnObjectAnimationPlayer.h"
#include "navigation/WaypointManager.h"
#include "vehicles/CarProximitySensor.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo::Levels
{
namespace
{
const Registered<BoatZoneFinish> registered;
constexpr float slow = 5;         ///< metres per second
constexpr float frameSize = 1.1f; ///< of the zone's
const Color open{0, 1, 0, 1};
}

void BoatZoneFinish::Describe(Fields<BoatZoneFinish>& fields) { fields.Add<&BoatZoneFinish::visuals, &BoatZoneFinish::frame>(); }

void BoatZoneFinish::ExchangeParameters(ParameterExchange& exchange)
{
    exchange.Required("hasNextStep", hasNextStep).Required("triggerSize", triggerSize);
}

void BoatZoneFinish::ElementParametersSaving()
{
    triggerSize = Get<BoxCollider>()->Size();
    GameFinishMonitor::ElementParametersSaving();
}

void BoatZoneFinish::ElementParametersLoaded()
{
    GameFinishMonitor::ElementParametersLoaded();
    trigger = Get<BoxCollider>();
    trigger->SetSize(triggerSize);
    trigger->SetTrigger(true);
    InitSettings();
}

void BoatZoneFinish::ResetObjectState()
{
    GameFinishMonitor::ResetObjectState();
    InitSettings();
}

void BoatZoneFinish::InitSettings()
{
    animationPlayer = Get<OnObjectAnimationPlayer>();
    if (const Handle<GameManager> game = GameManager::Instance(); game && !vehicle)
        NowOrOnce(bool(game->Vehicle), game->VehicleLoaded, [this] { InitOnVehicleLoaded(); });
    if (!visualsInstance)
        visualsInstance = visuals->Copy()->Get<ParticleWaypointVisual>();
    if (!frameInstance && frame)
        frameInstance = frame->Copy({.name = "OutlineFrame"})->Get<FrameVisual>();
    SetupVisuals();
}

void BoatZoneFinish::SetupVisuals()
{
    const Vector3 scaled = engine::Scale(triggerSize, Object().LocalScale());
    const Vector3 bottom = Position() - Vector3::Up() * (scaled.y / 2);
    SceneObject& marker = visualsInstance->Object();
    marker.SetParent(&Object());
    visualsInstance->SetSize({triggerSize.x, 1, triggerSize.z});
    marker.SetPosition(bottom);
    marker.SetLocalRotation({});
    marker.SetActive(false);
    if (!frameInstance)
        return;
    frameInstance->Object().SetParent(nullptr);
    frameInstance->Object().SetPose(bottom, Rotation());
    frameInstance->SetSize(scaled * frameSize);
    frameInstance->Object().SetParent(&Object());
}

void BoatZoneFinish::InitOnVehicleLoaded()
{
    vehicle = GameManager::Instance()->Vehicle;
    vehicle->cancollide = true;
    On(vehicle->EndGameTriggerEntered, [this] { SetInFinishZone(true); });
    On(vehicle->EndGameTriggerExited, [this] { SetInFinishZone(false); });
}

/// Inside, a bump against the pier is no crash.
void BoatZoneFinish::SetInFinishZone(bool value)
{
    isInFinishZone = value;
    vehicle->cancollide = !value;
}

/// With her stern and both sides, too, as the frame shows: the zone is entered as soon as the bow touches it.
bool BoatZoneFinish::HoldsBoat() const
{
    const Bounds berth = Bounds::FromSize({}, Scale(triggerSize, {frameSize, 1, frameSize}));
    return std::ranges::all_of(vehicle->Sensors(), [&](const Handle<CarProximitySensor>& end) {
        return berth.Contains(Scale(Object().PointToLocal(end->Position()), {1, 0, 1}));
    });
}

bool BoatZoneFinish::CanStepEnd() const
{
    return isInFinishZone && vehicle && HoldsBoat() && WaypointManager::Instance()->VisitedAll() && vehicle->Velocity() <= slow;
}

void BoatZoneFinish::OnUpdate()
{
    GameFinishMonitor::OnUpdate();
    if (hasNextStep && !isStepEndCalled && CanStepEnd())
    {
        isStepEndCalled = true;
        // Without a comic to play, the next step follows at once.
        animationPlayer ? animationPlayer->CallAnimation() : GameManager::Instance()->LoadLevel(true);
    }
    UpdateVisuals();
}

void BoatZoneFinish::UpdateVisuals()
{
    const bool isOpen = WaypointManager::Instance()->VisitedAll();
    if (visualsInstance)
        visualsInstance->Show(isOpen);
    if (!frameInstance)
        return;
    const Color wanted = isOpen ? open : frameInstance->DefaultColor();
    if (frameInstance->Color() != wanted)
        frameInstance->SetColor(wanted);
}

void BoatZoneFinish::EndGame()
{
    GameFinishMonitor::EndGame();
    if (vehicle)
        vehicle->StopEngine();
}
}
