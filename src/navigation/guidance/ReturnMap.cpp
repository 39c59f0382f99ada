/*
 * Searches the ground in squares outwards from a way, so that a vehicle that has strayed can be
 * led back to it. Explore stores with each square the neighbour from which it was reached, and
 * Ahead follows these links from the vehicle's square. Both rely on IsFree to test the straight
 * line between two places. Explore does a limited part per call, so it has to be called repeatedly
 * before Ahead knows distant squares.
 */
#include "ReturnMap.h"

#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"

#include <algorithm>
#include <array>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float eye = 0.7f;                        ///< metres above the ground: what is lower can be driven over
constexpr float ledge = 0.35f;                     ///< metres; no wheel gets up a higher step
constexpr float slope = 0.6f;                      ///< least normal.y of ground that a vehicle can drive up
constexpr float wide = 3;                          ///< size of a square in metres
constexpr float shore = 0.2f;                      ///< height in metres; lower ground lies in the waves
constexpr std::size_t atOnce = 100, most = 20'000; ///< squares, per call and altogether

LayerMask Solid() { return Layers::Current().Mask({"Default", "IgnoreVehicleCollisions"}); }

/// Whether a wall below the line of sight is in the way, such as that of a quay seen from the beach.
bool HasWallBelow(const Vector3& from, const Vector3& to)
{
    const Physics& physics = World::Current().Get<Physics>();
    const Vector3 ahead = Normalized(Vector3{to.x - from.x, 0, to.z - from.z});
    Vector3 at = from;
    for (int rises = 0; rises < 8 && to.y - at.y > ledge; ++rises)
    {
        // Climbs in rises of 0.35 metres: a steep hit is a wall, a gentle one is ground to go on
        // from. For a target 1 metre higher, it stops after two rises, as the remaining 0.3 is no
        // ledge. A lower target is never checked, since a vehicle can drop down.
        const std::optional<Hit> hit = physics.Raycast({at + Vector3::Up() * ledge, ahead}, Dot(to - at, ahead), Solid(), Triggers::Ignore);
        if (!hit)
            return false;
        if (hit->normal.y < slope)
            return true;
        at = hit->point;
    }
    return false;
}

std::optional<Vector3> GroundAt(const Vector3& place)
{
    constexpr float above = 2;
    const std::optional<Hit> hit =
        World::Current().Get<Physics>().Raycast({place + Vector3::Up() * above, Vector3::Up() * -1}, 2 * above, Solid(), Triggers::Ignore);
    return hit && hit->point.y > shore && hit->normal.y > slope ? std::optional(hit->point) : std::nullopt;
}
}

bool IsFree(const Vector3& from, const Vector3& to, float room)
{
    const Physics& physics = World::Current().Get<Physics>();
    const LayerMask solid = Solid();
    const Vector3 way = to - from, ahead = Normalized(way), aside = Cross(Vector3::Up(), ahead) * room;
    // Three parallel rays, in the middle and `room` metres to either side; the wall check follows
    // the middle line only.
    return std::ranges::none_of(
               std::array{Vector3(), aside, -aside},
               [&](const Vector3& side) {
                   return physics.Raycast({from + side + Vector3::Up() * eye, ahead}, Length(way), solid, Triggers::Ignore).has_value();
               }) &&
           !HasWallBelow(from, to);
}

// Squares are centred on multiples of 3 metres: x = 7 gives 2, which covers 4.5 to 7.5.
ReturnMap::Square ReturnMap::SquareOf(const Vector3& place) { return {int(std::lround(place.x / wide)), int(std::lround(place.z / wide))}; }

void ReturnMap::Explore(const std::vector<Vector3>& way, float room)
{
    // The way is entered only while the map is empty, so one map serves one way. Its squares link
    // to themselves, which marks where Ahead ends.
    if (found.empty())
        for (const Vector3& step : way)
            if (const Square square = SquareOf(step); places.try_emplace(square, Place{step, square}).second)
                found.push_back(square);
    // The end is fixed before the loop: squares found in this call wait for the next one.
    for (const std::size_t end = std::min({explored + atOnce, found.size(), most}); explored < end; ++explored)
    {
        const Square here = found[explored];
        const Vector3 ground = places[here].ground;
        for (const auto& [x, z] : {Square{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        {
            const Square there{here.first + x, here.second + z};
            if (places.contains(there))
                continue;
            const std::optional<Vector3> next = GroundAt({float(there.first) * wide, ground.y, float(there.second) * wide});
            // Tested from the new square towards the way, the direction of driving, because a drop
            // may be passable one way only. A refused square isn't stored and can still be reached
            // from another neighbour.
            if (!next || std::abs(next->y - ground.y) > eye || !IsFree(*next, ground, room))
                continue;
            places[there] = {*next, here};
            found.push_back(there);
        }
    }
}

std::optional<Vector3> ReturnMap::Ahead(const Vector3& from, float room) const
{
    const auto here = places.find(SquareOf(from));
    if (here == places.end())
        return std::nullopt;
    Square ahead = here->second.next;
    // Stops at the first link that isn't free, even if a later one would be.
    for (Square next = places.at(ahead).next; next != ahead && IsFree(from, places.at(next).ground, room); next = places.at(ahead).next)
        ahead = next;
    return places.at(ahead).ground;
}
}
