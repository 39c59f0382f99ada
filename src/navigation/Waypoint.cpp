/*
 * Gives a place on the route its visual and reports when the player's vehicle drives into it.
 * OnStart registers with the WaypointManager and has the visual set up once there is a vehicle; it
 * starts hidden, and SetActive shows it later. Entering the trigger leads to VisitWaypoint but
 * doesn't set IsVisited, which is only cleared here, by ResetObjectState.
 */
#include "Waypoint.h"

#include "LayOnGround.h"
#include "ParticleWaypointVisualCircle.h"
#include "WaypointManager.h"
#include "engine/data/ResourceStore.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo::Waypoints
{
namespace
{
const Registered<Waypoint> registered;

/// By WaypointVisualType.
constexpr const char* waypointVisualPathTab[] = {"", "templates/waypoints/WayPointRoundNew", "templates/waypoints/WayPointLetter",
                                                 "templates/waypoints/WayPointColumn", ""};
}

void Describe(Names<WaypointVisualType>& names)
{
    using enum WaypointVisualType;
    names.Add<Default, Ring, Letterbox, Column, Other>();
}

void Waypoint::Describe(Fields<Waypoint>& fields)
{
    fields.Add<&Waypoint::waypointVisualPath, &Waypoint::waypointVisualType, &Waypoint::beacon>();
}

void Waypoint::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    exchange.Required("index", Index).Number("visualType", waypointVisualType);
}

void Waypoint::OnStart()
{
    WaypointManager::Instance()->RegisterClient(*this);
    // Runs SetupVisual at once if the vehicle is there, else when it has been loaded; until then
    // SetActive can only switch the beacon.
    if (const Handle<GameManager> game = GameManager::Instance())
        NowOrOnce(bool(game->Vehicle), game->VehicleLoaded, [this] { SetupVisual(); });
}

void Waypoint::OnDestroy()
{
    LevelElement::OnDestroy();
    if (const Handle<WaypointManager> manager = World::Current().Find<WaypointManager>())
        manager->RemoveClient(*this);
}

bool Waypoint::IsActiveWaypoint() const { return WaypointManager::Instance()->ActiveWaypoint == this; }

void Waypoint::OnTriggerEnter(Collider& collider)
{
    if (IsPlayersVehicle(collider) && !GameManager::Instance()->IsPaused())
        VisitWaypoint();
}

void Waypoint::ResetObjectState()
{
    LevelElement::ResetObjectState();
    IsVisited = false;
    SetActive(0);
}

void Waypoint::SetActive(float visibility)
{
    // The beacon needs full visibility: at 0.5 the visual shows, but the beacon stays off.
    if (beacon)
        beacon->SetActive(visibility >= 1);
    if (!waypointVisualInstance)
        return;
    waypointVisualInstance->SetVisibility(visibility);
    waypointVisualInstance->Show(visibility != 0);
}

void Waypoint::SetupVisual()
{
    const std::size_t type = std::size_t(waypointVisualType);
    // The type can come from level data as a number, so one beyond the table gets the template at
    // waypointVisualPath, like the types with an empty entry.
    const std::string own = type < std::size(waypointVisualPathTab) ? waypointVisualPathTab[type] : "";
    std::shared_ptr<Template> model = own.empty() ? nullptr : Resources().Load<Template>(own);
    if (!model)
        model = Resources().Load<Template>(waypointVisualPath);
    if (!model)
        return;
    const Handle<WaypointVisual> visual = model->Copy()->Get<WaypointVisual>();
    const Handle<SphereCollider> inTheSky = Get<SphereCollider>();
    // A sphere of radius 5 gives 10 on each axis. Without a sphere there must be a BoxCollider,
    // whose size is multiplied by the object's scale.
    const Vector3 size = inTheSky ? Vector3::One() * 2 * inTheSky->Radius() : Scale(Get<BoxCollider>()->Size(), Object().LocalScale());
    const bool isColumn = waypointVisualType == WaypointVisualType::Column;
    // Must come before the column's offset and PlaceVisual, which read the visual's size.
    visual->SetSize(size);
    PlaceVisual(visual, Position() - Vector3::Up() * (isColumn ? visual->Size().y / 4 : 0));
    if (const Handle<ParticleWaypointVisualCircle> circle = visual->Get<ParticleWaypointVisualCircle>())
        circle->SetRingWidth(inTheSky ? size.x : size.x * 0.7f); // on a road the vehicle may touch the ring
}

void Waypoint::PlaceVisual(Handle<WaypointVisual> visual, const Vector3& position)
{
    waypointVisualInstance = visual;
    visual->SetPosition(position);
    visual->Object().SetLocalRotation(Object().LocalRotation());
    if (IsStop())
        LayOnGround(visual->Object(), visual->Size());
    visual->Object().SetParent(&Object());
    // Needs waypointVisualInstance to be set, as above, or SetActive would return before it hides
    // the visual.
    SetActive(0);
}
}
