#include "HeldMegabytes.h"
#include "ThreadTime.h"
#include "cameras/CameraSettingsManager.h"
#include "engine/TestDisplay.h"
#include "engine/render/ParkedStreet.h"
#include "engine/render/Quality.h"
#include "environment/rain/RainSystem.h"
#include "levels/MissionShow.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "traffic/town/TrafficManager.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <ctime>

namespace Trevalo
{
/// Renders the start of level03 at 1280 × 720. Quality level 0 is the cheapest, 4 has shadows. Also reports the mission's memory.
static void MissionPicture(benchmark::State& state)
{
    const engine::TestDisplay display;
    MissionShow show("level03");
    const double before = HeldMegabytes();
    show.Load();
    engine::Quality::Current().Select(int(state.range(0))); // after the game has selected its own level
    show.world.Run(0.5f);
    state.counters["MB"] = HeldMegabytes() - before;
    const double start = ThreadMilliseconds();
    for (auto _ : state)
        show.world.Frame(1 / 60.0f);
    state.counters["own ms"] = (ThreadMilliseconds() - start) / double(state.iterations());
}
BENCHMARK(MissionPicture)->DenseRange(0, 5)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

namespace
{
/// Alternates between two states of a scene, so that other programs slow both down alike, and reports the frame cost of the second state
/// relative to the first. Measures CPU time of all threads, since several of them render when there is no GPU.
void Compare(benchmark::State& state, engine::TestWorld& world, const std::function<void(bool)>& change, float settle)
{
    double costs[2]{1e9, 1e9};
    bool isSecond = false;
    for (auto _ : state)
    {
        change(isSecond);
        world.Run(settle);
        const std::clock_t start = std::clock();
        for (int frame = 0; frame < 20; ++frame)
        {
            // An unchanged view isn't rendered again, so the camera moves a little.
            engine::Transform& eye = engine::Camera::Main()->Object();
            eye.SetPosition(eye.Position() + engine::Vector3::Up() * (frame % 2 ? 0.01f : -0.01f));
            world.Frame(0.001f);
        }
        costs[isSecond] = std::min(costs[isSecond], double(std::clock() - start));
        isSecond = !isSecond;
    }
    state.counters["ratio"] = costs[1] / costs[0];
}
}

/// Cost of the start of level04 at the lowest quality with a view distance of 150 metres, relative to 700 metres.
static void ShortView(benchmark::State& state)
{
    const engine::TestDisplay display;
    MissionShow show("level04");
    show.Load();
    engine::Quality::Current().Select(0);
    show.world.Run(3); // until the vehicle has settled on its wheels
    Compare(state, show.world, [](bool isShort) { engine::Camera::Main()->farClip = isShort ? 150 : 700; }, 0.05f);
}
BENCHMARK(ShortView)->Unit(benchmark::kMillisecond)->Iterations(16);

/// Cost of the view from the driver's seat with three mirrors, relative to the outside view.
static void Cabin(benchmark::State& state)
{
    const engine::TestDisplay display;
    MissionShow show("level03");
    show.Load();
    engine::Quality::Current().Select(int(state.range(0)));
    Compare(
        state, show.world,
        [](bool isInside) { CameraSettingsManager::Instance().ChangeCameraType(isInside ? CameraType::Cabin : CameraType::Outside); },
        0.2f);
}
BENCHMARK(Cabin)->Arg(0)->Arg(2)->Arg(4)->Unit(benchmark::kMillisecond)->Iterations(16);

/// Cost of a storm at full strength, relative to the same street without rain.
static void Storm(benchmark::State& state)
{
    const engine::TestDisplay display;
    MissionShow show("level19");
    show.Load();
    engine::Quality::Current().Select(0);
    Weather::RainSystem& rain = *Weather::RainSystem::Instance();
    rain.customStormSteering = true;
    Compare(state, show.world, [&](bool storms) { rain.SetStormPower(storms ? 1 : 0); }, 0.3f);
}
BENCHMARK(Storm)->Unit(benchmark::kMillisecond)->Iterations(16);

/// Cost of a town full of traffic, relative to the same town without any.
static void Traffic(benchmark::State& state)
{
    const engine::TestDisplay display;
    MissionShow show("level55");
    show.Load();
    engine::Quality::Current().Select(0);
    const engine::Handle<Traffic_v2::TrafficManager> manager = Traffic_v2::TrafficManager::Instance();
    const auto cars = manager->activeTrafficCars;
    manager->SetEnabled(false); // otherwise it would spawn more cars
    state.counters["cars"] = double(cars.size());
    Compare(
        state, show.world,
        [&](bool areThere) {
            for (const auto& car : cars)
                car->Object().SetActive(areThere);
        },
        0.05f);
}
BENCHMARK(Traffic)->Unit(benchmark::kMillisecond)->Iterations(16);

/// Cost of forty parked cars merged into one mesh each, relative to the same cars in parts.
static void ParkedCars(benchmark::State& state)
{
    const engine::TestDisplay display;
    engine::Window window("street", 1280, 720);
    engine::TestWorld world;
    world.Get<engine::View>().Open(window);
    ParkedStreet street(world);
    engine::Quality::Current().Select(0);
    Compare(state, world, [&](bool isMerged) { street.Show(isMerged); }, 0.02f);
}
BENCHMARK(ParkedCars)->Unit(benchmark::kMillisecond)->Iterations(16);

static void FromChoiceToMission(benchmark::State& state)
{
    const engine::TestDisplay display;
    for (auto _ : state)
    {
        MissionShow show("level03");
        const auto start = std::chrono::steady_clock::now();
        state.counters["frames"] = show.Load();
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
}
BENCHMARK(FromChoiceToMission)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);
}
