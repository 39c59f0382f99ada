#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
class Vehicle;
class Wheel;

/// Means over the driven wheels.
struct DriftMeasures
{
    float slipAngle = 0; ///< degrees, whichever way
    float slipRatio = 0;
    float slipVelocity = 0; ///< metres per second
    float lateralSlip = 0;
};
DriftMeasures MeasureDrift(const std::vector<engine::Handle<Wheel>>& poweredWheels);

/// Gives points for slides: more for faster and wider ones, and more and more while one lasts. They count when it ends well, and are
/// lost when the car hits something. A mission that scores slides has it among its elements.
class PointsManager : public engine::Component
{
public:
    enum class Slide
    {
        Running,
        Banked,
        Lost,
    };

    float startSlipRatio = 0; ///< a slide begins beyond these
    float startVelocity = 0;  ///< metres per second
    float startAngle = 0;     ///< degrees
    float endVelocity = 0;
    float endAngle = 0;
    float endAngleDurationTime = 0; ///< seconds that it may straighten out
    float addMultiplierTimeInterval = 1;
    float velocityFactor = 0;
    float angleFactor = 0;
    float slipVelocityFactor = 0;
    float lateralSlipFactor = 0;
    float scoreMultiplier = 0.1f;

    static void Describe(engine::Fields<PointsManager>& fields);
    static engine::Handle<PointsManager> Instance() { return engine::World::Current().Find<PointsManager>(); }

    /// All that goes back with the player. Times are those of the mission's clock.
    struct Run
    {
        int totalPoints = 0;
        int currentPoints = 0;
        int currentPointsMultiplier = 0;
        Slide slide = Slide::Banked; ///< that of now, or the last one
        bool isReadOutShown = false;
        float endDriftTime = 0;
        float addMultiplierTime = 0;
        std::optional<float> endAngleStartTime; ///< since when it drives nearly straight

        bool operator==(const Run&) const = default;
    };
    Run run;

    int GetTotalPoints() const { return run.totalPoints; }
    void DecPoints(int val) { run.totalPoints = std::max(0, run.totalPoints - val); }
    /// The run is won: a slide that still lasts counts.
    void FinishLevel();

    const std::vector<engine::Handle<Wheel>>& PoweredWheels() const { return poweredWheels; }

    /// In one physics step.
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
