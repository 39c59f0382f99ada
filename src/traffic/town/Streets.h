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
    /// The nearest place on the section.
    engine::Vector3 Beside(const engine::Vector3& place) const;
};

/// A place in a lane, or beside it.
struct Spot
{
    Section section;
    engine::Vector3 place;

    explicit operator bool() const { return bool(section); }
    bool operator==(const Spot&) const = default;
    /// Metres from the beginning of its lane.
    float Along() const;
    /// The place in the middle of the lane that is `metres` further on, or the lane's end.
    engine::Vector3 Ahead(float metres) const;
    /// Whether this spot is more than `metres` further on in the same lane.
    bool IsPast(const Spot& other, float metres) const;
};

/// All lanes of one kind, to find those near a place.
class Streets
{
public:
    void BuildTrafficQuadTree(PointType type);
    bool IsEmpty() const { return !trafficQuadTree; }

    /// The nearest section, at most `within` metres away; with `checkForLineWidth`, only if the place lies on its lane. At the end of a
    /// route's first lane, only the connection to the route's second lane counts.
    Section Find(const engine::Vector3& position, float within, bool checkForLineWidth, const Lanes& route) const;
    /// The nearest spot in any lane, however far away; with `against`, only in lanes that run against that direction.
    Spot Nearest(const engine::Vector3& place, const engine::Vector3& against = {}) const;
    /// The spot in the oncoming lane of a vehicle with that heading. Empty if the street has no such lane.
    Spot Across(const engine::Vector3& place, const engine::Vector3& heading) const;

private:
    Lanes lanes;
    std::unique_ptr<TrafficQuadTree> trafficQuadTree;
};
}
