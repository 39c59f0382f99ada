#pragma once

#include "engine/math/Vector3.h"

#include <map>
#include <optional>
#include <utility>
#include <vector>

namespace Trevalo
{
/// Whether a vehicle can drive straight from one place to the other, with `room` metres free on both sides.
bool IsFree(const engine::Vector3& from, const engine::Vector3& to, float room);

/// Leads from anywhere on land back to a way, round houses and water. The search spreads outwards from the way, a little in each call.
class ReturnMap
{
public:
    void Explore(const std::vector<engine::Vector3>& way, float room);
    /// The furthest place towards the way that can be reached in a straight line; empty where the search hasn't been yet.
    std::optional<engine::Vector3> Ahead(const engine::Vector3& from, float room) const;

private:
    using Square = std::pair<int, int>;
    struct Place
    {
        engine::Vector3 ground;
        Square next; ///< neighbour towards the way; on the way, the square itself
    };

    static Square SquareOf(const engine::Vector3& place);

    std::map<Square, Place> places;
    std::vector<Square> found; ///< in the order of the search
    std::size_t explored = 0;  ///< number of squares in `found` whose neighbours were searched
};
}
