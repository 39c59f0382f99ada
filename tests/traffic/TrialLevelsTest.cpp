// Tests features that no mission uses yet, in the levels traffic01 and traffic02.
#include "levels/Mission.h"
#include "traffic/harbour/TrafficCarBehaviour.h"
#include "traffic/harbour/TrafficCrossroad.h"
#include "traffic/harbour/TrafficManager.h"
#include "traffic/town/RouteWrapper.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "traffic/town/TrafficLineGroup.h"
#include "traffic/town/TrafficManager.h"

#include <map>
#include <set>

using namespace engine;
using namespace Trevalo;

// Routes are told apart by the RouteId of the spawn point a car started from. Route 0 drives to
// its end and stops there, while route 1 holds its place until the player comes near. A second
// manager drives one car on a chain at the same time.
TEST(TrafficTrials, ACarStaysAnotherWaitsForThePlayerAndAClosedLaneIsLeftToAChain)
{
    Mission town("traffic01");
    const Handle<Traffic_v2::TrafficManager> traffic = town.world.Only<Traffic_v2::TrafficManager>();
    const Handle<Traffic::TrafficManager> chains = town.world.Only<Traffic::TrafficManager>();
    town.Start();
    town.Game().IsInfiniteTime = true;
    town.Put({-182, 0.1f, -7.4f}, 90);
    // Gives the first active car of that route, or null if there is none, so that the assertion
    // below fails before anything is dereferenced.
    const auto on = [&](std::size_t route) {
        const auto found = std::ranges::find_if(traffic->activeTrafficCars, [&](const auto& car) {
            return car->template Get<Traffic_v2::RouteWrapperTraffic_v2>()->StartingSpawnPoint->RouteId == int(route);
        });
        return found == traffic->activeTrafficCars.end() ? nullptr : *found;
    };
    ASSERT_EQ(traffic->activeTrafficCars.size(), 5u);
    ASSERT_EQ(chains->ActiveCars.size(), 1u);
    const auto stays = on(0), waits = on(1);
    ASSERT_TRUE(stays && waits);
    const Vector3 start = waits->CarPosition;
    const SceneObject& onChain = *chains->ActiveCars[0];
    // Each starts beyond the opposite end, so the first sample replaces both.
    float west = 1000, east = -1000;
    for (int second = 0; second < 90; ++second)
    {
        town.Wait(1);
        ASSERT_EQ(town.Game().GameState(), GameState::Playing) << town.hit;
        for (const auto& car : traffic->activeTrafficCars)
            EXPECT_NE(car->RouteWrapper->GetCurrentGroup()->GUID, "Harbour Lane: Mill Lane to Ring Road") << car->Object().Name();
        EXPECT_NEAR(onChain.Position().z, -21.9f, 0.6f);
        west = std::min(west, onChain.Position().x);
        east = std::max(east, onChain.Position().x);
    }
    EXPECT_GT(east - west, 80) << "the car on the chain drives";
    const Vector3 end{27, 0, 61.2f};
    EXPECT_LT(Distance(stays->CarPosition, end), 8) << ToText(stays->CarPosition);
    EXPECT_LT(stays->CurrentVelocity, 0.1f);
    EXPECT_LT(Distance(waits->CarPosition, start), 0.5f);

    // 17 units further along x is near enough to set the car off, after 90 seconds in which it
    // moved less than half a unit.
    town.Put({-165, 0.1f, -7.4f}, 90);
    town.Wait(8);
    EXPECT_GT(Distance(waits->CarPosition, start), 15);
}

TEST(TrafficTrials, OneCarAtATimePassesAPlainCrossroad)
{
    Mission field("traffic02");
    field.Start();
    field.Game().IsInfiniteTime = true;
    field.Put({70, 2.1f, -70}, 0);
    const Handle<Traffic::TrafficManager> chains = field.world.Only<Traffic::TrafficManager>();
    const Handle<Traffic::TrafficCrossroad> crossroad = field.world.Only<Traffic::TrafficCrossroad>();
    ASSERT_EQ(chains->ActiveCars.size(), 2u);
    std::map<const SceneObject*, int> passed;
    std::set<const SceneObject*> inside;
    bool hasWaited = false;
    // 450 steps of 0.2 seconds make 90 seconds.
    for (int i = 0; i < 90 * 5; ++i)
    {
        field.Wait(0.2f);
        ASSERT_EQ(field.Game().GameState(), GameState::Playing) << field.hit;
        std::set<const SceneObject*> now;
        for (const auto& car : chains->ActiveCars)
        {
            // In the crossroad's own axes the checked area is a plain square, 4 units to each side
            // of its centre.
            const Vector3 place = crossroad->Object().PointToLocal(car->Position());
            if (std::abs(place.x) < 4 && std::abs(place.z) < 4)
                now.insert(car.Get());
        }
        EXPECT_LE(now.size(), 1u);
        // A pass counts on the step in which a car enters: it is in this step's set but not yet in
        // the previous one. Updating the previous set before this loop would leave every count at
        // zero.
        for (const SceneObject* car : now)
            passed[car] += !inside.contains(car);
        inside = now;
        // Two cars on the list with at most one in the square show that one was held back. Without
        // this, cars that never met would pass the test too.
        hasWaited |= crossroad->carsOnCrossroad.size() > 1;
    }
    EXPECT_TRUE(hasWaited);
    for (const auto& car : chains->ActiveCars)
        EXPECT_GE(passed[car.Get()], 3) << car->Name();
}
