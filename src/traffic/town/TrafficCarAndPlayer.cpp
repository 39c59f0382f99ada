// How a car treats the player.
#include "KeptFree.h"
#include "RouteWrapper.h"
#include "TrafficCarBehaviour.h"
#include "TrafficCrossing.h"
#include "TrafficLineGroup.h"
#include "TrafficManager.h"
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
constexpr Vector3 nowhere{INFINITY, 0, 0};
}

/// What a car wants as it sees the player. Each rule looks for itself and changes nothing; HeedPlayer decides what counts.
struct TrafficCarBehaviour::Manners
{
    const TrafficCarBehaviour& car;
    Vehicle& player;
    const SceneObject& own = car.Object();
    const Vector3 place = own.PointToLocal(player.Position()); ///< to its right, above it, ahead
    const Vector3 velocity = player.Rigidbody()->Velocity();
    const float nearing = -Dot(velocity, own.Forward());                ///< metres a second, against its way
    const float facing = Dot(player.Object().Forward(), own.Forward()); ///< 1: he looks where it does, -1: towards it
    const Physics& physics = World::Current().Get<Physics>();
    const LayerMask vehicles = Layers::Current().Mask({"Vehicle"});
    const bool stands = player.Velocity() <= 0.5f && place.z >= -5; ///< and isn't passed yet

    // Where to stop.

    Vector3 Ahead(float metres) const { return car.CarPosition + own.Forward() * metres; }

    /// Also round bends, and where he is about to drive: he may come from anywhere, and a touch ends his mission.
    Vector3 StopBeforeHim() const
    {
        constexpr float farthest = 4; ///< metres that he drives on while it looks ahead
        const float speed = car.CurrentVelocity;
        const float reach = car.frontStopOffset + std::max(6 * car.unitScale, speed * speed / 7 + speed * 0.3f + 1);
        if (car.Route.size() < 2 || Length(place) > reach + farthest + 8)
            return nowhere;
        const Vector3 driven = velocity * car.foreseen;
        const float length = std::min(Length(driven), farthest), radius = car.shape.extents.x + 0.2f;
        const Vector3 back = length > 0.1f ? Normalized(-driven) : Vector3::Up();
        for (float ahead = car.frontStopOffset - radius; ahead < reach; ahead += 1)
        {
            // Where it will be, moved back by the way that he drives until then.
            Vector3 there = car.pathPosition;
            if (const float walked = car.WalkRoute(ahead, there); walked < ahead)
                there += Quaternion::Euler(car.Route.back().cachedGlobalRotation) * Vector3::Forward() * (ahead - walked);
            if (physics.SphereCast({there + Vector3::Up() * (radius + 0.2f), back}, radius, std::max(length, 0.1f), vehicles,
                                   Triggers::Ignore, AtStart::Report))
                return car.CarPosition + Normalized(there - car.CarPosition) * std::max(0.0f, ahead - radius);
        }
        return nowhere;
    }

    /// He comes with his siren on, or over the middle of the street: he may have to pass something that stands there.
    Vector3 StopToLetPass() const
    {
        constexpr float seen = 45, street = 6, overMiddle = 2.8f;                ///< metres ahead, and between him and its own way
        const float room = IsSirenOn() || car.letsHimPass ? street : overMiddle; // it goes on waiting while he swings back
        if (car.OnCrossroad || nearing <= 1 || facing >= -0.7f || place.z <= 0 || place.z >= seen || std::abs(place.x) >= room)
            return nowhere;
        return Ahead(car.frontStopOffset + car.stopDistance + 1 + car.CurrentVelocity * car.CurrentVelocity / 30);
    }

    /// He may have driven too far, and back up.
    Vector3 StopBeforeMissedStop() const
    {
        constexpr float laneWidth = 3, slow = 3, missed = 12; ///< metres, metres a second, metres that he drove too far
        float nearest = INFINITY;
        if (place.z <= 0 || place.z > car.freeToOvertake || std::abs(place.x) > laneWidth || player.Velocity() > slow)
            return nowhere;
        for (const Handle<KeptFree>& stop : World::Current().FindAll<KeptFree>())
        {
            const Vector3 middle = own.PointToLocal(stop->Position());
            const float begin = middle.z - stop->length / 2, end = middle.z + stop->length / 2;
            if (std::abs(middle.x) < laneWidth && begin > car.shape.extents.z && begin < place.z && place.z < end + missed)
                nearest = std::min(nearest, begin);
        }
        return nearest < INFINITY ? Ahead(nearest) : nowhere;
    }

    /// At a red light it leaves him the way into a goal beside it, which leads over its lane from ahead.
    Vector3 StopBeforeWayIn() const
    {
        constexpr float beside = 6, soon = 20; ///< metres
        float nearest = INFINITY;
        if (!car.HasRedLight())
            return nowhere;
        for (const Handle<KeptFree>& stop : World::Current().FindAll<KeptFree>())
        {
            const Vector3 middle = own.PointToLocal(stop->Position());
            const float begin = middle.z - stop->length / 2;
            const bool isEnteredFromAhead = Dot(stop->Object().Forward(), own.Forward()) < -0.7f;
            if (isEnteredFromAhead && middle.x > 0 && middle.x < beside && begin > car.shape.extents.z && begin < soon)
                nearest = std::min(nearest, begin);
        }
        return nearest < INFINITY ? Ahead(nearest) : nowhere;
    }

    // How to go on before him.

    bool Waits() const
    {
        return stands && car.CurrentVelocity < 0.1f && (car.isTooNear || car.IsPlayer(car.ObstacleRigidbody) || IsWayRoundTaken());
    }

    /// Somebody else stands there, maybe nose to nose with it.
    bool IsWayRoundTaken() const { return car.evasion != 0 && car.ObstacleDetected && !car.IsPlayer(car.ObstacleRigidbody); }

    /// He backs up towards it, or has come in its lane and creeps on: beside him others may wait for a light.
    bool WantsRoom() const
    {
        constexpr float creeping = 3, near = 9; ///< metres a second, metres from its nose to his middle
        const bool backsUp = Dot(velocity, player.Object().Forward()) <= 0;
        const bool insists =
            facing < -0.7f && nearing < creeping && car.CurrentVelocity < 1.5f * creeping && place.z < car.shape.extents.z + near;
        return nearing > 0.5f && car.IsPlayer(car.ObstacleRigidbody) && (backsUp || insists);
    }

    /// Metres. Who stands behind somebody without the room for it makes that.
    float WayToBackUp() const
    {
        constexpr float room = 3;
        if (WantsRoom())
            return 2;
        if (car.wayToBackUp > 0)
            return car.wayToBackUp;
        if (car.isTooNear && car.IsStuck() && Waits())
            return std::max(room, car.shape.extents.z); // a long one needs more room to swing out
        const Handle<TrafficCarBehaviour> ahead = car.ObstacleRigidbody ? car.ObstacleRigidbody->Get<TrafficCarBehaviour>() : nullptr;
        return ahead && ahead->lacksRoomBehind ? room : 0;
    }

    /// For a red light, or for somebody ahead.
    bool MayWaitHimself() const
    {
        const bool isHeld =
            car.HasRedLight() && Distance(player.Position(), car.OwnLane()->points.back().cachedGlobalPosition) < car.beforeCrossing;
        const Ray ahead{player.Position() + Vector3::Up(), player.Object().Forward()};
        return facing >= 0.7f && (isHeld || physics.Raycast(ahead, 12, Layers::Current().Mask({"TrafficCar"}), Triggers::Ignore));
    }

    /// Where he leaves more room. In a street that is the other lane.
    float FirstSide() const { return car.OnCrossroad && place.x <= own.PointToLocal(car.LookAheadPosition).x ? 1.0f : -1.0f; }

    /// Metres to the right of its way, ever wider.
    float WayRound() const
    {
        const int attempt = int(car.waited / car.patience) - 1;
        return attempt < 0 ? 0 : car.OnCrossroad ? WayRoundOnCrossing(attempt) : WayRoundInStreet(attempt);
    }

    /// Each of them would let the other go first, for ever: it tries one side, then the other.
    float WayRoundOnCrossing(int attempt) const
    {
        const int ways = int(car.evasions.size());
        return car.evasions[attempt % ways] * (attempt / ways % 2 == 0 ? car.firstSide : -car.firstSide);
    }

    /// Over the other lane. While that isn't free, it waits for as long as he sees it.
    float WayRoundInStreet(int attempt) const
    {
        const bool isPassing = car.evasion != 0 && !IsWayRoundTaken();
        const bool mayPass = isPassing || ((car.IsStuck() || !MayWaitHimself()) && IsOtherLaneFree());
        return mayPass ? -car.overtaking[attempt % car.overtaking.size()] : 0;
    }

    // What room there is.

    bool IsFreeBehind() const
    {
        const Vector3 half = car.shape.extents, middle = car.CarPosition + own.Up() * (half.x + 0.2f);
        return !Touches({middle, -own.Forward()}, half.x, half.z - half.x + 0.7f, car.crashLayer, Triggers::Hit);
    }

    /// To its left, for long enough to pass somebody who stands in its own. Until it is back there, the crossing ahead lets nobody into it.
    bool IsOtherLaneFree() const
    {
        const Vector3 from = own.PointToWorld({-car.overtaking[car.overtaking.size() / 2], car.shape.extents.x + 0.2f, 0});
        return !IsSomebodyComing() &&
               !Touches({from, own.Forward()}, car.shape.extents.x, car.freeToOvertake, car.crashLayer, Triggers::Hit);
    }

    /// In the other lane, however far away, or over the crossing into it.
    bool IsSomebodyComing() const
    {
        const Handle<TrafficLineGroup> lane = car.OwnLane();
        if (!lane || !lane->crossing)
            return false;
        const Lanes& others = lane->crossing->OutgoingGroups(lane->incomingSide);
        return std::ranges::any_of(TrafficManager::Instance()->activeTrafficCars, [&](const TrafficManager::Car& other) {
            return !other->WaitingOnCrossroad && own.PointToLocal(other->CarPosition).z > 0 &&
                   std::ranges::count(others, other->RouteWrapper->GetCurrentGroup()) > 0;
        });
    }

    /// Where it is after the next metre, if it steers on like this. Right beside him its way is no guide.
    bool WouldTouchSomething() const
    {
        if (car.wheelColliders.size() < 4 || Length(place) > car.shape.extents.z + 8)
            return false;
        const float toRear = own.PointToLocal(car.wheelColliders[2]->Position()).z;
        const float wheelbase = own.PointToLocal(car.wheelColliders[0]->Position()).z - toRear;
        for (const float driven : {0.3f, 0.6f, 0.9f, 1.2f})
        {
            const float turn = driven * std::tan(car.CurrentSteeringAngle / degreesPerRadian) / wheelbase; // radians
            const Quaternion turned = own.Rotation() * Quaternion::Euler(0, turn * degreesPerRadian, 0);
            const Vector3 rear = own.PointToWorld({0, 0, toRear}) + (own.Forward() + turned * Vector3::Forward()) * (driven / 2);
            if (WouldTouch(rear - turned * Vector3::Forward() * toRear, turned))
                return true;
        }
        return false;
    }

    /// Its outline there, a little wider than it is: a sphere runs along the edges. Beside its way other things stand, too.
    bool WouldTouch(const Vector3& there, const Quaternion& rotation) const
    {
        constexpr float radius = 0.3f, gap = 0.2f, height = 0.75f;
        const LayerMask layers = car.evasion == 0 ? vehicles : Layers::Current().TouchedBy(own.Layer());
        const Vector3 half = car.shape.extents + Vector3{gap - radius, 0, gap - radius};
        Vector3 corner = there + rotation * Vector3{-half.x, height, car.shape.center.z + half.z};
        for (const Vector3& edge : {Vector3{half.x, 0, 0}, Vector3{0, 0, -half.z}, Vector3{-half.x, 0, 0}, Vector3{0, 0, half.z}})
        {
            if (Touches({corner, rotation * Normalized(edge)}, radius, 2 * Length(edge), layers, Triggers::Ignore))
                return true;
            corner += rotation * edge * 2;
        }
        return false;
    }

    /// Something else than itself.
    bool Touches(const Ray& way, float radius, float length, LayerMask layers, Triggers triggers) const
    {
        std::array<Hit, 10> hits;
        const int count = physics.SphereCastAll(way, radius, length, layers, triggers, hits);
        return std::ranges::any_of(std::span(hits).first(count), [this](const Hit& hit) { return hit.body != car.CarRigidbody; });
    }
};

void TrafficCarBehaviour::HeedPlayer()
{
    const Handle<Vehicle> player = PlayersVehicle();
    if (!player)
        return;
    const Manners manners{*this, *player};
    const Vector3 pass = manners.StopToLetPass();
    letsHimPass = pass != nowhere;
    const Handle<RigidBody> him = player->Rigidbody();
    if (evasion == 0) // else it passes close by him
        for (const auto& [place, body] : {std::pair{pass, him},
                                          {manners.StopBeforeHim(), him},
                                          {manners.StopBeforeMissedStop(), him},
                                          {manners.StopBeforeWayIn(), Handle<RigidBody>()}})
            if (Distance(CarPosition, place) < (ObstacleDetected ? Distance(CarPosition, ObstaclePosition) : INFINITY))
            {
                ObstacleDetected = true;
                ObstacleRigidbody = body;
                ObstaclePosition = place;
            }
    // Only now it knows whether he is what it stops for.
    if (!manners.stands)
        waited = evasion = 0;
    else if (manners.Waits())
    {
        waited += timeSinceLook / (evasion == 0 && manners.MayWaitHimself() ? patienceBehind : 1);
        firstSide = evasion == 0 ? manners.FirstSide() : firstSide;
        evasion = manners.WayRound();
    }
    const float wanted = manners.WayToBackUp();
    lacksRoomBehind = wanted > 0 && !manners.IsFreeBehind();
    const float back = lacksRoomBehind ? 0 : wanted;
    if (manners.stands && wayToBackUp <= 0 && back > 0)
        waited += patience; // then it tries the next way round him
    wayToBackUp = back;
    isTooNear = manners.WouldTouchSomething();
}
}
