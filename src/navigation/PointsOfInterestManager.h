#pragma once

#include "PointOfInterest.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// Knows the points of interest of the level, and what finding them is worth.
class PointsOfInterestManager : public engine::Component
{
public:
    static engine::Handle<PointsOfInterestManager> Instance() { return engine::World::Current().Only<PointsOfInterestManager>(); }

    engine::Event<PointOfInterest&> PointOfInterestVisited; ///< also raised when a visit is undone

    bool allowGameFinishOnLastPoint = false; ///< without another goal, the last point ends the step, or wins the mission
    bool POIAvalable = false;                ///< the level has some

    static void Describe(engine::Fields<PointsOfInterestManager>& fields);

    const std::vector<engine::Handle<PointOfInterest>>& GetAllPoints() const { return points; }
    int RemainingPoints() const;

    void RegisterPoint(PointOfInterest& point);
    void DeregisterPoint(PointOfInterest& point) { std::erase(points, &point); }
    /// The bonus is negative when a visit is undone.
    void PointVisited(PointOfInterest& point, float bonus);

protected:
    void OnCreate() override;

private:
    static void EndLevelOrStep(PointOfInterest& last);

    std::vector<engine::Handle<PointOfInterest>> points;
    bool canShowMassage = true;
};
}
