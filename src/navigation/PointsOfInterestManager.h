#pragma once

#include "engine/object/World.h"

namespace Trevalo
{
/// Something to be found and driven into. So far no level has one.
class PointOfInterest : public engine::Component
{
public:
    bool IsVisited = false;
};

/// Knows the points of interest of the level.
class PointsOfInterestManager : public engine::Component
{
public:
    static engine::Handle<PointsOfInterestManager> Instance() { return engine::World::Current().Only<PointsOfInterestManager>(); }

    engine::Event<PointOfInterest&> PointOfInterestVisited; ///< or taken back

    bool POIAvalable = false; ///< the level has some

    const std::vector<engine::Handle<PointOfInterest>>& GetAllPoints() const { return points; }

private:
    std::vector<engine::Handle<PointOfInterest>> points;
};
}
