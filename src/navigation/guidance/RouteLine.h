#pragma once

#include "RouteSearch.h"

#include <span>

namespace Trevalo::Traffic_v2
{
/// The line on the road that a route follows, from the first point of its first lane to its target.
class RouteLine
{
public:
    struct Stretch
    {
        TrafficPointData from;
        TrafficPointData to;
        float start = 0; ///< metres along the line
        float length = 0;
        Direction turn = Direction::Straight; ///< over a crossing
    };
    struct Place
    {
        engine::Vector3 position;
        Direction turn = Direction::Straight;
        float inTurn = 0; ///< how much of it lies behind, 0 to 1
    };

    struct Parked
    {
        engine::Vector3 place;
        engine::Vector3 right; ///< its side
        engine::Vector3 ahead;
    };

    RouteLine() = default;
    /// `target` lies beside the stretch that begins at that point of the last lane.
    RouteLine(const Lanes& path, int targetPoint, const engine::Vector3& target);
    /// From there it leaves the street, over these places.
    void LeadOn(std::span<const engine::Vector3> places);
    /// Before, it comes over these places to the street, near the last one. To be called after the rest is there.
    void ComeFrom(std::span<const engine::Vector3> places);

    /// Past these cars, which are parked at the kerb, it leads through the middle of the street.
    void PassBy(std::vector<Parked> cars) { parked = std::move(cars); }

    bool IsEmpty() const { return stretches.empty(); }
    float Length() const { return length; }
    const std::vector<Stretch>& Stretches() const { return stretches; }
    Place At(float along) const;
    /// The metres to a place on the road, at fraction t of the stretch that begins there. None where the line doesn't pass.
    std::optional<float> Along(const RoadPlace& place, float t) const;
    /// The metres to where it passes nearest to the place, not far before or behind that part of it. None when it is empty.
    std::optional<float> AlongFrom(float along, const engine::Vector3& place) const;
    /// The metres to where it passes nearest to the place after it has left the street. None where it stays there.
    std::optional<float> AlongAfterStreet(const engine::Vector3& place) const { return Nearest(place, onStreets, length); }
    /// Likewise, before it reaches the street.
    std::optional<float> AlongBeforeStreet(const engine::Vector3& place) const { return Nearest(place, 0, offStreets); }

private:
    static std::vector<TrafficPointData> CollectPoints(const Lanes& path);
    static void ShapeTurnAround(std::vector<TrafficPointData>& points, std::size_t first, const Lane& before);
    /// A stretch at its end, straight or round a corner.
    void Add(const engine::Vector3& from, const engine::Vector3& to, std::optional<engine::Vector3> corner = {});
    std::optional<float> Nearest(const engine::Vector3& place, float begin, float end) const;
    engine::Vector3 BesideParked(engine::Vector3 place) const;

    std::vector<Stretch> stretches;
    std::vector<Parked> parked;
    float length = 0;
    float offStreets = 0; ///< metres to the first street
    float onStreets = 0;  ///< and to where it leaves the last one
};
}
