/*
 * Keeps one arrow model per target at the vehicle and turns it towards the next waypoint, the goal
 * or a point of interest. Loading a level fills `arrows` through Init, with the route's arrow, if
 * there is one, at index 0; the visit handlers then give entries a new target or mark them
 * visited. Each late update chooses the single arrow to show if `onlyOne` is set, fades every
 * entry and turns those not yet visited. Led arrows take their heading from WayTo, which prefers
 * the guidance's route over MissionPath. `arrowsHidden` stops this work until Init clears it.
 */
#include "WaypointArrow.h"

#include "PointsOfInterestManager.h"
#include "WaypointManager.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/recording/IntervalFrameRecorder.h"
#include "navigation/guidance/MissionPath.h"
#include "navigation/guidance/TrafficGPS.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
class WaypointArrowStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&WaypointArrow::shown>(*Get<WaypointArrow>()); }
};

const Registered<WaypointArrow, WaypointArrowStateRecorder> registered;
// Visited arrows take this at once. Fade blends from the material's present colour, so an arrow
// that is no longer visited comes back gradually from here.
constexpr Color gone{0, 0, 0, 0};
constexpr float onRoad = 22;          ///< metres ahead on the road that an arrow points to
constexpr float street = 5;           ///< metres beside the route that the player may drive without being led back to it
constexpr float turnsOff = 10;        ///< metres; the vehicle leaves the road at the route's end to reach a target this near
constexpr float lookInterval = 0.25f; ///< seconds
constexpr float beside = 1;           ///< metres that should be free on both sides of the vehicle, or of the foam around it

Quaternion CalculateRotation(const Vector3& from, const Vector3& to)
{
    // Height is dropped, so a target up a hill turns the arrow but never tilts it.
    const Vector3 way = to - from;
    return Quaternion::Look({way.x, 0, way.z});
}
}

void WaypointArrow::ArrowOffset::Describe(Fields<ArrowOffset>& fields)
{
    fields.Add<&ArrowOffset::car, &ArrowOffset::offset, &ArrowOffset::arrowPitch, &ArrowOffset::disableArrows,
               &ArrowOffset::disableWaypointArrow, &ArrowOffset::disablePOIArrows, &ArrowOffset::disableFinishArrow>();
}

void WaypointArrow::Describe(Fields<WaypointArrow>& fields)
{
    fields.Add<&WaypointArrow::arrow, &WaypointArrow::waypointArrowColor, &WaypointArrow::poiArrowColor, &WaypointArrow::finishArrowColor,
               &WaypointArrow::arrowLerpSpeed, &WaypointArrow::carCameraTransform, &WaypointArrow::fadeDistance,
               &WaypointArrow::targetVehicleForArrowPitching, &WaypointArrow::offsetOnModel, &WaypointArrow::onlyOne,
               &WaypointArrow::arrowOffsets>();
}

void WaypointArrow::OnStart()
{
    const Handle<GameManager> game = GameManager::Instance();
    On(game->LevelLoaded, [this] { HandleLevelLoaded(); });
    On(game->EndGameAnimationStarted, [this] { HideArrows(true); });
    // The manager activates the next waypoint and marks this one visited before it raises the
    // event, so the handler can read the new state from the route and needs only the flag.
    On(WaypointManager::Instance()->WaypointVisited, [this](Waypoints::Waypoint&, bool isVisited) { HandleWaypointVisited(isVisited); });
    On(WaypointManager::Instance()->RouteTurnedBack, [this] { HandleWaypointVisited(true); });
    On(PointsOfInterestManager::Instance()->PointOfInterestVisited, [this](PointOfInterest& point) { HandlePOIVisited(point); });
    if (!carCameraTransform)
        if (const Handle<CarCameras> outside = CameraSettingsManager::Instance().CarCamera())
            carCameraTransform = &outside->camera->Object();
}

void WaypointArrow::HandleLevelLoaded()
{
    const GameManager& game = *GameManager::Instance();
    const auto found = std::ranges::find(arrowOffsets, Settings::Chosen().VehicleType(), &ArrowOffset::car);
    // A vehicle without an entry gets the defaults: no offset, no tilt and no arrow disabled.
    selectedArrowOffset = found == arrowOffsets.end() ? ArrowOffset() : *found;
    const bool isFollowing = game.FinishMonitor && game.FinishMonitor->Moves();
    // Has to be settled before Init, which reads it to decide whether the goal gets an arrow.
    hideFinishArrow = selectedArrowOffset.disableFinishArrow || PointsOfInterestManager::Instance()->POIAvalable || isFollowing;
    Init();
    vehicle = &game.Vehicle->Object();
    for (const ArrowTarget& each : arrows)
    {
        // Turn only eases the rotation, so without this a reused arrow would swing round from its
        // heading in the last level.
        each.modelTransform->SetPose(vehicle->Position(), vehicle->Rotation());
        if (offsetOnModel)
            each.modelRenderer->Object().SetLocalPosition(selectedArrowOffset.offset);
    }
}

void WaypointArrow::Init()
{
    // Counting from zero again makes AddArrow overwrite the old entries before it copies new
    // models. `shown` is reset too, or an index from the last level would favour an unrelated
    // arrow.
    arrowsCount = 0;
    shown = -1;
    hasWaypointArrow = false;
    if (!selectedArrowOffset.disableArrows)
    {
        const std::vector<Handle<Waypoints::Waypoint>>& route = WaypointManager::Instance()->Waypoints;
        const Handle<Levels::GameFinishMonitor> goal = GameManager::Instance()->FinishMonitor;
        if (!selectedArrowOffset.disableWaypointArrow && !route.empty())
            AddArrow(route.front()->Position(), ColorTo(*route.front()));
        else if (!hideFinishArrow && goal)
            AddArrow(goal->Position(), finishArrowColor);
        // Must come before the points of interest are added: it states that index 0 belongs to the
        // route or the goal, and HandleWaypointVisited changes that entry.
        hasWaypointArrow = arrowsCount > 0;
        if (!selectedArrowOffset.disablePOIArrows)
            for (const Handle<PointOfInterest>& point : PointsOfInterestManager::Instance()->GetAllPoints())
                AddArrow(point->Position(), poiArrowColor);
    }
    // If the last level needed four arrows and this one needs two, entries 2 and 3 lose their
    // models here, before resize drops the handles to them.
    for (std::size_t i = arrowsCount; i < arrows.size(); ++i)
        arrows[i].modelTransform->Destroy();
    arrows.resize(arrowsCount);
    HideArrows(false);
}

/// The colour in which the waypoint itself is marked.
const Color& WaypointArrow::ColorTo(const Waypoints::Waypoint& next) const { return next.IsStop() ? finishArrowColor : waypointArrowColor; }

/// Reuses an arrow of the previous level, or makes a new one.
void WaypointArrow::AddArrow(const Vector3& target, const Color& color)
{
    if (arrowsCount == arrows.size())
    {
        const Handle<SceneObject> made = arrow->Copy({.parent = &Object()});
        arrows.push_back({.modelTransform = made, .modelRenderer = made->FindBelow<Renderer>()});
    }
    // Taken only after push_back, which may move the entries and would leave an earlier reference
    // dangling.
    ArrowTarget& next = arrows[arrowsCount++];
    next.targetPosition = target;
    next.arrowColor = color;
    next.isVisited = false;
    next.modelRenderer->Material().SetColor(color);
}

void WaypointArrow::HideArrows(bool hide)
{
    // OnLateUpdate returns while this is set; otherwise `onlyOne` would enable a renderer again in
    // the next frame.
    arrowsHidden = hide;
    for (const ArrowTarget& each : arrows)
        each.modelRenderer->SetEnabled(!hide);
}

void WaypointArrow::HandleWaypointVisited(bool isVisited)
{
    // Without a route arrow, the front entry would be a point of interest, or the list would be
    // empty.
    if (!hasWaypointArrow)
        return;
    ArrowTarget& first = arrows.front();
    const WaypointManager& route = *WaypointManager::Instance();
    const Handle<Levels::GameFinishMonitor> goal = GameManager::Instance()->FinishMonitor;
    // Cleared first, as turning the route back can make an arrow needed again that was gone after
    // the last waypoint.
    first.isVisited = false;
    if (!route.VisitedAll())
    {
        first.targetPosition = route.ActiveWaypoint->Position();
        first.arrowColor = ColorTo(*route.ActiveWaypoint);
    }
    else if (!hideFinishArrow && goal)
    {
        first.targetPosition = goal->Position();
        first.arrowColor = finishArrowColor;
    }
    else
        first.isVisited = isVisited;
    first.modelTransform->SetRotation(CalculateRotation(vehicle->Position(), WayTo(first.targetPosition))); // a gradual turn would mislead
}

void WaypointArrow::HandlePOIVisited(const PointOfInterest& point)
{
    // An entry keeps no link to its point, so it is found by the position that AddArrow was given.
    // The limit is squared: 1e-10 means 0.00001 m, so a point that has moved since Init finds no
    // entry.
    const auto found = std::ranges::find_if(
        arrows, [&](const ArrowTarget& each) { return SquaredLength(each.targetPosition - point.Position()) < 1e-10f; });
    if (found != arrows.end())
        found->isVisited = point.IsVisited();
}

bool WaypointArrow::IsLed(const ArrowTarget& each) const
{
    // Compares addresses, so `each` has to be an element of `arrows`, not a copy.
    return (hasWaypointArrow && &each == &arrows.front()) || StreetsLeadTo(each.targetPosition);
}

const WaypointArrow::ArrowTarget* WaypointArrow::FirstArrow() const
{
    constexpr float clearly = 15; // metres by which another target must be nearer, or the arrow would flicker between the two
    const ArrowTarget* first = nullptr;
    const auto distance = [&](const ArrowTarget& each) {
        // The arrow on the screen counts as 15 m nearer: at 100 m it is taken as 85 m, and another
        // has to be closer than that to replace it.
        return Distance(vehicle->Position(), each.targetPosition) - (&each - arrows.data() == shown ? clearly : 0);
    };
    for (const ArrowTarget& each : arrows)
        if (!each.isVisited)
        {
            // The first led entry wins whatever its distance, and the route's arrow at index 0 is
            // tested before the others.
            if (onlyOne && IsLed(each))
                return &each;
            if (!first || distance(each) < distance(*first))
                first = &each;
        }
    return first;
}

std::optional<float> WaypointArrow::TargetDistance() const
{
    const bool leadsOn = !arrowsHidden && vehicle && !WaypointManager::BusyStop();
    const ArrowTarget* first = leadsOn ? FirstArrow() : nullptr;
    const float away = first ? Distance(vehicle->Position(), Target(*first)) : 0;
    // The counterpart of `isNear` in Fade, with the same target and limit, so the distance goes
    // away just as the arrow starts to fade.
    return first && away >= fadeDistance ? std::optional(away) : std::nullopt;
}

void WaypointArrow::OnLateUpdate()
{
    if (arrowsHidden || !vehicle || !carCameraTransform)
        return;
    const ArrowTarget* first = onlyOne ? FirstArrow() : nullptr;
    shown = first ? int(first - arrows.data()) : -1;
    for (ArrowTarget& each : arrows)
    {
        // Set for each entry in every frame, as the choice can pass to another arrow while the
        // vehicle drives.
        if (onlyOne)
            each.modelRenderer->SetEnabled(&each == first);
        Fade(each);
        if (!each.isVisited)
            Turn(each);
    }
}

void WaypointArrow::Fade(ArrowTarget& each) const
{
    Material& material = each.modelRenderer->Material();
    const bool isNear = Distance(vehicle->Position(), Target(each)) < fadeDistance;
    const Color wanted = each.arrowColor.WithAlpha(isNear ? 0 : each.arrowColor.a);
    // Closes a share of the remaining gap each time: a step of 0.02 s gives 0.05, or 5 %, so the
    // change slows down towards its end.
    material.SetColor(each.isVisited ? gone : Lerp(material.Color(), wanted, GameTime().Step() * 2.5f));
}

Vector3 WaypointArrow::Target(const ArrowTarget& each) const
{
    const Handle<Traffic_v2::TrafficGPS> gps = Traffic_v2::TrafficGPS::Instance();
    const bool followsMap = gps && hasWaypointArrow && &each == &arrows.front();
    return (followsMap ? gps->ChosenPlace() : std::nullopt).value_or(each.targetPosition);
}

bool WaypointArrow::StreetsLeadTo(const Vector3& target)
{
    const Handle<Traffic_v2::TrafficGPS> gps = Traffic_v2::TrafficGPS::Instance();
    // A metre of tolerance decides whether both are the same place. Without a route this is false,
    // and callers fall back to a straight distance or to MissionPath.
    return gps && !gps->Route().IsEmpty() && Distance(gps->MarkedPosition(), target) < 1;
}

float WaypointArrow::MetresTo(const Vector3& place)
{
    return StreetsLeadTo(place) ? Traffic_v2::TrafficGPS::Instance()->MetresToDrive()
                                : Distance(GameManager::Instance()->Vehicle->Position(), place);
}

/// The point to drive to: ahead on the guidance's route while that leads to the target, else as far on as the vehicle can drive straight.
Vector3 WaypointArrow::WayTo(const Vector3& target)
{
    const Vector3 place = vehicle->Position();
    if (StreetsLeadTo(target))
    {
        const Traffic_v2::TrafficGPS& gps = *Traffic_v2::TrafficGPS::Instance();
        const Traffic_v2::RouteLine& route = gps.Route();
        const Vector3 end = route.At(route.Length()).position;
        const float from = gps.LeadsOnFrom();
        const float left = route.Length() - from;
        // With 30 m left, the arrow points 22 m ahead. With 12 m left it points to the route's end
        // if that is 8 m from the target, but not if it is 40 m away, unless the place was chosen
        // on the map. With a metre or less left, the route no longer leads.
        if (left > onRoad || (left > 1 && (gps.ChosenPlace() || Distance(end, target) < turnsOff)))
        {
            untilLook = 0; // `next` was ahead before the vehicle came to the street, and lies behind it now
            const Vector3 aside = place - route.At(gps.Progress()).position; // while the vehicle overtakes, or cuts a corner
            // Up to 5 m beside the route the offset is kept whole, so the arrow stays parallel to
            // the road. From 20 m beside it only 5 m remain, and the arrow points back towards the
            // route.
            return (left > onRoad ? route.At(from + onRoad).position : end) + aside * (street / std::max(street, Length(aside)));
        }
    }
    untilLook -= GameTime().Delta();
    // One answer serves for a quarter of a second, about 15 frames at 60 per second; a new target
    // is looked up at once.
    if (untilLook <= 0 || nextLeadsTo != target)
    {
        const Handle<MissionPath> way = MissionPath::ToNext();
        next = way ? way->Lead(place, GameManager::Instance()->VehicleSize.totalBounds.extents.x + beside, vehicle->Forward()) : target;
        nextLeadsTo = target;
        untilLook = lookInterval;
    }
    return next;
}

void WaypointArrow::Turn(ArrowTarget& each)
{
    SceneObject& model = *each.modelTransform;
    const Vector3 along = targetVehicleForArrowPitching ? vehicle->Forward() : -model.Forward();
    // The tilt follows the cosine between the two directions: an `arrowPitch` of 20 gives 20
    // degrees when they agree, 10 at 60 degrees apart, 0 across and -20 when opposed.
    const Quaternion tilt = Quaternion::Euler(Dot(along, carCameraTransform->Forward()) * selectedArrowOffset.arrowPitch, 0, 0);
    Vector3 place = vehicle->Position();
    Quaternion heading = CalculateRotation(place, IsLed(each) ? WayTo(Target(each)) : each.targetPosition);
    // Here the child already holds the offset from HandleLevelLoaded, so it swings round the
    // vehicle with the arrow's heading. In the other case the offset turns with the vehicle, and
    // the arrow keeps its place on it.
    if (offsetOnModel)
        each.modelRenderer->Object().SetLocalRotation(tilt);
    else
    {
        place += vehicle->Rotation() * selectedArrowOffset.offset;
        heading = heading * tilt;
    }
    // The position follows at once and only the rotation is eased. At speed 5, a step of 0.02 s
    // turns a tenth of the way; the clamp stops steps over 0.2 s from overshooting.
    model.SetPose(place, Nlerp(model.Rotation(), heading, Clamp01(GameTime().Step() * arrowLerpSpeed)));
}
}
