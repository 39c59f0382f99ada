#pragma once

#include "mission/level/GameFinishMonitor.h"

namespace Trevalo
{
class Vehicle;
}

namespace Trevalo::Levels
{
/// The vehicle, with all that it tows, has to stand still on its place, near enough and straight enough.
class PreciseParkingFinish : public GameFinishMonitor, public IParkingPoint
{
public:
    float maxRewardedDistance = 5; ///< metres off where nothing is left of the precision
    float sideCounts = 1;          ///< a metre beside it as so many before it
    bool includeAngleInCalculation = true;
    float maxApproachAngle = 30; ///< degrees off where only the distance counts
    bool requireAllPartsInEndZone = true;
    engine::Handle<engine::SceneObject> truckPlacement;                ///< at first those with the tags of the placements
    std::vector<engine::Handle<engine::SceneObject>> trailerPlacement; ///< in towing order

    static void Describe(engine::Fields<PreciseParkingFinish>& fields);

    float RequiredPrecision() const override { return requiredPrecision; }
    float ParkingPrecision() const override { return parkingPrecision; }
    bool IsInFinishZone() const override { return isInFinishZone; }
    bool IsInFinishZoneStopped() const { return isInFinishZoneStopped; }

    std::string WayIn() const override;
    /// It grows over the first ten levels.
    static float RequiredPrecisionOf(int levelIndex);

    void ResetObjectState() override;

protected:
    void OnCreate() override;
    void OnUpdate() override;
    bool CanEndGame() override { return isInFinishZoneStopped && parkingPrecision >= requiredPrecision; }
    void EndGame() override;

private:
    void InitSettings();
    void InitCarEvents();
    void FindPlacements();
    bool IsVehicleInEndZone() const;
    float CalculatePrecision();
    std::optional<float> ApproachAngle() const;
    void ColorPlacement();

    engine::Handle<Vehicle> vehicle;
    int trailersInEndZone = 0;
    float requiredPrecision = 0;
    float parkingPrecision = 0;
    bool isCarInEndZone = false;
    bool isInFinishZone = false;
    bool isInFinishZoneStopped = false;
    bool isGreen = false; ///< what marks the place
};
}
