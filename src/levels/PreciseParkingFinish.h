#pragma once

#include "mission/level/GameFinishMonitor.h"

namespace Trevalo
{
class Vehicle;
}

namespace Trevalo::Levels
{
/// A parking bay: the vehicle and its trailers have to stand still in their places, close and straight enough.
class PreciseParkingFinish : public GameFinishMonitor, public IParkingPoint
{
public:
    float maxRewardedDistance = 5; ///< metres; at this distance the precision is 0
    float sideCounts = 1;          ///< weight of a metre to the side, compared with one lengthwise
    bool includeAngleInCalculation = true;
    float maxApproachAngle = 30; ///< degrees; at this angle or more, only the distance counts
    bool requireAllPartsInEndZone = true;
    engine::Handle<engine::SceneObject> truckPlacement;                ///< if unset, this and the next are found by their tags
    std::vector<engine::Handle<engine::SceneObject>> trailerPlacement; ///< in towing order

    static void Describe(engine::Fields<PreciseParkingFinish>& fields);

    float RequiredPrecision() const override { return requiredPrecision; }
    float ParkingPrecision() const override { return parkingPrecision; }
    bool IsInFinishZone() const override { return isInFinishZone; }
    bool IsInFinishZoneStopped() const { return isInFinishZoneStopped; }

    std::string WayIn() const override;
    /// Rises from 0.6 to 0.7 over the first ten levels.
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
    bool isGreen = false; ///< the visuals of the place
};
}
