#include "BoatZoneFinish.h"

#include "cameras/CameraSettingsManager.h"
#include "engine/object/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "navigation/FrameVisual.h"
#include "navigation/OnObjectAnimationPlayer.h"
#include "navigation/ParkingPrecision.h"
#include "navigation/TowableBoat.h"
#include "navigation/WaypointManager.h"
#include "vehicles/boats/Boat.h"
#include "vehicles/boats/FloatingBox.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo::Levels
{
namespace
{
const Registered<BoatZoneFinish> registered;
constexpr float frameSize = 1.1f; ///< times the zone's size
constexpr float line = 0.02f;     ///< width of the drawn edge, as a share of the zone's size
constexpr float standing = 0.8f;  ///< metres per second
constexpr float slow = 2.5f;      ///< metres per second; a slower boat in the right place is held still
constexpr float missed = 25;      ///< metres from the berth's middle; farther away, backing up isn't enough

/// Points around a hull, in the boat's axes. The collider only fits the bow and is too narrow behind it, so the size is used there.
std::vector<Vector3> OutlineOf(SceneObject& boat, const Vector3& halfSize)
{
    const MeshCollider& hull = *boat.FindBelow<MeshCollider>();
    std::vector<Vector3> outline = hull.Mesh()->Vertices();
    for (Vector3& corner : outline)
        corner = Scale(corner, hull.Object().Scale());
    for (const Vector3& corner : {Vector3{1, 0, 0.4f}, {-1, 0, 0.4f}, {1, 0, -1}, {-1, 0, -1}})
        outline.push_back(Scale(corner, halfSize));
    return outline;
}
}

void BoatZoneFinish::Describe(Fields<BoatZoneFinish>& fields)
{
    fields.Add<&BoatZoneFinish::visuals, &BoatZoneFinish::frame, &BoatZoneFinish::area, &BoatZoneFinish::maxRequiredVelocity>();
}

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
    visualsInstance->SetSize({triggerSize.x, area ? area->LocalScale().y : 1, triggerSize.z});
    marker.SetPosition(bottom);
    marker.SetLocalRotation({});
    marker.SetActive(false);
    if (area)
        area->SetLocalScale({triggerSize.x, area->LocalScale().y, triggerSize.z});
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

/// In the zone, touching the pier is no crash.
void BoatZoneFinish::SetInFinishZone(bool value)
{
    isInFinishZone = value;
    vehicle->cancollide = !value;
}

/// Bounds of the boat and the one in tow, in the zone's axes. With asIfStraight, both are aligned with the zone, one behind the other.
Bounds BoatZoneFinish::Hulls(bool asIfStraight) const
{
    const Handle<TowableBoat> towed = World::Current().Find<TowableBoat>();
    const float facing = Dot(vehicle->Object().Forward(), Object().Forward()) < 0 ? -1 : 1;
    Bounds hulls{Object().PointToLocal(vehicle->Position()), {}};
    for (SceneObject* boat : {&vehicle->Object(), towed ? &towed->Object() : nullptr})
        if (const Handle<FloatingBox> hull = boat ? boat->Get<FloatingBox>() : nullptr)
        {
            const Vector3 behind = Vector3::Forward() * -Distance(boat->Position(), vehicle->Position());
            for (const Vector3& place : OutlineOf(*boat, hull->size / 2))
                hulls.Enclose(Object().PointToLocal(
                    asIfStraight ? vehicle->Position() + Object().DirectionToWorld((place + behind) * facing) : boat->PointToWorld(place)));
        }
    return hulls;
}

/// Distance from the zone's middle to the inside of the drawn edge, on each axis.
Vector3 BoatZoneFinish::Room() const { return triggerSize * (0.5f - line); }

/// The shortest move that would bring the hulls inside, in the zone's axes; zero if they already are.
Vector3 BoatZoneFinish::WayInside(const Bounds& hulls) const
{
    const Vector3 room = Room();
    return Scale(Min(Max({}, -room - hulls.Min()), room - hulls.Max()), {1, 0, 1});
}

/// Whether the whole boat is inside: its bow alone already sets off the trigger.
bool BoatZoneFinish::HoldsBoat() const { return WayInside(Hulls()) == Vector3(); }

bool BoatZoneFinish::IsMooring() const { return isInFinishZone && vehicle && WaypointManager::Instance()->VisitedAll() && HoldsBoat(); }

bool BoatZoneFinish::CanStepEnd() const { return IsMooring() && vehicle->Velocity() <= maxRequiredVelocity; }

std::string BoatZoneFinish::WayIn() const
{
    if (!isInFinishZone || !vehicle || !WaypointManager::Instance()->VisitedAll() || HoldsBoat())
        return "";
    const auto asSheSeesIt = [this](const Vector3& way) { return vehicle->Object().DirectionToLocal(Object().DirectionToWorld(way)); };
    const auto tell = [tows = bool(World::Current().Find<TowableBoat>())](const Vector3& way) {
        return tows && -way.z > std::abs(way.x) ? "Sail round and come in again" : WayInWords(way); // a boat with a tow can't back up
    };
    const Bounds hulls = Hulls();
    const Vector3 way = asSheSeesIt(WayInside(hulls)), straight = WayInside(Hulls(true));
    const bool fits = hulls.extents.x <= Room().x && hulls.extents.z <= Room().z;
    if (fits && std::abs(way.z) > std::abs(way.x)) // even if the boat isn't straight
        return tell(way);
    return straight == Vector3() ? "Straighten up" : tell(asSheSeesIt(straight)); // a boat can't move sideways
}

void BoatZoneFinish::OnPhysicsStep()
{
    const Handle<Boat> boat = vehicle && !IsDecided() ? vehicle->Get<Boat>() : nullptr;
    if (boat && boat->Velocity() < slow && IsMooring())
        boat->HoldStill();
}

void BoatZoneFinish::OnUpdate()
{
    UpdateVisuals();
    GameFinishMonitor::OnUpdate();
    if (hasNextStep && !isStepEndCalled && !IsDecided() && CanStepEnd())
    {
        isStepEndCalled = true;
        // Without a comic to play, the next step follows at once.
        animationPlayer ? animationPlayer->CallAnimation() : GameManager::Instance()->LoadLevel(true);
    }
    ShowWayBack();
}

/// If the boat has stopped just past its berth, switches to the camera for backing up, which shows the berth.
void BoatZoneFinish::ShowWayBack() const
{
    if (!vehicle)
        return;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const GameManager& game = *GameManager::Instance();
    if (!game.IsGameStarted || game.GameState() != GameState::Playing || !WaypointManager::Instance()->VisitedAll() ||
        !cameras.ShowsTheWayFrom(RelativeCameraPosition::Back))
        return;
    const Vector3 way = vehicle->Object().PointToLocal(Position());
    const bool isBehind = way.z < -game.VehicleSize.totalBounds.extents.z && std::abs(way.x) < -way.z && Length(way) < missed;
    if (isBehind && vehicle->Velocity() < standing && PlayerInput::Instance().Throttle() <= 0)
        cameras.SetOutsideCameraPosition(RelativeCameraPosition::Front);
}

void BoatZoneFinish::UpdateVisuals()
{
    if (IsDecided())
        return;
    const bool isOpen = WaypointManager::Instance()->VisitedAll();
    const bool isRight = IsMooring();
    if (area)
        area->SetActive(!isOpen); // the visuals take its place
    if (visualsInstance)
    {
        visualsInstance->Show(isOpen);
        visualsInstance->ShowRight(isRight);
    }
    if (frameInstance)
        frameInstance->ShowRight(isRight);
}

void BoatZoneFinish::EndGame()
{
    GameFinishMonitor::EndGame();
    if (vehicle)
        vehicle->StopEngine();
}
}
