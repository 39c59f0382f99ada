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

/// The rules by which a car reacts to the player. They only look; HeedPlayer decides what counts.
struct TrafficCarBehaviour::Manners
{
    const TrafficCarBehaviour& car;
    Vehicle& player;
    const SceneObject& own = car.Object();
    const Vector3 place = own.PointToLocal(player.Position()); ///< of the player: to the car's right, above it, ahead
    const Vector3 velocity = player.Rigidbody()->Velocity();
    const float nearing = -Dot(velocity, own.Forward());                ///< m/s at which the player comes towards the car
    const float facing = Dot(player.Object().Forward(), own.Forward()); ///< 1: same heading as the car, −1: opposite
    const Physics& physics = World::Current().Get<Physics>();
    const LayerMask vehicles = Layers::Current().Mask({"Vehicle"});
    const bool stands = player.Velocity() <= 0.5f && place.z >= -5; ///< the player, and the car hasn't passed them yet

    // Where to stop.

    Vector3 Ahead(float metres) const { return car.CarPosition + own.Forward() * metres; }

    /// Stops for a player on the car's path, also round bends, or about to drive onto it: they may come from anywhere, and any touch is
    /// their crash.
    Vector3 StopBeforeHim() const
    {
        constexpr float farthest = 4; ///< metres that the player is expected to drive on, at most
        const float speed = car.CurrentVelocity;
        const float reach = car.frontStopOffset + std::max(6 * car.unitScale, speed * speed / 7 + speed * 0.3f + 1);
        if (car.Route.size() < 2 || Length(place) > reach + farthest + 8)
            return nowhere;
        const Vector3 driven = velocity * car.foreseen;
        const float length = std::min(Length(driven), farthest), radius = car.shape.extents.x + 0.2f;
        const Vector3 back = length > 0.1f ? Normalized(-driven) : Vector3::Up();
        for (float ahead = car.frontStopOffset - radius; ahead < reach; ahead += 1)
        {
            // Where the car will be, swept back along the way that the player drives until then.
            Vector3 there = car.pathPosition;
            if (const float walked = car.WalkRoute(ahead, there); walked < ahead)
                there += Quaternion::Euler(car.Route.back().cachedGlobalRotation) * Vector3::Forward() * (ahead - walked);
            if (physics.SphereCast({there + Vector3::Up() * (radius + 0.2f), back}, radius, std::max(length, 0.1f), vehicles,
                                   Triggers::Ignore, AtStart::Report))
                return car.CarPosition + Normalized(there - car.CarPosition) * std::max(0.0f, ahead - radius);
        }
        return nowhere;
    }

    /// Stops for a player who comes towards the car with the siren on, or over the middle of the street, perhaps to pass something that
    /// stands there.
    Vector3 StopToLetPass() const
    {
        constexpr float seen = 45, street = 6, overMiddle = 2.8f; ///< metres ahead, and metres between the player and the car's path
        const float room = IsSirenOn() || car.letsHimPass ? street : overMiddle; // the car keeps waiting while the player swings back
        if (car.OnCrossroad || nearing <= 1 || facing >= -0.7f || place.z <= 0 || place.z >= seen || std::abs(place.x) >= room)
            return nowhere;
        return Ahead(car.frontStopOffset + car.stopDistance + 1 + car.CurrentVelocity * car.CurrentVelocity / 30);
    }

    /// Keeps a stop free that the player has just driven past, so that they can back up.
    Vector3 StopBeforeMissedStop() const
    {
        constexpr float laneWidth = 3, slow = 3, missed = 12; ///< metres, m/s, and metres that the player may have driven too far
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

    /// At a red light, leaves the player the way into a goal beside the lane, which they enter from ahead across the lane.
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

    // How to go on if the player blocks the way.

    bool Waits() const
    {
        return stands && car.CurrentVelocity < 0.1f && (car.isTooNear || car.IsPlayer(car.ObstacleRigidbody) || IsWayRoundTaken());
    }

    /// Whether somebody else is in the way round the player, perhaps nose to nose with the car.
    bool IsWayRoundTaken() const { return car.evasion != 0 && car.ObstacleDetected && !car.IsPlayer(car.ObstacleRigidbody); }

    /// Whether the player backs up towards the car, or has come towards it in its lane and creeps on: others may be waiting for a light
    /// beside them.
    bool WantsRoom() const
    {
        constexpr float creeping = 3, near = 9; ///< m/s, and metres from the car's nose to the player's middle
        const bool backsUp = Dot(velocity, player.Object().Forward()) <= 0;
        const bool insists =
            facing < -0.7f && nearing < creeping && car.CurrentVelocity < 1.5f * creeping && place.z < car.shape.extents.z + near;
        return nearing > 0.5f && car.IsPlayer(car.ObstacleRigidbody) && (backsUp || insists);
    }

    /// Metres to back up. A car also does so for one ahead that has no room to back up.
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

    /// Whether the player may be waiting as well, for a red light or for somebody ahead.
    bool MayWaitHimself() const
    {
        const bool isHeld =
            car.HasRedLight() && Distance(player.Position(), car.OwnLane()->points.back().cachedGlobalPosition) < car.beforeCrossing;
        const Ray ahead{player.Position() + Vector3::Up(), player.Object().Forward()};
        return facing >= 0.7f && (isHeld || physics.Raycast(ahead, 12, Layers::Current().Mask({"TrafficCar"}), Triggers::Ignore));
    }

    /// The side on which the player leaves more room. In a street that is the other lane.
    float FirstSide() const { return car.OnCrossroad && place.x <= own.PointToLocal(car.LookAheadPosition).x ? 1.0f : -1.0f; }

    /// Metres to the right of the car's path, to drive round the player; more with each attempt.
    float WayRound() const
    {
        const int attempt = int(car.waited / car.patience) - 1;
        return attempt < 0 ? 0 : car.OnCrossroad ? WayRoundOnCrossing(attempt) : WayRoundInStreet(attempt);
    }

    /// The two might let each other go first for ever, so the car tries one side, then the other.
    float WayRoundOnCrossing(int attempt) const
    {
        const int ways = int(car.evasions.size());
        return car.evasions[attempt % ways] * (attempt / ways % 2 == 0 ? car.firstSide : -car.firstSide);
    }

    /// Passes over the other lane. Until that is free, the car waits for as long as it is in the player's view.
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

    /// Whether the other lane is free for long enough to pass somebody who stands in the car's own. Until the car is back there, the
    /// crossing ahead lets nobody into the other lane.
    bool IsOtherLaneFree() const
    {
        const Vector3 from = own.PointToWorld({-car.overtaking[car.overtaking.size() / 2], car.shape.extents.x + 0.2f, 0});
        return !IsSomebodyComing() &&
               !Touches({from, own.Forward()}, car.shape.extents.x, car.freeToOvertake, car.crashLayer, Triggers::Hit);
    }

    /// Whether a car comes towards this one in the other lane, however far away, or over the crossing into it.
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

    /// Whether the car would touch something within the next metre if it steers on like this. Right beside the player, its planned path is
    /// no guide.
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

    /// Whether the car would touch something in that pose: a sphere runs along the edges of its outline, slightly enlarged. Off its path,
    /// other things than vehicles count, too.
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

    /// Ignores the car itself.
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
    if (evasion == 0) // otherwise the car passes close by the player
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
    // Only now does the car know whether it stops for the player.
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
        waited += patience; // so that it tries the next way round the player afterwards
    wayToBackUp = back;
    isTooNear = manners.WouldTouchSomething();
}
}
