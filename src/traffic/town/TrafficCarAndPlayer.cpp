// How a car treats the player: when it stops for him, lets him pass, goes round him, or makes room.
#include "KeptFree.h"
#include "TrafficCarBehaviour.h"
#include "TrafficCrossing.h"
#include "TrafficLineGroup.h"
#include "engine/math/Degrees.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/car/Siren.h"

#include <array>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<KeptFree> registered;
constexpr float farthest = 4; ///< metres that he drives on while it looks ahead
}

/// So far away, unless something else stands nearer.
void TrafficCarBehaviour::StopForPlayer(Vehicle& player, const Vector3& way, float distance)
{
    if (ObstacleDetected && Distance(CarPosition, ObstaclePosition) <= distance)
        return;
    ObstacleDetected = true;
    ObstacleRigidbody = player.Rigidbody();
    ObstaclePosition = CarPosition + way * distance;
}

/// Along its way as far as it needs to stop, also round bends, and where he is about to drive. He may come from anywhere, and a touch
/// ends his mission.
void TrafficCarBehaviour::LookForPlayer()
{
    const Handle<Vehicle> player = PlayersVehicle();
    const float stopping = std::max(6 * unitScale, CurrentVelocity * CurrentVelocity / 7 + CurrentVelocity * 0.3f + 1);
    const float reach = frontStopOffset + stopping;
    if (!player || evasion != 0 || Route.size() < 2 || Distance(CarPosition, player->Position()) > reach + farthest + 8)
        return;
    const Vector3 driven = player->Rigidbody()->Velocity() * foreseen;
    const float length = std::min(Length(driven), farthest);
    const Vector3 back = length > 0.1f ? Normalized(-driven) : Vector3::Up();
    const Physics& physics = World::Current().Get<Physics>();
    const LayerMask layer = Layers::Current().Mask({"Vehicle"});
    const float radius = shape.extents.x + 0.2f;
    for (float ahead = frontStopOffset - radius; ahead < reach; ahead += 1)
    {
        // Where it will be, moved back by the way that he drives until then.
        Vector3 place = pathPosition;
        if (const float walked = WalkRoute(ahead, false, place); walked < ahead)
            place += Quaternion::Euler(Route.back().cachedGlobalRotation) * Vector3::Forward() * (ahead - walked);
        if (physics.SphereCast({place + Vector3::Up() * (radius + 0.2f), back}, radius, std::max(length, 0.1f), layer, Triggers::Ignore,
                               AtStart::Report))
            return StopForPlayer(*player, Normalized(place - CarPosition), std::max(0.0f, ahead - radius));
    }
}

/// To the player who comes towards it with his siren on, or over the middle of the street: he may have to pass something that stands there.
void TrafficCarBehaviour::GiveWay()
{
    constexpr float seen = 45, street = 6, overMiddle = 2.8f; ///< metres ahead, and between him and its own way
    const Handle<Vehicle> player = PlayersVehicle();
    const Vector3 him = player ? Object().PointToLocal(player->Position()) : Vector3();
    const bool comes = player && him.z > 0 && him.z < seen && Dot(player->Rigidbody()->Velocity(), Object().Forward()) < -1 &&
                       Dot(player->Object().Forward(), Object().Forward()) < -0.7f;
    const float room = IsSirenOn() || pulledOver != 0 ? street : overMiddle; // it goes on waiting while he swings back
    pulledOver = comes && !OnCrossroad && evasion == 0 && std::abs(him.x) < room ? 0.4f : 0;
    const float stopping = frontStopOffset + stopDistance + 1 + CurrentVelocity * CurrentVelocity / 30;
    if (pulledOver != 0)
        StopForPlayer(*player, Object().Forward(), stopping);
}

void TrafficCarBehaviour::LeaveStopsFree()
{
    constexpr float laneWidth = 3, slow = 3, missed = 12; ///< metres, metres a second, metres that he drove too far
    const Handle<Vehicle> player = PlayersVehicle();
    const Vector3 him = player ? Object().PointToLocal(player->Position()) : Vector3();
    if (him.z <= 0 || him.z > freeToOvertake || std::abs(him.x) > laneWidth || player->Velocity() > slow || evasion != 0)
        return;
    for (const Handle<KeptFree>& stop : World::Current().FindAll<KeptFree>())
    {
        const Vector3 place = Object().PointToLocal(stop->Position());
        const float begin = place.z - stop->length / 2;
        if (std::abs(place.x) < laneWidth && begin > shape.extents.z && begin < him.z && him.z < place.z + stop->length / 2 + missed)
            StopForPlayer(*player, Object().Forward(), begin);
    }
}

/// On a crossing each of them would let the other go first, for ever. Elsewhere there is room on the other lane alone: while that isn't
/// free, it waits for as long as he sees it.
void TrafficCarBehaviour::GoRoundPlayer()
{
    const Handle<Vehicle> player = PlayersVehicle();
    if (player)
        MakeRoomFor(*player);
    if (!player || std::abs(player->Velocity()) > 0.5f || Object().PointToLocal(player->Position()).z < -5)
        evasion = blockedTime = 0;
    else if ((isTooNear || (ObstacleDetected && IsPlayer(ObstacleRigidbody))) && CurrentVelocity < 0.1f)
        LosePatience(*player);
    if (wayToBackUp > 0 && !IsFreeBehind(std::min(wayToBackUp, 0.7f)))
        wayToBackUp = 0;
}

/// It swings out, and backs up where it is too near for that.
void TrafficCarBehaviour::LosePatience(const Vehicle& player)
{
    const bool mayWait = evasion == 0 && Dot(Object().Forward(), player.Object().Forward()) >= 0.7f && MayWaitHimself(player);
    blockedTime += mayWait ? timeSinceLook / patienceBehind : timeSinceLook;
    const int attempt = int(blockedTime / patience) - 1;
    if (attempt >= 0 && (OnCrossroad || evasion != 0 || (blockedTime > (mayWait ? longestBlocking : patience) && IsOtherLaneFree())))
        SwingOut(player, attempt);
    if (isTooNear && IsStuck() && wayToBackUp <= 0 && IsFreeBehind(0.7f))
    {
        wayToBackUp = std::max(3.0f, shape.extents.z); // a long one needs more room to swing out
        backingSpeed = 1;
        blockedTime += patience; // then it tries the next way round him
    }
}

/// Ever wider; on a crossing then on his other side.
void TrafficCarBehaviour::SwingOut(const Vehicle& player, int attempt)
{
    const auto aside = [this](const Vector3& place) { return Object().PointToLocal(place).x; };
    if (evasion == 0)
        nearerSide = !OnCrossroad || aside(player.Position()) > aside(LookAheadPosition) ? -1.0f : 1.0f;
    const int ways = int(evasions.size());
    evasion = OnCrossroad ? evasions[attempt % ways] * (attempt / ways % 2 == 0 ? nearerSide : -nearerSide)
                          : -overtaking[attempt % int(overtaking.size())];
}

/// For a red light, or for somebody ahead.
bool TrafficCarBehaviour::MayWaitHimself(const Vehicle& player) const
{
    const Handle<TrafficLineGroup> lane = Route.empty() ? nullptr : Route[0].lane;
    const bool isHeld = lane && lane->crossing && !lane->crossing->IsGreen(lane->incomingSide) &&
                        Distance(player.Position(), lane->points.back().cachedGlobalPosition) < beforeCrossing;
    return isHeld || World::Current().Get<Physics>().Raycast({player.Position() + Vector3::Up(), player.Object().Forward()}, 12,
                                                             Layers::Current().Mask({"TrafficCar"}), Triggers::Ignore);
}

/// He backs up towards it, or has come in its lane and creeps on: beside him others may wait for a light.
void TrafficCarBehaviour::MakeRoomFor(Vehicle& player)
{
    constexpr float creeping = 3, nose = 5; ///< metres a second, metres before it
    const Vector3 velocity = player.Rigidbody()->Velocity();
    const float nearing = -Dot(velocity, Object().Forward());
    if (nearing < 0.3f || !ObstacleDetected || !IsPlayer(ObstacleRigidbody))
        return;
    const bool backsUp = Dot(velocity, player.Object().Forward()) <= 0;
    const bool insists = Dot(player.Object().Forward(), Object().Forward()) < -0.7f && nearing < creeping &&
                         CurrentVelocity < 1.5f * creeping && DistanceToStop() < nose;
    if (!backsUp && !insists)
        return;
    wayToBackUp = 2;
    backingSpeed = nearing + 1;
}

/// Whoever waits behind it can't know why.
bool TrafficCarBehaviour::IsStuck() const { return blockedTime > longestBlocking; }

bool TrafficCarBehaviour::IsFreeBehind(float distance) const
{
    const Vector3 back = -Object().Forward();
    const Vector3 middle = CarPosition + Object().Up() * (shape.extents.x + 0.2f);
    std::array<Hit, 10> hits;
    const int count = World::Current().Get<Physics>().SphereCastAll({middle, back}, shape.extents.x, shape.extents.z - shape.extents.x + distance,
                                                                    crashLayer, Triggers::Hit, hits);
    return std::ranges::all_of(std::span(hits).first(count), [this](const Hit& hit) { return hit.body == CarRigidbody; });
}

/// To its left, for long enough to pass somebody who stands in its own.
bool TrafficCarBehaviour::IsOtherLaneFree() const
{
    const Vector3 from = Object().PointToWorld({-overtaking[overtaking.size() / 2], shape.extents.x + 0.2f, 0});
    return !World::Current().Get<Physics>().SphereCast({from, Object().Forward()}, shape.extents.x, freeToOvertake, crashLayer,
                                                       Triggers::Hit, AtStart::Report);
}

/// Straight, as its sides are free.
void TrafficCarBehaviour::BackUp()
{
    wayToBackUp -= CurrentVelocity * GameClock::Step();
    wheelBraking = forwardVelocity > 0 || wayToBackUp <= 0;
    for (std::size_t i = 0; i < wheelColliders.size(); ++i)
    {
        wheelColliders[i]->motorTorque = i < 2 && !wheelBraking && forwardVelocity > -backingSpeed ? -motorTorque : 0;
        wheelColliders[i]->brakeTorque = wheelBraking ? brakeTorque : 0;
    }
}

/// Where it is after the next metre, if it steers on like this. Right beside him its way is no guide.
bool TrafficCarBehaviour::WouldTouchSomething() const
{
    const Handle<Vehicle> player = PlayersVehicle();
    if (!player || wheelColliders.size() < 4 || Distance(CarPosition, player->Position()) > shape.extents.z + 8)
        return false;
    const float toRear = Object().PointToLocal(wheelColliders[2]->Position()).z;
    const float wheelbase = Object().PointToLocal(wheelColliders[0]->Position()).z - toRear;
    for (const float driven : {0.3f, 0.6f, 0.9f, 1.2f})
    {
        const float turn = driven * std::tan(CurrentSteeringAngle / degreesPerRadian) / wheelbase; // radians
        const Quaternion turned = Object().Rotation() * Quaternion::Euler(0, turn * degreesPerRadian, 0);
        const Vector3 rear = Object().PointToWorld({0, 0, toRear}) + (Object().Forward() + turned * Vector3::Forward()) * (driven / 2);
        if (TouchesSomething(rear - turned * Vector3::Forward() * toRear, turned))
            return true;
    }
    return false;
}

/// Its outline there, a little wider than it is: a sphere runs along the edges. Beside its way other things stand, too.
bool TrafficCarBehaviour::TouchesSomething(const Vector3& place, const Quaternion& rotation) const
{
    constexpr float radius = 0.3f, gap = 0.2f, height = 0.75f;
    const Physics& physics = World::Current().Get<Physics>();
    const LayerMask layers = evasion == 0 ? Layers::Current().Mask({"Vehicle"}) : Layers::Current().TouchedBy(Object().Layer());
    const float aside = shape.extents.x + gap - radius, along = shape.extents.z + gap - radius;
    const auto corner = [&](float x, float z) { return place + rotation * Vector3{x * aside, height, shape.center.z + z * along}; };
    const Vector3 corners[]{corner(-1, 1), corner(1, 1), corner(1, -1), corner(-1, -1)};
    for (int i = 0; i < 4; ++i)
    {
        const Vector3 edge = corners[(i + 1) % 4] - corners[i];
        std::array<Hit, 10> hits;
        const int count =
            physics.SphereCastAll({corners[i], Normalized(edge)}, radius, Length(edge), layers, Triggers::Ignore, hits, AtStart::Report);
        if (std::ranges::any_of(std::span(hits).first(count), [this](const Hit& hit) { return hit.body != CarRigidbody; }))
            return true;
    }
    return false;
}
}
