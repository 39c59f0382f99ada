#pragma once

#include "TrafficUtils.h"
#include "engine/object/Routine.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>
#include <functional>
#include <type_traits>

/// Routines that spawn cars and people around the player, and remove those out of sight. They check a few per frame.
namespace Trevalo::SpawnLoops
{
template <class T>
using Test = std::type_identity_t<std::function<bool(T)>>;

inline bool MustWait() { return GameStateRecorder::IsTurningBack() || !PlayersVehicle(); }

/// Tries the points in a new order each time. `spawn` returns false if nobody was left in the pool.
template <class Point>
engine::Routine Appear(std::vector<Point> points, int perFrame, Test<Point> mayAppear, Test<Point> spawn)
{
    for (int i = 0; !points.empty(); ++i)
    {
        if (i % int(points.size()) == 0)
        {
            i = 0;
            co_await engine::NextFrame();
            TrafficUtils::ShuffleList(points);
        }
        if (i % std::max(1, perFrame) == 0)
            co_await engine::NextFrame();
        co_await engine::Until([] { return !MustWait(); });
        const Point point = points[std::size_t(i)];
        if (!mayAppear(point))
            continue;
        if (spawn(point))
            co_await engine::NextFrame();
        else
            co_await engine::GameSeconds(0.5f);
    }
}

/// Removes one at a time. `vanish` has to take it off the list, which must outlive the routine.
template <class Who>
engine::Routine Vanish(const std::vector<engine::Handle<Who>>* active, int perFrame, Test<const Who&> mayVanish,
                       std::type_identity_t<std::function<void(Who&)>> vanish)
{
    for (;;)
    {
        co_await engine::NextFrame();
        for (int i = int(active->size()) - 1; i >= 0; --i)
        {
            if (MustWait() || i >= int(active->size()))
                break;
            if (Who& who = *(*active)[std::size_t(i)]; mayVanish(who))
            {
                vanish(who);
                break;
            }
            if (i % std::max(1, perFrame) == 0)
                co_await engine::NextFrame();
        }
    }
}
}
