#include "engine/TestDisplay.h"
#include "engine/render/Quality.h"
#include "levels/MissionShow.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <fstream>

namespace Trevalo
{
namespace
{
/// Megabytes that the program holds now.
double Memory()
{
    long pages = 0, held = 0;
    std::ifstream("/proc/self/statm") >> pages >> held;
    return double(held) * 4096 / 1e6;
}
}

/// The start of level03 in 1280 × 720. Level 0 is the cheapest, 4 has shadows. Also tells what the mission holds in memory.
static void MissionPicture(benchmark::State& state)
{
    const engine::TestDisplay display;
    MissionShow show("level03");
    const double before = Memory();
    show.Load();
    engine::Quality::Current().Select(int(state.range(0))); // after the game has chosen its own
    show.world.Run(0.5f);
    state.counters["MB"] = Memory() - before;
    for (auto _ : state)
        show.world.Frame(1 / 60.0f);
}
BENCHMARK(MissionPicture)->DenseRange(0, 5)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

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
