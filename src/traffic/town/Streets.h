#pragma once

#include "RoadPoint.h"
#include "TrafficQuadTree.h"

#include <memory>

namespace Trevalo::Traffic_v2
{
/// A stretch of road between two neighbouring points, or over a crossing.
struct Section
{
    const TrafficPointData* from = nullptr;
    const TrafficPointData* to = nullptr;

    explicit operator bool() const { return from; }
    bool operator==(const Section&) const = default;
    engine::Vector3 Heading() const;
    /// The place on it that is nearest to this one.
    engine::Vector3 Beside(const engine::Vector3& place) const;
};

/// A place in a lane, or beside it.
struct Spot
{
    Section section;
    engine::Vector3 place;

    explicit operator bool() const { return bool(section); }
    bool operator==(const Spot&) const = default;
    /// Metres from the begin of its lane.
    float Along() const;
    /// In the middle of the lane, so many metres on, or at its end.
    engine::Vector3 Ahead(float metres) const;
    /// Farther on in the same lane, by more than so many metres.
    bool IsPast(const Spot& other, float metres) const;
};

/// The lanes of one kind, and what lies near a place.
class Streets
{
public:
    void BuildTrafficQuadTree(PointType type);
    bool IsEmpty() const { return !trafficQuadTree; }

    /// The nearest section within so many metres; `checkForLineWidth`: only if the place lies on its lane. At the end of the lane
    /// where a route begins only the route's own next one counts.
    Section Find(const engine::Vector3& position, float within, bool checkForLineWidth, const Lanes& route) const;
    /// In the nearest lane, from anywhere, far from all streets too; only in one that runs against a direction, if there is one.
    Spot Nearest(const engine::Vector3& place, const engine::Vector3& against = {}) const;
    /// In the lane of who comes towards one who heads that way. None where the street has no such lane.
    Spot Across(const engine::Vector3& place, const engine::Vector3& heading) const;

private:
    Lanes lanes;
    std::unique_ptr<TrafficQuadTree> trafficQuadTree;
};
}
