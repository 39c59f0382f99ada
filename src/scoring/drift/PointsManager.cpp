/*
 * Averages the slip of the powered wheels in each physics step, starts or ends a drift by
 * thresholds, and turns a running one into points that grow with a multiplier. Loading a vehicle
 * clears the run and disables the component; loading the level then collects the wheels and
 * enables it, so the events must come in that order. Points gather in run.currentPoints and join
 * the total when the drift ends, but not after a collision.
 */
#include "PointsManager.h"

#include "engine/data/Log.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "vehicles/Vehicle.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/Wheel.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<PointsManager> registered;
constexpr float readOutDuration = 2; ///< seconds after a drift
}

// Slip angle and lateral slip lose their sign first, so wheels that slide opposite ways don't
// cancel out: -20 and 30 degrees give 25. The other two keep their sign. An empty list gives
// zeros.
DriftMeasures MeasureDrift(const std::vector<Handle<Wheel>>& poweredWheels)
{
    DriftMeasures sum;
    for (const Handle<Wheel>& wheel : poweredWheels)
    {
        const float share = 1 / float(poweredWheels.size());
        sum.slipAngle += std::abs(wheel->slipAngle) * share;
        sum.slipRatio += wheel->slipRatio * share;
        sum.slipVelocity += wheel->slipVelo * share;
        sum.lateralSlip += std::abs(wheel->lateralSlip) * share;
    }
    return sum;
}

void PointsManager::Describe(Fields<PointsManager>& fields)
{
    using P = PointsManager;
    fields.Add<&P::startSlipRatio, &P::startVelocity, &P::startAngle, &P::endVelocity, &P::endAngle, &P::endAngleDurationTime,
               &P::addMultiplierTimeInterval, &P::velocityFactor, &P::angleFactor, &P::slipVelocityFactor, &P::lateralSlipFactor,
               &P::scoreMultiplier>();
}

void PointsManager::OnCreate()
{
    Log().Info("[POINTS MANAGER STARTING]");
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->VehicleLoaded, &PointsManager::HandleVehicleLoaded);
    On(game->LevelLoaded, &PointsManager::FindPoweredWheels);
    On(game->TimeUp, [game] {
        if (game->IsGameStarted && !game->IsInfiniteTime && Settings::Chosen().GameDifficulty() != GameDifficulty::Baby)
            game->Lose(Gameplay::FailureCause::TimeUp);
    });
}

void PointsManager::HandleVehicleLoaded()
{
    car = GameManager::Instance()->Vehicle;
    On(car->VehicleCollision, &PointsManager::CancelDrift);
    run = {};
    poweredWheels.clear();
    SetEnabled(false);
}

void PointsManager::FindPoweredWheels()
{
    if (const Handle<Axles> axles = car ? car->Get<Axles>() : nullptr)
        std::ranges::copy_if(axles->allWheels, std::back_inserter(poweredWheels),
                             [](const Handle<Wheel>& wheel) { return wheel->isPowered; });
    SetEnabled(true);
}

int PointsManager::PointsOfStep(const DriftMeasures& measures, float velocity) const
{
    const float worth = velocity * velocityFactor + measures.slipAngle * angleFactor + measures.slipVelocity * slipVelocityFactor +
                        measures.lateralSlip * lateralSlipFactor;
    // Rounded up to whole points: with scoreMultiplier 0.1, a worth of 32 and a multiplier of 3,
    // 9.6 becomes 10.
    return int(std::ceil(scoreMultiplier * (worth * float(run.currentPointsMultiplier))));
}

void PointsManager::OnPhysicsStep()
{
    if (!car || !GameManager::Instance()->IsGameStarted)
        return;
    const DriftMeasures measures = MeasureDrift(poweredWheels);
    if (run.slide == Slide::Running)
        GoOn(measures);
    else if (measures.slipRatio > startSlipRatio && car->Velocity() > startVelocity && measures.slipAngle > startAngle)
        BeginDrift();
    else if (run.isReadOutShown && GameManager::Instance()->ElapsedTime > run.endDriftTime + readOutDuration)
        run.isReadOutShown = false;
}

void PointsManager::BeginDrift()
{
    // Carries over the total alone; the previous drift's points and its endAngleStartTime fall
    // back to their defaults.
    run = {.totalPoints = run.totalPoints,
           .currentPointsMultiplier = 1,
           .slide = Slide::Running,
           .isReadOutShown = true,
           .addMultiplierTime = GameManager::Instance()->ElapsedTime + addMultiplierTimeInterval};
}

void PointsManager::GoOn(const DriftMeasures& measures)
{
    const float now = GameManager::Instance()->ElapsedTime;
    if (measures.slipAngle >= endAngle)
        run.endAngleStartTime.reset();
    else if (!run.endAngleStartTime)
        run.endAngleStartTime = now;
    // Low speed ends a drift at once, a small angle only if it lasts. With endAngleDurationTime 1,
    // an angle that drops at 10 s ends the drift after 11 s, unless it widens before then. The
    // ending step earns nothing.
    if (car->Velocity() < endVelocity || (run.endAngleStartTime && now > *run.endAngleStartTime + endAngleDurationTime))
        return EndDrift();
    if (now > run.addMultiplierTime)
    {
        ++run.currentPointsMultiplier;
        run.addMultiplierTime = now + addMultiplierTimeInterval;
    }
    run.currentPoints += PointsOfStep(measures, car->Velocity());
}

void PointsManager::Stop(Slide how)
{
    run.slide = how;
    run.endDriftTime = GameManager::Instance()->ElapsedTime;
}

void PointsManager::EndDrift()
{
    run.totalPoints += run.currentPoints;
    Stop(Slide::Banked);
}

void PointsManager::CancelDrift()
{
    // Ignores collisions between loading the vehicle and loading the level, and after FinishLevel.
    if (IsEnabled())
        Stop(Slide::Lost);
}

void PointsManager::FinishLevel()
{
    SetEnabled(false);
    // EndDrift works on a disabled component too. A second call finds the drift banked, and adds
    // nothing twice.
    if (run.slide == Slide::Running)
        EndDrift();
}
}
