/*
 * Moves the progress of a ladder work up or down each frame and stretches its garland to match.
 * The work is tied to a waypoint by index and proceeds while that waypoint is the busy stop.
 */
#include "LadderWork.h"

#include "WaypointManager.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<LadderWork> registered;
constexpr float duration = 4; ///< seconds
}

void LadderWork::Describe(Fields<LadderWork>& fields) { fields.Add<&LadderWork::flags>(); }

void LadderWork::ExchangeParameters(Levels::ParameterExchange& exchange) { exchange.Required("index", index); }

Handle<LadderWork> LadderWork::InHand()
{
    const Handle<Waypoints::Waypoint> stop = Waypoints::WaypointManager::BusyStop();
    if (!stop)
        return {};
    const std::vector<Handle<LadderWork>> all = World::Current().FindAll<LadderWork>();
    const auto found = std::ranges::find(all, stop->Index, [](const auto& work) { return work->index; });
    return found == all.end() ? nullptr : *found;
}

/// Draws the garland back if the player drives off too early or rewinds.
void LadderWork::OnLateUpdate()
{
    const Handle<Waypoints::WaypointManager> route = Waypoints::WaypointManager::Instance();
    if (!flags || !route)
        return;
    // Once the route has moved past this waypoint the work stays complete, although it is no
    // longer in hand.
    const bool goesOn = route->ActiveWaypointIndex > index || InHand() == Get<LadderWork>();
    // A frame of 0.02 seconds changes `done` by 0.005.
    done = MoveTowards(done, goesOn ? 1 : 0, GameTime().Delta() / duration);
    // Keeps a sliver of width, so the scale never reaches 0.
    flags->SetLocalScale({std::max(done, 0.02f), 1, 1});
}
}
