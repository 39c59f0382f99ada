// What a car sees ahead, and how fast it therefore drives. How it treats the player: TrafficCarAndPlayer.cpp.
#include "TrafficCarBehaviour.h"
#include "TrafficCrossing.h"
#include "TrafficLineGroup.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Random.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"

#include <array>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
constexpr int framesPerRaycast = 10;
constexpr float longestBetweenLooks = 0.21f; ///< seconds, however low the frame rate is
constexpr float nothingAhead = 100;
}

bool TrafficCarBehaviour::HasRedLight() const
{
    const Handle<TrafficLineGroup> lane = OwnLane();
    return lane && lane->crossing && !lane->crossing->IsGreen(lane->incomingSide);
}

void TrafficCarBehaviour::LookForObstacle()
{
    timeSinceLook += GameTime().Delta();
    // Ten frames take 0.17 s at 60 frames a second, but a third of a second at 30, where the time
    // limit can come first.
    if (++framesCount % framesPerRaycast != 0 && timeSinceLook < longestBetweenLooks)
        return;
    const Vector3 up = Object().Up() * unitScale, forward = Object().Forward();
    // If a look finds nothing, the next one starts from the other of two places, the middle or the
    // nose. After a hit it keeps the one that found something.
    const Vector3 origin = CarPosition + up + forward * (castsFromNose ? 1.5f * unitScale : 0);
    const Vector3 way = Normalized(steeringPathPosition + up - origin);
    // In bends it looks wider, and never less wide than it is.
    const float inBend = std::min(3.0f, Lerp(10.0f, 1.5f, Dot(forward, way))) * unitScale;
    // Straight ahead inBend is 1.5 units, at a Dot of 0.9 it is 2.35, and below about 0.82 the cap
    // of 3 holds. During an evasion half the car's width and a small margin must do, or what it
    // passes would count as ahead.
    const float radius = std::max(shape.extents.x + 0.1f, evasion == 0 ? inBend : 0);

    std::array<Hit, 10> hits;
    const int count = World::Current().Get<Physics>().SphereCastAll(
        {origin, way}, radius, LookAheadDistance + 2 * unitScale, crashLayer, Triggers::Hit, hits,
        evasion == 0 ? AtStart::Report : AtStart::LeaveOut); // what the sphere touches at its start is beside the car, not ahead
    const Hit* nearest = nullptr;
    for (const Hit& hit : std::span(hits).first(count))
        if (hit.body != CarRigidbody && (!nearest || hit.distance < nearest->distance))
            nearest = &hit;
    // The result stands until the next look, while DistanceToStop measures anew from the car.
    // ObstaclePosition keeps its old value when nothing is found, so it means something only
    // together with ObstacleDetected.
    ObstacleDetected = nearest;
    ObstacleRigidbody = nearest ? nearest->body : nullptr;
    if (nearest)
        ObstaclePosition = nearest->point;
    else
        castsFromNose = !castsFromNose;
    HeedPlayer();
    timeSinceLook = 0;
}

// The nearer of obstacle and lane end, less frontStopOffset: with an offset of 7, an obstacle at
// 20 and a line at 15 give 8. The result is negative if the car is closer than the offset.
float TrafficCarBehaviour::DistanceToStop() const
{
    float distance = nothingAhead;
    if (Crashed)
        return distance;
    if (ObstacleDetected)
        distance = Distance(CarPosition, ObstaclePosition) - frontStopOffset;
    if (Braking)
        distance = std::min(distance, Distance(CarPosition, roadEndPos) - frontStopOffset);
    return distance;
}

// The speed to have at that distance from what is ahead. Of the player's velocity only the part
// along the car's own direction counts, so a player who crosses at a right angle or comes towards
// it gives 0.
float TrafficCarBehaviour::VelocityBefore(float distance) const
{
    const bool isNear = distance <= (IsPlayer(ObstacleRigidbody) ? 6 : 3) * unitScale;
    if (isNear)
        return 0;
    if (IsPlayer(ObstacleRigidbody)) // the player may cross its way
        return std::max(0.0f, Dot(ObstacleRigidbody->Velocity(), Object().Forward()));
    if (ObstacleRigidbody)
        return Length(ObstacleRigidbody->Velocity());
    return Braking ? unitScale : 0; // creeps towards the line
}

bool TrafficCarBehaviour::IsBendAhead() const
{
    const auto isCurved = [this](std::size_t i) { return Route.size() > i && Route[i].transitionType != TransitionType::Line; };
    // 0.6 is the cosine of about 53 degrees.
    return isCurved(1) || isCurved(2) || Dot(Object().Forward(), Normalized(LookAheadPosition - CarPosition)) < 0.6f;
}

void TrafficCarBehaviour::ChooseVelocity()
{
    if (IsBackingUp())
        return BackUp();
    float distance = DistanceToStop();
    const bool bends = !Crashed && IsBendAhead();
    const float free = Crashed ? 0 : bends ? 9 * unitScale : MaxVelocity;
    // An obstacle or a line beyond LookAheadDistance does not slow the car yet, but a detected
    // player does at whatever distance.
    const float before = distance < LookAheadDistance || IsPlayer(ObstacleRigidbody) ? VelocityBefore(distance) : free;
    TargetVelocity = std::min(before, free);
    if (bends && before >= free) // brakes for the bend also behind a faster car that goes straight on
        distance = 0;
    if (const Handle<TrafficLineGroup> lane = OwnLane())
        TargetVelocity = std::min(TargetVelocity, lane->maxAllowedSpeed / GameManager::Instance()->unitToKm);
    if (evasion != 0)
        TargetVelocity = std::min(TargetVelocity, 4 * unitScale);
    // Comes after the other limits, so that none of them can undo it. With a distance of 0,
    // DriveWheels reads the braking curve at its start.
    if (isTooNear)
        TargetVelocity = distance = 0;
    SoundHorn(distance);
    DriveWheels(distance);
}

void TrafficCarBehaviour::SoundHorn(float distance)
{
    const float now = GameManager::Instance()->ElapsedTime;
    const bool isSoon = now >= lastHornTime && now <= lastHornTime + timeBetweenHorn; // a restart sets the clock back
    if (Braking || Crashed || !ObstacleDetected || !HornAudioSource || distance >= stopDistance || !IsPlayer(ObstacleRigidbody) || isSoon ||
        Dot(Object().Forward(), GameManager::Instance()->Vehicle->Object().Forward()) >= 0.7f)
        return;
    // Two separate draws: horn, lamps, both or neither. After neither, lastHornTime stays as it
    // was and the next call may try again.
    if (Random().Int(0, 100) > 50 && !HornAudioSource->IsPlaying())
    {
        HornAudioSource->Play();
        lastHornTime = now;
    }
    if (Random().Int(0, 100) > 50)
    {
        CarBlink = true;
        lastHornTime = now;
    }
}

void TrafficCarBehaviour::DriveWheels(float distance)
{
    const float climb = Route.size() > 1 ? Route[1].cachedGlobalPosition.y - Route[0].cachedGlobalPosition.y : 0;
    wheelBraking = CurrentVelocity > TargetVelocity && CurrentVelocity >= brakingCurve.At(distance);
    // Holds a car that is to stand on a climb and no longer rolls forward, even where the braking
    // curve asks for nothing; otherwise it could roll back.
    if (!wheelBraking && climb > 0.1f * unitScale && forwardVelocity <= 0)
        wheelBraking = TargetVelocity == 0;
    // Four wheels at half the torque give as much drive as two at the full one, spread over more
    // tyres.
    const bool usesAllWheels = climb > 0.5f * unitScale && !wheelBraking;
    const bool accelerates = CurrentVelocity < TargetVelocity && !wheelBraking;
    const float torque = accelerates ? motorTorque * (usesAllWheels ? 0.5f : 1) : 0;
    for (std::size_t i = 0; i < wheelColliders.size(); ++i)
    {
        wheelColliders[i]->motorTorque = i < 2 || usesAllWheels ? torque : 0;
        wheelColliders[i]->brakeTorque = wheelBraking ? brakeTorque : 0;
    }
}

/// Backs up straight, since the sides are free then, and faster than the player comes nearer.
void TrafficCarBehaviour::BackUp()
{
    const float nearing = IsPlayer(ObstacleRigidbody) ? -Dot(ObstacleRigidbody->Velocity(), Object().Forward()) : 0;
    wayToBackUp -= CurrentVelocity * GameClock::Step();
    wheelBraking = forwardVelocity > 0.1f || wayToBackUp <= 0;
    // If the player comes nearer at 3, the car speeds up until it backs at 4. Before that it
    // brakes away what forward speed it still has.
    const bool accelerates = !wheelBraking && -forwardVelocity < 1 + std::max(0.0f, nearing);
    for (std::size_t i = 0; i < wheelColliders.size(); ++i)
    {
        wheelColliders[i]->motorTorque = i < 2 && accelerates ? -motorTorque : 0;
        wheelColliders[i]->brakeTorque = wheelBraking ? brakeTorque : 0;
    }
}

// Counts time at a standstill. Braking has to be cleared together with Sign, because GrowRoute
// asks for no further group while it is set.
void TrafficCarBehaviour::HoldAtSign()
{
    if (!Sign || CurrentVelocity >= 0.005f)
        return;
    SignTime += GameTime().Delta();
    if (SignTime >= signStopTime)
        Sign = Braking = false;
}
}
