#include "ThreadTime.h"
#include "engine/TestDisplay.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSource.h"
#include "engine/render/Camera.h"
#include "engine/render/Quality.h"
#include "engine/render/View.h"
#include "engine/render/Window.h"
#include "engine/scene/SceneManager.h"

#include <benchmark/benchmark.h>

namespace engine
{
namespace
{
/// A window on an invisible display.
struct Show
{
    Show()
    {
        Services::Current().input = std::make_shared<InputSource>();
        world.Get<View>().Open(window);
    }
    ~Show() { Services::Current().input = nullptr; }

    Window window{"bench", 1280, 720};
    TestWorld world;
};
}

/// Renders a scene at 1280 × 720. Quality level 0 is the cheapest, 4 has shadows.
static void Picture(benchmark::State& state, const char* scene, const Vector3& eye, const Vector3& turn)
{
    const TestDisplay display;
    Show show;
    Scenes().Load(scene);
    show.world.Frame();
    if (!Camera::Main())
    {
        const Handle<Camera> camera = show.world.New<Camera>();
        camera->fieldOfView = 52;
        camera->Object().SetTag("MainCamera");
        camera->Object().SetPose(eye, Quaternion::Euler(turn));
    }
    show.world.Run(4);                              // the vehicles come to rest on their springs, and their shadows with them
    Quality::Current().Select(int(state.range(0))); // after the game has selected its own level
    show.world.Run(0.1f);
    const double start = ThreadMilliseconds();
    for (auto _ : state)
        show.world.Frame(0.001f);
    state.counters["own ms"] = (ThreadMilliseconds() - start) / double(state.iterations());
}
static void YardPicture(benchmark::State& state) { Picture(state, "yard", {}, {}); }
BENCHMARK(YardPicture)->DenseRange(0, 5)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

/// From the water towards the quay.
static void HarbourPicture(benchmark::State& state) { Picture(state, "game_harbour", {-13, 4.4f, 61}, {6, 134, 0}); }
BENCHMARK(HarbourPicture)->DenseRange(0, 5)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

/// Cost of a window that shows nothing but the sky.
static void ReferenceEmptyPicture(benchmark::State& state)
{
    const TestDisplay display;
    Show show;
    Quality::Current().Select(1);
    show.world.New<Camera>();
    show.world.Frame();
    for (auto _ : state)
        show.world.Frame(0.001f);
}
BENCHMARK(ReferenceEmptyPicture)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

static void FromStartToFirstPicture(benchmark::State& state)
{
    const TestDisplay display;
    for (auto _ : state)
    {
        Show show;
        Scenes().Load("yard");
        show.world.Frame();
    }
}
BENCHMARK(FromStartToFirstPicture)->Unit(benchmark::kMillisecond)->UseRealTime();
}
