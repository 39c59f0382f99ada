/*
 * Builds the marking of the parking place around the size of the loaded vehicle, and lights its
 * area when the route is done. SetupPlacement makes a root with one object for the cab and one per
 * trailer, lets the subclass add outline and triggers, and then moves the tree to this object's
 * pose. Waypoint events reach the area through HandleWaypointVisited and ResetVisuals.
 */
#include "PlacementOutline.h"

#include "LayOnGround.h"
#include "WaypointManager.h"
#include "WaypointVisual.h"
#include "engine/data/Number.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "ui/tweens/Equations.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
constexpr float arrowTime = 2; ///< seconds along the whole outline
}

void PlacementOutline::Describe(Fields<PlacementOutline>& fields)
{
    fields.Add<&PlacementOutline::pointer, &PlacementOutline::stretchableArea, &PlacementOutline::defaultOutlineWidth>();
}

void PlacementOutline::OnCreate()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->LevelLoaded, [this] {
        ResetVisuals();
        if (WaypointManager::Instance()->Waypoints.empty()) // without a route, the parking place is the only target
            HandleWaypointVisited();
    });
    On(WaypointManager::Instance()->WaypointVisited, [this] { HandleWaypointVisited(); });
    // After turning back the route may or may not still be complete, so the area is hidden first
    // and lit again only if IsRouteDone() holds.
    On(WaypointManager::Instance()->RouteTurnedBack, [this] {
        ResetVisuals();
        HandleWaypointVisited();
    });
    // SetupPlacement reads the vehicle, its size and its trailers, so it has to wait until they
    // exist.
    NowOrOnce(bool(game->Vehicle), game->VehicleLoaded, [this] { SetupPlacement(); });
}

bool PlacementOutline::IsRouteDone() { return WaypointManager::Instance()->VisitedAll(); }

void PlacementOutline::ResetVisuals() { ShowArea(false); }

void PlacementOutline::HandleWaypointVisited()
{
    if (IsRouteDone())
        ShowArea(true);
}

void PlacementOutline::ShowArea(bool shown)
{
    // Null until SetupPlacement has made the copy, and for good if no stretchableArea is set.
    if (stretchableAreaInstance)
        stretchableAreaInstance->Show(shown);
}

void PlacementOutline::SetupPlacement()
{
    const GameManager& game = *GameManager::Instance();
    const Bounds& total = game.VehicleSize.totalBounds;
    const Vector3 size = total.extents * 2;
    World& world = World::Current();

    vehiclePlacement = world.NewObject("VehiclePlacement");
    cabOutline = world.NewObject("CabOutline", vehiclePlacement);
    for (std::size_t i = 0; i < game.Trailers.size(); ++i)
    {
        // Keeps the order of game.Trailers, so an index means the same trailer in both lists.
        trailerOutlines.push_back(world.NewObject("TrailerOutline" + ToText(int(i), 2), vehiclePlacement));
        trailerOutlines.back()->SetLocalPosition(game.Trailers[i]->Object().LocalPosition());
    }
    cabOutline->SetLocalPosition(game.Vehicle->Object().LocalPosition());

    CreateOutline();
    if (stretchableArea)
    {
        stretchableAreaInstance = stretchableArea->Copy({.parent = vehiclePlacement})->Get<WaypointVisual>();
        // The margin is added on both sides: a length of 12 m with a width of 0.5 gives 13 m.
        stretchableAreaInstance->SetSize(size + Vector3::One() * (2 * defaultOutlineWidth));
        stretchableAreaInstance->SetPosition({total.center.x, 0, total.center.z});
        ShowArea(false);
    }
    CreateTriggers();

    vehiclePlacement->SetPose(Position(), Rotation());
    LayOnGround(*vehiclePlacement, size);
    vehiclePlacement->SetParent(&Object());
    if (pointer)
    {
        // The arrow covers the middle 80 % of the length: with a centre at 0 and extents.z of 5,
        // it runs from -4 over 8 m to 4.
        const Vector3 start{total.center.x, 0, total.center.z - 0.8f * total.extents.z};
        StartRoutine(MoveArrow(pointer->Copy({.parent = vehiclePlacement}), start, 0.8f * size.z), "MoveArrow");
    }
}

void PlacementOutline::CreatePlacementTrigger(SceneObject& outline, const Vector3& size, const Vector3& center, const std::string& tag)
{
    // Drops the height taken over from the vehicle part, so that the trigger's centre counts from
    // the level of the root. This moves the outline object itself.
    Vector3 place = outline.LocalPosition();
    place.y = 0;
    outline.SetLocalPosition(place);
    if (!tag.empty())
        outline.SetTag(tag);
    outline.SetLayer(Object().Layer()); // on another layer, traffic would stop for it
    const Handle<BoxCollider> trigger = outline.Add<BoxCollider>();
    trigger->SetSize(size);
    trigger->SetCenter(center);
    trigger->SetTrigger(true);
}

Routine PlacementOutline::MoveArrow(Handle<SceneObject> arrow, Vector3 start, float length)
{
    // The remainder carries over, so 1.99 s plus 0.02 s goes on at 0.01 s and the arrow jumps back
    // to the start. The routine ends once the arrow is gone.
    for (float time = 0; arrow; time = std::fmod(time + GameTime().Delta(), arrowTime))
    {
        const float way = Equations::ChangeFloat(time, 0, length, arrowTime, Ease::EaseOutExpo);
        arrow->SetLocalPosition(start + Vector3::Forward() * way);
        co_await NextFrame();
    }
}
}
