#pragma once

#include "engine/math/Vector3.h"

#include <map>
#include <optional>
#include <utility>
#include <vector>

namespace Trevalo
{
/// Whether one gets straight from one place to another, with so much room on both sides.
bool IsFree(const engine::Vector3& from, const engine::Vector3& to, float room);

/// From anywhere on land back to a way, round houses and water. It is found outwards from the way, a little in each call.
class ReturnMap
{
public:
    void Explore(const std::vector<engine::Vector3>& way, float room);
    /// As far on as one can go straight from there. None where it hasn't been yet.
    std::optional<engine::Vector3> Ahead(const engine::Vector3& from, float room) const;

private:
    using Square = std::pair<int, int>;
    struct Place
    {
        engine::Vector3 ground;
        Square next; ///< its own where the way is
    };

    static Square SquareOf(const engine::Vector3& place);

    std::map<Square, Place> places;
    std::vector<Square> found; ///< in this order
    std::size_t explored = 0;  ///< of them
};
}
