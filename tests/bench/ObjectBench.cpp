/*
 * Measures the engine's smallest recurring costs: frames of many components with sleeping
 * routines, raising an event and testing handles. Setup stays outside the timed loops. The frame
 * benchmark and its baseline use the same count of 20,000 objects, so their times can be compared
 * directly.
 */
#include "engine/TestWorld.h"

#include <benchmark/benchmark.h>

namespace engine
{
namespace
{
class Counter : public Component
{
public:
    int count = 0;
    // One wait lasts 1,000 game seconds, which is a million frames of 0.001 s, so a started
    // routine practically costs only its waiting.
    Routine Sleep()
    {
        for (;;)
            co_await GameSeconds(1000);
    }

protected:
    void OnUpdate() override { ++count; }
};

/// Baseline without the engine: virtual calls on objects scattered over the heap.
struct Plain
{
    virtual ~Plain() = default;
    virtual void Update() { ++count; }
    int count = 0;
    // After an 8-byte virtual table pointer and a 4-byte count, this pads Plain to the size of
    // Counter, so both fill the caches alike.
    char rest[sizeof(Counter) - 16];
};
}

static void FrameOf20000ComponentsAnd5000Routines(benchmark::State& state)
{
    TestWorld world;
    for (int i = 0; i < 20000; ++i)
    {
        const Handle<Counter> counter = world.New<Counter>();
        if (i < 5000)
            counter->StartRoutine(counter->Sleep());
    }
    for (auto _ : state)
        world.Frame(0.001f);
}
BENCHMARK(FrameOf20000ComponentsAnd5000Routines)->Unit(benchmark::kMicrosecond);

static void Reference20000VirtualCalls(benchmark::State& state)
{
    std::vector<std::unique_ptr<Plain>> all;
    for (int i = 0; i < 20000; ++i)
        all.push_back(std::make_unique<Plain>());
    for (auto _ : state)
        for (const auto& plain : all)
        {
            plain->Update();
            benchmark::DoNotOptimize(plain->count);
        }
}
BENCHMARK(Reference20000VirtualCalls)->Unit(benchmark::kMicrosecond);

static void RaiseTo10Handlers(benchmark::State& state)
{
    Event<int> event;
    int sum = 0;
    for (int i = 0; i < 10; ++i)
        event.Add([&sum](int n) { sum += n; });
    for (auto _ : state)
        event.Raise(1);
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(RaiseTo10Handlers);

static void CheckHandle(benchmark::State& state)
{
    const Living target;
    std::vector<Handle<const Living>> handles(1000, &target);
    for (auto _ : state)
        for (const auto& handle : handles)
            benchmark::DoNotOptimize(bool(handle));
    // Counts a handle as an item, so the report also gives checks per second.
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(CheckHandle);
}
