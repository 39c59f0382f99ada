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
        Direction turn = Direction::Straight; ///< at the crossing that it leads over
    };
    struct Place
    {
        engine::Vector3 position;
        Direction turn = Direction::Straight;
        float inTurn = 0; ///< progress through the turn, 0 to 1
    };

    struct Parked
    {
        engine::Vector3 place;
        engine::Vector3 right; ///< unit vector to the car's right
        engine::Vector3 ahead;
    };

    RouteLine() = default;
    /// `target` lies beside the stretch that begins at point `targetPoint` of the last lane.
    RouteLine(const Lanes& path, int targetPoint, const engine::Vector3& target);
    /// Continues the line from its end off the street, through these places.
    void LeadOn(std::span<const engine::Vector3> places);
    /// Lets the line begin off the street. It leads through these places and joins the street near the last one. Call this after LeadOn.
    void ComeFrom(std::span<const engine::Vector3> places);

    /// Lets the line swerve towards the middle of the street to pass these cars, which are parked at the kerb.
    void PassBy(std::vector<Parked> cars) { parked = std::move(cars); }

    bool IsEmpty() const { return stretches.empty(); }
    float Length() const { return length; }
    const std::vector<Stretch>& Stretches() const { return stretches; }
    Place At(float along) const;
    /// Metres along the line to the place at fraction `t` of the stretch that begins at `place`; empty if the line doesn't pass there.
    std::optional<float> Along(const RoadPlace& place, float t) const;
    /// Metres along the line to its nearest point to the place, searched only near `along`; empty if the line is empty.
    std::optional<float> AlongFrom(float along, const engine::Vector3& place) const;
    /// The same for the part after the line has left the street; empty if it never does.
    std::optional<float> AlongAfterStreet(const engine::Vector3& place) const { return Nearest(place, onStreets, length); }
    /// The same for the part before the line reaches the street.
    std::optional<float> AlongBeforeStreet(const engine::Vector3& place) const { return Nearest(place, 0, offStreets); }

private:
    static std::vector<TrafficPointData> CollectPoints(const Lanes& path);
    static void ShapeTurnAround(std::vector<TrafficPointData>& points, std::size_t first, const Lane& before);
    /// Appends a stretch, straight or curved round a corner.
    void Add(const engine::Vector3& from, const engine::Vector3& to, std::optional<engine::Vector3> corner = {});
    std::optional<float> Nearest(const engine::Vector3& place, float begin, float end) const;
    engine::Vector3 BesideParked(engine::Vector3 place) const;

    std::vector<Stretch> stretches;
    std::vector<Parked> parked;
    float length = 0;
    float offStreets = 0; ///< metres to where the line reaches the first street
    float onStreets = 0;  ///< metres to where it leaves the last one
};
}
