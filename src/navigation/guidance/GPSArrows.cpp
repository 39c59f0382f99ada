#include "GPSArrows.h"

#include "TrafficGPS.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "vehicles/PlayersVehicle.h"

#include <cmath>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<GPSArrows> registered;
constexpr float height = 0.08f;   ///< metres above the road
constexpr float inLane = 2;       ///< metres; a goal this close to the route's end lies in the lane
constexpr float shortestWay = 12; ///< metres; a goal further from the route's end gets arrows towards it
constexpr float mostLean = 45;    ///< degrees
constexpr float raise = 0.7f;     ///< metres, where they lean most
constexpr float wide = 1;         ///< metres around an arrow's middle that have to be free,
constexpr float around = 3.5f;    ///< and metres before and behind it

/// The place, or one beside it if a parked car is in the way, preferably towards the middle of the street.
Vector3 BesideWhatStands(const Vector3& place, const Vector3& way)
{
    const Physics& physics = World::Current().Get<Physics>();
    const LayerMask standing = Layers::Current().Mask({"Default"});
    for (const float left : {0.0f, 0.7f, 1.4f, 2.1f, 2.8f, -0.7f, -1.4f})
    {
        const Vector3 beside = place + Vector3{-way.z, 0, way.x} * left;
        if (!physics.SphereCast({beside - way * around + Vector3::Up() * (wide + 0.2f), way}, wide, 2 * around, standing, Triggers::Ignore,
                                AtStart::Report))
            return beside;
    }
    return place;
}
}

void GPSArrows::Describe(Fields<GPSArrows>& fields)
{
    fields.Add<&GPSArrows::arrowPrefab, &GPSArrows::gpsArrowPoosSize, &GPSArrows::distanceBetweenArrows, &GPSArrows::baseArrowColor,
               &GPSArrows::highlightArrowColor>();
}

void GPSArrows::OnCreate()
{
    gps = Get<TrafficGPS>();
    for (int i = 0; i < gpsArrowPoosSize; ++i)
    {
        arrows.push_back(arrowPrefab->Copy({.parent = &Object()}));
        renderers.push_back(arrows.back()->FindBelow<Renderer>());
        renderers.back()->SetEnabled(false);
    }
}

float GPSArrows::LightTime(float speed) { return 0.2f - std::min(speed, 45.0f) * 45 / 2560 * 0.25f; }

float GPSArrows::Lean(Direction turn, float inTurn)
{
    const float lean = mostLean * (1 - std::abs(2 * inTurn - 1));
    return turn == Direction::Left ? lean : turn == Direction::Right ? -lean : 0;
}

/// Takes the new route. As far as it follows the old one, the arrows stay where they are.
void GPSArrows::TakeRoute()
{
    const RouteLine old = std::exchange(route, gps->Route());
    routeVersion = gps->RouteVersion();
    std::optional<float> begin;
    if (!route.IsEmpty())
        begin = old.Along({route.Stretches().front().from.lane, route.Stretches().front().from.pointId}, 0);
    const float shift = phase - begin.value_or(phase);
    phase = shift - distanceBetweenArrows * std::floor(shift / distanceBetweenArrows);
    first = -1;
    FindGoal();
}

void GPSArrows::OnLateUpdate()
{
    if (routeVersion != gps->RouteVersion())
        TakeRoute();
    PlaceArrows();
    RunLight();
}

/// A place along the route, or past its end on the way to the goal, to show where to turn off.
RouteLine::Place GPSArrows::PlaceAt(float along) const
{
    RouteLine::Place place = route.At(along);
    if (along > route.Length())
        place.position = place.position + Normalized(goal - place.position) * (along - route.Length());
    return place;
}

void GPSArrows::FindGoal()
{
    turnOff = 0;
    if (route.IsEmpty())
        return;
    const Vector3 end = route.At(route.Length()).position;
    goal = gps->MarkedPosition();
    goal.y = end.y;
    const float aside = Distance(goal, end);
    turnOff = aside < inLane ? -gps->arrival : aside < shortestWay ? 0 : 2 * distanceBetweenArrows; // a stop has its own frame and arrows
}

/// Skips the first arrow ahead, which would lie under the vehicle.
void GPSArrows::PlaceArrows()
{
    const int next = int(std::ceil((gps->Progress() - phase) / distanceBetweenArrows)) + 1;
    if (next == first)
        return;
    light -= first < 0 ? 0 : float(next - first);
    first = next;
    const auto along = [&](int arrow) { return phase + float(first + arrow) * distanceBetweenArrows; };
    for (shown = 0; shown < int(arrows.size()) && !route.IsEmpty() && along(shown) <= route.Length() + turnOff; ++shown)
    {
        const RouteLine::Place place = PlaceAt(along(shown));
        const Vector3 way = Normalized(PlaceAt(along(shown) + 0.5f).position - PlaceAt(along(shown) - 0.5f).position);
        const float lean = Lean(place.turn, place.inTurn);
        SceneObject& arrow = *arrows[std::size_t(shown)];
        arrow.SetPose(BesideWhatStands(place.position, way) + Vector3::Up() * (height + raise * std::abs(lean) / mostLean),
                      Quaternion::Look(way) * Quaternion::Euler(0, 0, lean));
    }
    for (int i = 0; i < int(renderers.size()); ++i)
        renderers[std::size_t(i)]->SetEnabled(i < shown);
}

void GPSArrows::RunLight()
{
    if (shown == 0)
        return;
    const Handle<Vehicle> vehicle = PlayersVehicle();
    light += GameTime().Delta() / LightTime(vehicle ? vehicle->Velocity() : 0);
    if (light < 0 || light >= float(shown))
        light = 0;
    for (int i = 0; i < shown; ++i)
        renderers[std::size_t(i)]->perDraw.SetColor("_Color", Lerp(baseArrowColor, highlightArrowColor, 1 - std::abs(float(i) - light)));
}
}
