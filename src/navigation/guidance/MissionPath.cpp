#include "MissionPath.h"

#include "engine/object/World.h"
#include "navigation/WaypointManager.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MissionPath> registered;
constexpr float stride = 3;       ///< metres between two steps, at most
constexpr float farthest = 600;   ///< metres between corners, at most; limits what a damaged level can ask for
constexpr float besideWay = 15;   ///< metres from the way that still count as being on it
constexpr float longDetour = 20;  ///< metres; only a longer detour is worth leading the player through a narrow gap
constexpr float behind = -0.5f;   ///< cosine of the angle from which on a vehicle has to turn round
constexpr float elsewhere = 0.8f; ///< cosine between the next step and the way's end; below it, an obstacle is in between
constexpr float close = 6;        ///< metres within which a step is beside the vehicle
constexpr int alongWay = 4;       ///< steps ahead to lead to if none is within reach straight on; the nearest could lead back
}

Handle<MissionPath> MissionPath::ToNext() { return To(Waypoints::WaypointManager::Instance()->ActiveWaypointIndex); }

Handle<MissionPath> MissionPath::To(int index)
{
    const std::vector<Handle<MissionPath>> ways = World::Current().FindAll<MissionPath>();
    const auto found =
        std::ranges::find_if(ways, [=](const Handle<MissionPath>& way) { return !way->steps.empty() && way->index == index; });
    return found == ways.end() ? nullptr : *found;
}

float MissionPath::Length() const
{
    float length = 0;
    for (std::size_t i = 1; i < steps.size(); ++i)
        length += Distance(steps[i - 1], steps[i]);
    return length;
}

void MissionPath::ExchangeParameters(Levels::ParameterExchange& exchange) { exchange.Required("index", index).Required("places", places); }

void MissionPath::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    steps.clear();
    for (std::size_t i = 0; i + 2 < places.size(); i += 3)
    {
        const Vector3 corner{places[i], places[i + 1], places[i + 2]}, last = steps.empty() ? corner : steps.back();
        const int count = int(std::ceil(std::min(std::max(stride, Distance(last, corner)), farthest) / stride));
        for (int k = 1; k <= count; ++k)
            steps.push_back(last + (corner - last) * (float(k) / float(count)));
    }
}

std::vector<Vector3>::const_iterator MissionPath::Nearest(const Vector3& place) const
{
    return std::ranges::min_element(steps, {}, [&](const Vector3& step) { return SquaredLength(step - place); });
}

Vector3 MissionPath::Ahead(const Vector3& from, float room, const Vector3& facing) const
{
    const auto nearest = Nearest(from);
    const auto shortest = nearest + std::min<std::ptrdiff_t>(alongWay, steps.end() - nearest - 1);
    const auto farthestWith = [&](float free) {
        for (auto step = steps.end() - 1; step != shortest; --step)
            if (IsFree(from, *step, free))
                return step;
        for (auto step = shortest; step != nearest; --step)
            if (Distance(from, *step) > close && IsFree(from, *step, free))
                return step;
        return shortest;
    };
    const auto roomy = farthestWith(room), tight = farthestWith(0);
    const float detour = Distance(from, *roomy) + stride * float(tight - roomy) - Distance(from, *tight);
    const Vector3 straight = detour > longDetour ? *tight : *roomy;
    const auto inFront = [&](const Vector3& step) { return Dot(Normalized(step - from), facing); };
    const bool leadsRound = Dot(Normalized(straight - from), Normalized(steps.back() - from)) < elsewhere;
    const bool turnsHere = leadsRound && inFront(straight) < behind && inFront(*shortest) > inFront(straight) && IsFree(from, *shortest, 0);
    return turnsHere ? *shortest : straight;
}

Vector3 MissionPath::Lead(const Vector3& from, float room, const Vector3& facing)
{
    returnMap.Explore(steps, room);
    const Vector3 ahead = Ahead(from, room, facing);
    Vector3 beside = *Nearest(from);
    beside.y = std::max(beside.y, from.y); // a vehicle on a ramp is above it
    const bool isThere = Distance(beside, from) < besideWay && IsFree(from, beside, 0);
    return isThere || IsFree(from, ahead, room) ? ahead : returnMap.Ahead(from, room).value_or(ahead);
}

std::vector<Vector3> MissionPath::From(const Vector3& place) const
{
    const auto nearest = Nearest(place);
    return nearest == steps.end() || Distance(*nearest, place) > besideWay ? std::vector<Vector3>()
                                                                           : std::vector<Vector3>(nearest, steps.end());
}
}
