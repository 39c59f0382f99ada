// How a car finds its way along its route, and steers.
#include "RouteWrapper.h"
#include "TrafficCarBehaviour.h"
#include "TrafficCarBody.h"
#include "engine/data/Log.h"
#include "engine/math/Approach.h"
#include "engine/physics/WheelCollider.h"
#include "traffic/TrafficUtils.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
constexpr float calculationSteep = 0.1f; ///< step of t on curves
constexpr float smoothTime = 0.15f;      ///< seconds, for the steering
constexpr float longestStanding = 30;    ///< seconds at a standstill without a red light, after which a car out of sight is removed
}

Vector3 TrafficCarBehaviour::Start(std::size_t stretch) const { return stretch == 0 ? pathPosition : Route[stretch].cachedGlobalPosition; }

float TrafficCarBehaviour::StretchLength(std::size_t stretch) const
{
    return stretch == 0 ? Distance(pathPosition, Route[1].cachedGlobalPosition) : Route[stretch + 1].transitionLength;
}

// Finds the point of the first stretch nearest to the car. It starts with Route[0] and replaces
// that by something nearer, so a route of one point gives that point.
void TrafficCarBehaviour::FindPathPosition()
{
    const Vector3 from = Route[0].cachedGlobalPosition;
    pathPosition = from;
    sqrDistanceFromPath = SquaredLength(CarPosition - from);
    if (Route.size() < 2)
        return;
    if (Route[1].transitionType != TransitionType::Line)
    {
        // Begins at the last known t, so t never goes back within a curve: from 0.4 it tries 0.4,
        // 0.5 and so on to 1. The limit lies a little above 1 because ten float steps of 0.1 add
        // up to slightly more than 1, and the end point would be left out.
        for (float t = pathPositionDelta; t <= 1.001f; t += calculationSteep)
        {
            const Vector3 point = PathPoint(Route[0], Route[1], t);
            if (const float distance = SquaredLength(CarPosition - point); distance < sqrDistanceFromPath)
            {
                pathPosition = point;
                sqrDistanceFromPath = distance;
                pathPositionDelta = t;
            }
        }
        return;
    }
    const Vector3 to = Route[1].cachedGlobalPosition;
    const float length = SquaredLength(to - from);
    // Both points coincide: the division below would be by zero, and a delta of 1 lets
    // DropPassedPoint move on.
    if (length == 0)
    {
        pathPositionDelta = 1;
        return;
    }
    const Vector3 nearest = TrafficUtils::ClosestPointOnLine(from, to, CarPosition);
    if (const float distance = SquaredLength(CarPosition - nearest); distance < sqrDistanceFromPath)
    {
        pathPosition = nearest;
        sqrDistanceFromPath = distance;
        // A ratio of squared lengths: halfway along the line gives 0.25, and the 0.9 that
        // DropPassedPoint asks for is reached after about 95 % of the way.
        pathPositionDelta = SquaredLength(nearest - from) / length;
    }
}

void TrafficCarBehaviour::DropPassedPoint()
{
    if (pathPositionDelta < 1 - calculationSteep || Route.size() < 3)
        return;
    // Has to come before the erase, which turns this point into Route[0].
    if (Route[1].newGroup)
        RouteWrapper->RemoveFromCrossroad(Route[1].crossing);
    Route.erase(Route.begin());
    // The delta belongs to the first stretch, which is now another one. A leftover 0.9 would make
    // the search on a curve start near its end.
    pathPositionDelta = 0;
}

void TrafficCarBehaviour::NoticeRoadEnd()
{
    const bool isSeen = CarBody && CarBody->visible;
    // Time at a red light is neither counted nor forgotten: the sum stays as it is until the car
    // drives faster than 0.2.
    stood = CurrentVelocity > 0.2f ? 0 : stood + (HasRedLight() ? 0 : GameTime().Delta());
    if (!isSeen && (IsStuck() || stood > longestStanding))
        return RouteWrapper->NoticeRoadEnd();
    if (TargetVelocity >= 0.1f || !Braking || RouteWrapper->HasNextPoint() || RouteWrapper->HasNextGroup())
        return;
    if (timeToNoticeEnd > 0)
        timeToNoticeEnd -= GameTime().Delta();
    else if (!isSeen)
        RouteWrapper->NoticeRoadEnd();
}

void TrafficCarBehaviour::FindLookAheadPosition()
{
    if (Route.empty())
        return Log().Warning("TRAFFIC: EMPTY ROAD", ShortText());
    // The order counts: dropping a point relies on the delta just found, and LookAhead measures
    // from pathPosition.
    FindPathPosition();
    DropPassedPoint();
    NoticeRoadEnd();
    if (Route.empty()) // its road ended, and it was put elsewhere or taken off
        return;
    const bool isTurning = (WaitingOnCrossroad || OnCrossroad) && CarTurnDirection != Direction::Straight;
    // At a standstill it looks frontStopOffset ahead, at half of MaxVelocity midway between that
    // and maxLookPathDistance. In a turn at a crossing the distance does not depend on the speed.
    LookAheadDistance = isTurning ? frontStopOffset + 2 * unitScale
                                  : Lerp(frontStopOffset, maxLookPathDistance, MaxVelocity > 0 ? CurrentVelocity / MaxVelocity : 0);
    LookAhead();
    const Vector3 offset = pathPosition - CarPosition;
    if (Length(offset) > 0.5f * unitScale && currentLookAheadDistance > (maxLookPathDistance - frontStopOffset) / 2)
        LookAheadPosition += offset * pathCorrection;
}

/// Takes the next point into the route, if there is one that the car may drive to.
bool TrafficCarBehaviour::GrowRoute()
{
    if (RouteWrapper->HasNextPoint())
        return Route.push_back(*RouteWrapper->GetNextPoint()), true;
    if (Braking)
        return false;
    const bool goesOn = RouteWrapper->HasNextGroup();
    if (goesOn && RouteWrapper->HasGreenLight())
        if (const std::optional<TrafficPointData> next = RouteWrapper->GetNextPoint())
            return Route.push_back(*next), true;
    Braking = true;
    // Taken before another point may be added below, so the car still stops at the end of its
    // lane.
    roadEndPos = Route.back().cachedGlobalPosition;
    if (goesOn)
    {
        GetCrossRoadDirection(RouteWrapper->GetNextGroups());
        if (!Sign) // the path already leads into the chosen lane
            if (const std::optional<TrafficPointData> next = RouteWrapper->GetNextPoint())
                Route.push_back(*next);
    }
    return false;
}

// Goes along the route from pathPosition and returns how far it got; less than wanted means that
// the route ended. With 15 wanted and straight stretches of 10 and 20, it walks 10, then puts the
// place at 5 / 20 = 0.25 of the second. On curves it adds up short chords and may overshoot by
// part of a step. Without a stretch to walk, place is left alone.
float TrafficCarBehaviour::WalkRoute(float wanted, Vector3& place) const
{
    float walked = 0;
    for (std::size_t i = 0; walked < wanted && i + 1 < Route.size(); ++i)
    {
        const TrafficPointData &from = Route[i], &to = Route[i + 1];
        if (to.transitionType == TransitionType::Line)
        {
            const float length = StretchLength(i), left = wanted - walked;
            place = LerpUnclamped(Start(i), to.cachedGlobalPosition, length > left ? left / length : 1);
            if (length > left)
                return wanted;
            walked += length;
            continue;
        }
        float t = i == 0 ? pathPositionDelta : 0;
        for (Vector3 last = PathPoint(from, to, t); t < 1 && walked < wanted; last = place)
        {
            t += calculationSteep;
            place = PathPoint(from, to, t);
            walked += Distance(last, place);
        }
    }
    return walked;
}

void TrafficCarBehaviour::LookAhead()
{
    float toRoute = 0;
    // A single point has no stretch, so the way from the car to that point counts instead.
    if (Route.size() == 1)
    {
        LookAheadPosition = Route[0].cachedGlobalPosition;
        toRoute = Distance(CarPosition, LookAheadPosition);
    }
    float walked;
    // Each round walks again from the car, as GrowRoute may have made the route longer.
    do
        walked = WalkRoute(LookAheadDistance - toRoute, LookAheadPosition);
    while (walked < LookAheadDistance - toRoute && GrowRoute());
    currentLookAheadDistance = toRoute + walked;
}

void TrafficCarBehaviour::FindSteeringPosition()
{
    WalkRoute(std::min(maxSteeringPathDistance, LookAheadDistance), steeringPathPosition);
    // The cross product with up is level and at right angles to the path: for a path along +z it
    // is +x. A positive shift thus lies on the side to which Steer turns with a positive angle.
    if (const float aside = letsHimPass ? 0.4f : evasion; aside != 0) // beside its path, whichever way the car is turned
        steeringPathPosition += Normalized(Cross(Vector3::Up(), steeringPathPosition - pathPosition)) * aside;
}

void TrafficCarBehaviour::Steer()
{
    const Vector3 flat{steeringPathPosition.x, CarPosition.y, steeringPathPosition.z};
    const Vector3 to = Normalized(flat - CarPosition), ahead = Object().Forward(), forward{ahead.x, 0, ahead.z};
    const float wanted = IsBackingUp() ? 0 : Angle(forward, to) * (Cross(forward, to).y < 0 ? -1 : 1);
    CurrentSteeringAngle = SmoothDamp(CurrentSteeringAngle, wanted, smoothAngle, smoothTime, GameClock::Step());
    if (wheelColliders.size() >= 4)
        wheelColliders[0]->steerAngle = wheelColliders[1]->steerAngle = CurrentSteeringAngle;
}
}
