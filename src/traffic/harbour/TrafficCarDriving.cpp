// How a car follows its chain.
#include "TrafficCarBehaviour.h"
#include "TrafficManager.h"
#include "engine/data/Log.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/physics/RigidBody.h"
#include "mission/performance/DevicePerformance.h"
#include "traffic/Lamps.h"

#include <cfloat>

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
constexpr float nextPointFactorStep = 1.33f; ///< units that a point ahead moves on at once
constexpr float behind = 2;                  ///< units from the car to where its distances and angles begin
}

// Has to run after each change of pose and before distances or angles are taken, as these use the
// stored place and direction.
void TrafficCarBehaviour::RefreshPlaces()
{
    waypointCalculationPosition = Object().PointToWorld({0, 0, -behind * unitScale});
    trans_forward = Object().Forward();
}

/// Moves a point ahead on by one step. False at the end of the chain.
bool TrafficCarBehaviour::GetNextWaypoint(std::size_t i)
{
    const bool isOrdered = carDirection == DrivingDirection::Ordered;
    Handle<Traffic::TrafficPoint>& point = analizedTrafficPoint[i];
    float& t = waypointPathPointFactor[i];
    // Positions on a path count from 0 at its point to 1 at the next, so a car that drives
    // backwards counts down.
    t += isOrdered ? nextPointFactor[i] : -nextPointFactor[i];
    if (isOrdered ? t >= 1 : t <= 0)
    {
        const Handle<Traffic::TrafficPoint> next = isOrdered ? point->NextTrafficPoint : point->PreviousTrafficPoint;
        if (!next)
        {
            // Setting crashed makes IsDriving false, which parks the car for good. Its body stays
            // kinematic, and by that SetVisible tells it from a real wreck.
            crashed = point->TrafficGroup->respawnMode == TrafficGroup::RespawnMode::OneShotStay;
            isPathFinished = true;
            return false;
        }
        // What the step overshoots is dropped, so the step over a joint is a little shorter than
        // the others.
        t = isOrdered ? 0 : 1;
        point = next;
    }
    // Makes each step equally long whatever the path: 1.33 units on a path of 26.6 are 0.05 of it.
    nextPointFactor[i] = nextPointFactorStep * unitScale / point->PathLength;
    waypointPosition[i] = point->GetPathPoint(t);
    // The point has just jumped away. Measured against the old minimum it would count as passed
    // and jump again in the next step.
    maxDistance[i] = FLT_MAX;
    return true;
}

/// Moves each point on by one step at most.
void TrafficCarBehaviour::MoveWaypoints()
{
    for (std::size_t i = 0; i < ANALIZED_POINTS_COUNT && !isPathFinished; ++i)
    {
        const float distance = Distance(waypointCalculationPosition, waypointPosition[i]);
        // A growing distance means that the car has passed the point without coming close enough.
        // With distances of 5, 4 and 4.5 the point moves on at 4.5, even if the trigger is 2.
        if (distance > maxDistance[i] || distance < waypointDistanceTrigger[i])
            GetNextWaypoint(i);
        else
            maxDistance[i] = distance;
    }
}

void TrafficCarBehaviour::CalculateInput()
{
    for (std::size_t i = 0; i < ANALIZED_POINTS_COUNT; ++i)
    {
        const float angle = DeltaAngle(Heading(trans_forward), Heading(waypointPosition[i] - waypointCalculationPosition));
        // Angles below one degree count as none, so the car doesn't twitch on a straight.
        deltaAngle[i] = std::abs(angle) < 1 ? 0 : angle;
    }
    if (crossroadStop)
    {
        // Each step takes off a share of the throttle: a force of 3 leaves 0.901 of it, and the
        // next, 3.3, leaves 0.891. A share alone would never reach zero, hence the cut at 0.05.
        vertical = vertical > 0.05f ? Lerp(vertical, 0.0f, crossroadBrakeForce * 0.033f) : 0;
        crossroadBrakeForce *= 1.1f;
        SetBrakeLamps(true);
    }
    else
        ChooseThrottle(std::abs(deltaAngle[1]) > TURN_ANGLE_TRIGGER);
    // Aims at full steering from 20 degrees on and covers part of the way per step: 10 degrees aim
    // at 0.5, which moves the steering from 0 to 0.132 by default.
    horizontal = Lerp(horizontal, std::clamp(deltaAngle[0] * 0.05f, -1.0f, 1.0f), steeringLerpFactor);
}

void TrafficCarBehaviour::ChooseThrottle(bool isTurnAhead)
{
    if (isTurnAhead)
    {
        // A bend overrides following the car ahead, but not braking for it, which is still applied
        // below.
        slowCarAhead = false;
        if (currentTranslateSpeed > cornersSpeed)
        {
            vertical = std::max(0.0f, vertical - 0.0266f);
            SetBrakeLamps(true);
        }
    }
    if (braking)
    {
        vertical = Lerp(vertical, 0.0f, currentCarBrakeFactor * 0.033f);
        SetBrakeLamps(true);
    }
    else if (slowCarAhead)
    {
        // Approaches the other car's speed: one that drives at 6 before a car with a top speed of
        // 10 gives a throttle of 0.6.
        vertical = MoveTowards(vertical, std::min(1.0f, slowerCarCurrentTranslateSpeed / maxSpeed), carAcceleration);
        SetBrakeLamps(false);
    }
    else if (vertical < 1 && (!isTurnAhead || currentTranslateSpeed < 0.9f * cornersSpeed))
    {
        vertical += carAcceleration;
        SetBrakeLamps(false);
    }
}

void TrafficCarBehaviour::Move()
{
    const float frame = GameTime().Delta(), speed = vertical * maxSpeed;
    // Change of speed since the last frame; Lean reads it, so it has to run after this.
    acceleration = speed - currentTranslateSpeed;
    currentTranslateSpeed = speed;
    Vector3 place = Position() + Vector3{trans_forward.x, 0, trans_forward.z} * (speed * frame);
    // Only the height is damped towards the near point; without this the car stays at the height
    // it has.
    if (TrafficManager::Instance()->enable3d)
        place = SmoothDamp(place, {place.x, waypointPosition[0].y, place.z}, heightVelocity, 0.1f, frame);
    Object().SetPosition(place);

    const float best = maxSpeed * maxTurnSpeedFactor;
    // A standing car doesn't turn. With a top speed of 10 the factor is 0.5 at 2.5, 1 at the best
    // speed of 5, and 0.75 at 10.
    const float turning = speed <= best ? speed / best : Lerp(1.0f, 0.5f, (speed - best) / maxSpeed);
    const Vector3 pivot = Object().PointToWorld(modelTransform ? -modelTransform->LocalPosition() : Vector3());
    Object().TurnAround(pivot, Vector3::Up(), horizontal * turning * maxWheelAngle * frame);
}

/// Pitches the car with the slope of its path.
void TrafficCarBehaviour::Nod()
{
    const Vector3 now = Object().EulerAngles();
    const Vector3 ahead = waypointPosition[1] - Position();
    const float wanted = ahead.y == 0 ? 0 : Quaternion::Look(ahead).EulerAngles().x;
    // On a level path the pitch is set to 0 at once rather than damped, and after that nothing is
    // written any more.
    if (wanted != 0 || now.x != 0)
        Object().SetEulerAngles({wanted == 0 ? 0 : SmoothDampAngle(now.x, wanted, pitchVelocity, 0.1f, GameTime().Delta()), now.y, now.z});
}

void TrafficCarBehaviour::TurnWheels()
{
    const float frame = GameTime().Delta();
    wheelAngle = WrapAngle(wheelAngle + currentTranslateSpeed * frame * wheelRotationFactor);
    frontWheelAngle = Lerp(frontWheelAngle, horizontal * maxWheelAngle, frame * 11);
    // The first two wheels steer as well as roll, which is why the front ones have to come first.
    for (std::size_t i = 0; i < allWheelsTransform.size(); ++i)
        allWheelsTransform[i]->SetLocalRotation(Quaternion::Euler(wheelAngle, i < 2 ? frontWheelAngle : 0, 0));
}

void TrafficCarBehaviour::Lean()
{
    if (!modelTransform || Performance::DevicePerformance::Instance().ClassSlowerEqual(Performance::DevicePerformanceClass::Medium_Slow))
        return;
    // Below 5% throttle the body goes back to level, so a car that has stopped doesn't stay
    // tilted.
    const float pitch = vertical < 0.05f ? 0 : -acceleration * suspensionSoftnes * 6;
    // At half steering, softness 1 and just the corner speed this gives 3 degrees.
    const float roll = std::abs(horizontal) > 0.05f ? horizontal * suspensionSoftnes * 6 * currentTranslateSpeed / cornersSpeed : 0;
    modelTransform->SetLocalRotation(Nlerp(modelTransform->LocalRotation(), Quaternion::Euler(pitch, 0, roll), 0.1f));
}

// Works out the points ahead anew from the car's place, since their positions along the paths no
// longer fit it after a rewind.
void TrafficCarBehaviour::CalculateWaypointsAfterRecording()
{
    LeaveCrossroads(); // it asks again where it comes to one
    Show(blinkerL, false);
    Show(blinkerR, false);
    if (crashed && !rigid->IsKinematic()) // the hazard lamps stopped if the car was removed since
        StartRoutine(StartWarningBlink(), "warning");
    RefreshPlaces();
    const bool isOrdered = carDirection == DrivingDirection::Ordered;
    for (std::size_t i = 0; i < ANALIZED_POINTS_COUNT; ++i)
    {
        if (!analizedTrafficPoint[i])
            return;
        const Traffic::TrafficPoint& point = *analizedTrafficPoint[i];
        const float step = nextPointFactor[i] = nextPointFactorStep * unitScale / point.PathLength;
        // From the far end of this way back towards the car.
        float& t = waypointPathPointFactor[i];
        // Searching from the far end finds the farthest spot within the trigger distance, so the
        // point comes out ahead of the car and not behind it. If no spot is near enough, the
        // search ends at the start of the path.
        t = isOrdered ? 1 : 0;
        int tries = 0;
        while (tries < 10000 && (isOrdered ? t > 0 : t < 1) &&
               Distance(point.GetPathPoint(t), waypointCalculationPosition) > waypointDistanceTrigger[i])
        {
            t = Clamp01(isOrdered ? t - step : t + step);
            ++tries;
        }
        // Bounds the search where the steps are tiny; at a unit scale of 1 that takes a path
        // longer than 13300 units.
        if (tries == 10000)
            Log().Error("debWD++>10000, i = " + std::to_string(i), ShortText());
        // Goes one step on from the spot found, which also sets the point's position and starts
        // its smallest distance afresh.
        GetNextWaypoint(i);
    }
}
}
