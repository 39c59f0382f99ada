// What a car learns from its rays, and how it enters and leaves crossroads.
#include "TrafficCarBehaviour.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "mission/recording/GameStateRecorder.h"

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
constexpr float standing = 0.01f;
// See CheckDirectionOnCrossroad, where it keeps a point close to the car from deciding the turn.
constexpr float nearPoint = 33; ///< units; if the next point of the chain is nearer, the one after it decides the turn
constexpr float turnAngle = 10; ///< degrees; less is straight on

// Casts a ray as long as the way itself, so callers set the range by its length. Triggers count as
// hits, and the car's own body is left out.
std::optional<Hit> Look(const Vector3& origin, const Vector3& way, std::initializer_list<std::string_view> layers,
                        const Handle<RigidBody>& own)
{
    return World::Current().Get<Physics>().Raycast({origin, Normalized(way)}, Length(way), Layers::Current().Mask(layers), Triggers::Hit,
                                                   own);
}
bool IsOn(const Hit& hit, const char* layer) { return hit.collider->Object().Layer() == Layers::Current().Index(layer); }
}

// Casts one front ray per call, so it takes three calls to look along the whole front.
void TrafficCarBehaviour::UpdateRay()
{
    if (!crashed && !GameStateRecorder::IsTurningBack())
        CheckRay();
}

/// Finds the next ray. The rays start at the right corner, the middle and the left corner of the front in turn.
void TrafficCarBehaviour::FindRay(Vector3& origin, Vector3& way) const
{
    const Vector3 middle = Object().PointToWorld({0, nose.y, nose.z});
    origin = Object().PointToWorld({nose.x * float(1 - rayPositionIndex), nose.y, nose.z});
    // Measured from the middle for all three rays, which keeps them parallel.
    const Vector3 along = waypointPosition[1] - middle;
    way = Normalized(Lerp(trans_forward, Normalized(Vector3{along.x, 0, along.z}), rayAngleFactor)) * rayLength;
}

void TrafficCarBehaviour::CheckRay()
{
    const float half = defaultRayLength / 2;
    // In a turn the ray gets shorter, so the car reacts less to what lies beyond its curve. With a
    // length of 12, steering of 0.1 leaves 9.6 and 0.25 leaves 6.
    rayLength = std::abs(horizontal) >= 0.1f ? half + Lerp(half, 0.0f, std::abs(4 * horizontal)) : defaultRayLength;
    rayPositionIndex = (rayPositionIndex + 1) % 3;
    Vector3 origin, way;
    FindRay(origin, way);
    // One free ray is enough to stop following a car; braking goes on until its time is up.
    if (const std::optional<Hit> hit = Look(origin, way, {"TrafficCar", "Crossroad", "Vehicle"}, rigid); !hit)
        slowCarAhead = false;
    else if (IsOn(*hit, "TrafficCar"))
    {
        if (!SeeCar(*hit))
            return;
    }
    else if (IsOn(*hit, "Crossroad"))
    {
        // A car that waits or is already on a crossroad doesn't ask again, but goes on to look for
        // the exit below.
        if (!crossroadStop && !onCrossroad && !SeeCrossroad(*hit))
            return;
    }
    else // the player: the nearer they are, the harder and longer the car brakes
    {
        // A player at 3 of 12 units gives 0.75, so the car brakes for 0.75 seconds with 0.75 of
        // its greatest force.
        const float nearness = 1 - hit->distance / rayLength;
        braking = true;
        disableBrakingTime = GameTime().Now() + nearness;
        currentCarBrakeFactor = nearness * maxBrakeForce;
    }
    if (onCrossroad)
        CheckBackRay();
}

/// Reacts to a car ahead. False if that one doesn't matter.
bool TrafficCarBehaviour::SeeCar(const Hit& hit)
{
    // The car seen last is replaced even if the new one turns out not to matter; the old one is
    // needed just below.
    const Handle<TrafficCarBehaviour> old = std::exchange(carInFrontOfMe, hit.collider->FindAbove<TrafficCarBehaviour>());
    // Oncoming cars are ignored.
    if (!carInFrontOfMe || Dot(trans_forward, carInFrontOfMe->Object().Forward()) < 0)
        return false;
    // While forceGo lasts, the same car no longer sets off braking, so this one can get past. A
    // different car still does, and so does any car on a crossroad.
    if (!onCrossroad && forceGo && carInFrontOfMe == old)
        return true;
    disableBrakingTime = GameTime().Now() + minBrakingDuration;
    if (carInFrontOfMe->crashed)
    {
        braking = true;
        slowCarAhead = false;
        currentCarBrakeFactor = maxBrakeForce;
        return true;
    }
    slowerCarCurrentTranslateSpeed = carInFrontOfMe->currentTranslateSpeed;
    currentCarBrakeFactor = maxBrakeForce * (1 - hit.distance / rayLength);
    slowCarAhead = Angle(trans_forward, carInFrontOfMe->trans_forward) < 45;
    // A car going roughly the same way is followed, and braked for only in the nearer half of the
    // ray: with a length of 12 it is followed at 8 and also braked for at 5. One that stands
    // across is braked for at any distance.
    braking = !slowCarAhead || 2 * hit.distance < rayLength;
    // Otherwise two cars that are in each other's way would stand there for good.
    if (!slowCarAhead && std::max(currentTranslateSpeed, carInFrontOfMe->currentTranslateSpeed) < standing)
    {
        CheckLeftRay();
        ForceGo();
    }
    return true;
}

bool TrafficCarBehaviour::SeeCrossroad(const Hit& hit)
{
    const Handle<TrafficCrossroadCollider> entry = hit.collider->Get<TrafficCrossroadCollider>();
    const bool hasLights = entry && entry->type == TrafficCrossroadCollider::Type::trafficLight;
    if (!entry || (hasLights && Dot(entry->Object().Forward(), trans_forward) > 0)) // a car that comes from behind is leaving
        return false;
    const DirectionOnCrossroad direction = CheckDirectionOnCrossroad();
    // Kept by a car that has to wait as well, because LeaveCrossroads uses the first collider of
    // the list to sign the car off.
    currentCrossList = entry->GetExitingCrossColliderList();
    crossroadStop = !entry->CanEnterOnCrossroads(*this, direction);
    // At traffic lights the car counts as on the crossroad even while it waits. Elsewhere it does
    // so only once let in, here or later by EnterOnCrossway.
    onCrossroad = hasLights || !crossroadStop;
    // The 1.01 keeps the force above zero at the very end of the ray. CalculateInput only
    // multiplies it, so from zero it would never grow. Halfway along the ray a greatest force of 3
    // gives 1.53.
    crossroadBrakeForce = maxBrakeForce * (1.01f - hit.distance / rayLength);
    StartRoutine(StartBlink(direction), "blink");
    return true;
}

/// Notices that the car has left the crossroad.
void TrafficCarBehaviour::CheckBackRay()
{
    // Looks back over twice the usual length, from a unit above the car's origin.
    const std::optional<Hit> hit =
        Look(Position() + Vector3::Up() * unitScale, trans_forward * (-2 * defaultRayLength), {"Crossroad"}, rigid);
    const Handle<TrafficCrossroadCollider> exit = hit ? hit->collider->Get<TrafficCrossroadCollider>() : nullptr;
    // Only the exits of the crossroad that the car entered count, not colliders of another one
    // nearby.
    if (!exit || std::ranges::count(currentCrossList, exit) == 0)
        return;
    // Unless it is a basic one, the collider has to face the way the car drives; one that faces it
    // is an entrance.
    if (exit->type == TrafficCrossroadCollider::Type::basic || Dot(exit->Object().Forward(), trans_forward) >= 0)
        LeaveCrossroads();
}

void TrafficCarBehaviour::LeaveCrossroads()
{
    onCrossroad = crossroadStop = false;
    // The list is emptied before the crossroad is told, so a further call finds nothing to sign
    // off and just clears the flags.
    const auto left = std::exchange(currentCrossList, {});
    if (!left.empty() && left.front())
        left.front()->RemoveCar(*this);
}

void TrafficCarBehaviour::EnterOnCrossway()
{
    // The car also stops following the one ahead, so that its throttle may rise at once.
    slowCarAhead = crossroadStop = false;
    onCrossroad = true;
}

/// Lets the other car wait if it stands on the left.
void TrafficCarBehaviour::CheckLeftRay()
{
    // Forward minus right points 45 degrees to the left.
    const Vector3 way = Normalized(trans_forward - Object().Right()) * (2 * defaultRayLength);
    const std::optional<Hit> hit = Look(waypointCalculationPosition, way, {"TrafficCar"}, rigid);
    if (!hit || hit->collider->FindAbove<TrafficCarBehaviour>() != carInFrontOfMe)
        return;
    // The other car is held for a second, about as long as ForceGo lets this one ignore it.
    carInFrontOfMe->braking = true;
    carInFrontOfMe->disableBrakingTime = GameTime().Now() + 1;
}

void TrafficCarBehaviour::ForceGo()
{
    forceGo = true;
    After(1, [this] { forceGo = false; }, "force");
}

DirectionOnCrossroad TrafficCarBehaviour::CheckDirectionOnCrossroad() const
{
    const bool isOrdered = carDirection == DrivingDirection::Ordered;
    // Backwards the car drives towards the point whose path it is on, so that point itself is the
    // next.
    const Handle<Traffic::TrafficPoint> here = analizedTrafficPoint[0], next = isOrdered ? here->NextTrafficPoint : here;
    if (!next)
        return DirectionOnCrossroad::straight;
    Vector3 target = next->Center();
    const Handle<Traffic::TrafficPoint> further = isOrdered ? next->NextTrafficPoint : next->PreviousTrafficPoint;
    // A point close by may lie before the bend and would hide the turn, so the one after it is
    // taken.
    if (further && Distance(target, Position()) < nearPoint * unitScale)
        target = further->Center();
    const float turn = DeltaAngle(Heading(waypointPosition[1] - Object().PointToWorld({0, nose.y, nose.z})),
                                  Heading(target - waypointCalculationPosition));
    // A turn of 25 degrees is right and −25 left, while 5 is straight on. So is 175, where the
    // target lies almost behind and tells nothing about a side.
    if (std::abs(turn) <= turnAngle || std::abs(turn) >= 180 - turnAngle)
        return DirectionOnCrossroad::straight;
    return turn > 0 ? DirectionOnCrossroad::right : DirectionOnCrossroad::left;
}
}
