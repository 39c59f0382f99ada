/*
 * Splits the cost of a busy town into its parts by switching them off one after another and
 * measuring again. The order matters: guidance, pedestrians, the cars' logic and finally the cars'
 * objects go, and nothing comes back, so each difference between two measurements belongs to what
 * was switched off between them. All results are in the counters.
 */
#include "engine/data/Random.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"
#include "navigation/guidance/TrafficGPS.h"
#include "traffic/people/PedestrianManager.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "traffic/town/TrafficCarBody.h"
#include "traffic/town/TrafficCarVisualUpdate.h"
#include "traffic/town/TrafficManager.h"
#include "traffic/town/TrafficRoute.h"

#include <benchmark/benchmark.h>

#include <ctime>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic_v2;

/// CPU microseconds per frame with one physics step: for each traffic car, the share of its body and wheels, for each pedestrian, and for
/// the route arrows and the mini-map. Also the milliseconds that it takes to spawn all cars.
static void TownLife(benchmark::State& state)
{
    Mission town("level12");
    Random().SetSeed(6);
    // The level's own routes have to go before Start, so that only those of the template are left.
    // Not every level needs to have some.
    if (const Handle<TrafficRouteContainer> own = town.world.Find<TrafficRouteContainer>())
        own->Object().DestroyNow();
    Template::Copy("Prefabs/PerLevel/Traffic/Busy");
    town.Start();
    town.Game().IsInfiniteTime = true;
    const std::clock_t beginning = std::clock();
    town.Game().GameRestart.Raise();
    town.Game().VehicleLoaded.Raise();
    const double placing = double(std::clock() - beginning) / CLOCKS_PER_SEC * 1000;
    town.Put({52, 0.1f, 16.5f}, 270);
    town.Wait(3);

    // CPU milliseconds for a frame with one physics step; the lowest of eight runs.
    const auto cost = [&] {
        // One call advances the game by 8 × 40 × 0.02 = 6.4 seconds. The clock counts CPU time of
        // all threads, and the minimum leaves out runs that were disturbed.
        double least = 1e9;
        for (int i = 0; i < 8; ++i)
        {
            const std::clock_t start = std::clock();
            for (int frame = 0; frame < 40; ++frame)
                town.world.Frame(0.02f);
            least = std::min(least, double(std::clock() - start) / CLOCKS_PER_SEC * 1000 / 40);
        }
        return least;
    };
    const double all = cost();
    TrafficGPS::Instance()->Object().SetActive(false);
    const double withoutGuidance = cost();
    PedestrianManager& people = *PedestrianManager::Instance();
    const double persons = double(people.ActivePedestrians().size());
    people.Object().SetActive(false);
    const double withoutPeople = cost();

    const std::vector<TrafficManager::Car> cars = TrafficManager::Instance()->activeTrafficCars;
    TrafficManager::Instance()->SetEnabled(false);
    // Leaves the car objects active but stops their behaviour, so that bodies and wheels remain in
    // the physics.
    for (const TrafficManager::Car& car : cars)
    {
        car->Get<TrafficCarVisualUpdate>()->SetEnabled(false);
        car->CarBody->SetEnabled(false);
        car->SetEnabled(false);
    }
    const double bodiesAlone = cost();
    for (const TrafficManager::Car& car : cars)
        car->Object().SetActive(false);
    const double empty = cost();

    // Everything is measured already; the library only requires that the loop runs.
    for (auto _ : state)
        ;
    state.counters["placing ms"] = placing;
    // With 3 ms before, 1 ms in the empty town and 40 cars, this gives 50 µs per car. It contains
    // the body's share and that of the manager, which was still enabled in the first measurement.
    state.counters["car"] = (withoutPeople - empty) * 1000 / double(cars.size());
    state.counters["its body"] = (bodiesAlone - empty) * 1000 / double(cars.size());
    state.counters["person"] = (withoutGuidance - withoutPeople) * 1000 / persons;
    state.counters["guidance"] = (all - withoutGuidance) * 1000;
}
BENCHMARK(TownLife)->Iterations(1);
