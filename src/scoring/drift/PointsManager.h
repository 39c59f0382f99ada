#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
class Vehicle;
class Wheel;

/// Averages over the driven wheels.
struct DriftMeasures
{
    float slipAngle = 0; ///< degrees, without its sign
    float slipRatio = 0;
    float slipVelocity = 0; ///< metres per second
    float lateralSlip = 0;
};
DriftMeasures MeasureDrift(const std::vector<engine::Handle<Wheel>>& poweredWheels);

/// Awards points for drifts: more for faster and wider ones, and ever more while a drift lasts. They count when the drift ends, and are
/// lost if the car hits something first. Only missions that score drifts have this component.
class PointsManager : public engine::Component
{
public:
    enum class Slide
    {
        Running,
        Banked,
        Lost,
    };

    float startSlipRatio = 0; ///< a drift begins when all three start values are exceeded
    float startVelocity = 0;  ///< metres per second
    float startAngle = 0;     ///< degrees
    float endVelocity = 0;
    float endAngle = 0;
    float endAngleDurationTime = 0; ///< seconds that the car may drive nearly straight before the drift ends
    float addMultiplierTimeInterval = 1;
    float velocityFactor = 0;
    float angleFactor = 0;
    float slipVelocityFactor = 0;
    float lateralSlipFactor = 0;
    float scoreMultiplier = 0.1f;

    static void Describe(engine::Fields<PointsManager>& fields);
    static engine::Handle<PointsManager> Instance() { return engine::World::Current().Find<PointsManager>(); }

    /// Everything that a rewind restores. Times are mission time.
    struct Run
    {
        int totalPoints = 0;
        int currentPoints = 0;
        int currentPointsMultiplier = 0;
        Slide slide = Slide::Banked; ///< state of the current drift, or of the last one
        bool isReadOutShown = false;
        float endDriftTime = 0;
        float addMultiplierTime = 0;
        std::optional<float> endAngleStartTime; ///< when the car began to drive nearly straight

        bool operator==(const Run&) const = default;
    };
    Run run;

    int GetTotalPoints() const { return run.totalPoints; }
    void DecPoints(int val) { run.totalPoints = std::max(0, run.totalPoints - val); }
    /// Ends the scoring; a drift in progress counts.
    void FinishLevel();

    const std::vector<engine::Handle<Wheel>>& PoweredWheels() const { return poweredWheels; }

    /// Points for one physics step.
    int PointsOfStep(const DriftMeasures& measures, float velocity) const;

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;

private:
    void HandleVehicleLoaded();
    void FindPoweredWheels();
    void BeginDrift();
    void GoOn(const DriftMeasures& measures);
    void EndDrift();
    void CancelDrift();
    void Stop(Slide how);

    engine::Handle<Vehicle> car;
    std::vector<engine::Handle<Wheel>> poweredWheels;
};
}
