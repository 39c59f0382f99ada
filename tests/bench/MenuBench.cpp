#include "HeldMegabytes.h"
#include "engine/TestDisplay.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "engine/render/Quality.h"
#include "engine/render/View.h"
#include "engine/render/Window.h"
#include "engine/scene/SceneManager.h"
#include "menus/garage/GarageManager.h"
#include "publisher/ads/AdServices.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "ui/menus/MenuManager.h"

#include <benchmark/benchmark.h>

#include <ctime>

using namespace engine;

namespace Trevalo
{
namespace
{
/// The menus at 1280 × 720. The display has to outlive this object.
struct MenuShow
{
    MenuShow()
    {
        world.Get<InputSystem>();
        world.Get<View>().Open(window);
    }
    void Load(bool hasGarage)
    {
        Scenes().Load("menu");
        if (hasGarage)
            Scenes().LoadAdditive("garage");
    }
    /// Opens a window of the menus at a quality level: 0 is the cheapest.
    void Open(const char* menu, int quality)
    {
        world.Run(0.5f);
        MenuManager::Instance().OpenMenu(menu);
        Quality::Current().Select(quality); // after the game has selected its own level
        world.Run(1);
    }

    Window window{"bench", 1280, 720};
    TestWorld world;
};
}

static void MenuPicture(benchmark::State& state, const char* menu)
{
    const TestDisplay display;
    MenuShow show;
    show.Load(false);
    show.Open(menu, int(state.range(0)));
    for (auto _ : state)
        show.world.Frame(0.001f);
}
BENCHMARK_CAPTURE(MenuPicture, MainMenu, "Play")->Arg(0)->Arg(4)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK_CAPTURE(MenuPicture, Levels, "Levels")->Arg(0)->Arg(4)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

/// A frame of the menu without rendering, with no ad and service providers or with all of them.
static void MenuWithProviders(benchmark::State& state)
{
    TestWorld world;
    world.Get<InputSystem>();
    Hubrex::StartHubrex();
    const Handle<PlatformHubrex> platform = Hubrex::Instance()->platformHubrex;
    if (state.range(0))
        for (const auto& [tag, record] : platform->ads->providers->GetProvidersData())
            platform->InitProvider(tag, record);
    Scenes().Load("menu");
    world.Run(2);
    for (auto _ : state)
        world.Frame(0.001f);
}
BENCHMARK(MenuWithProviders)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// Time from an empty program to the menu, without and with the garage, and the memory that loading takes.
static void FromNothingToTheMenu(benchmark::State& state)
{
    const TestDisplay display;
    for (auto _ : state)
    {
        MenuShow show;
        const double before = HeldMegabytes();
        show.Load(state.range(0));
        show.world.Run(0.1f);
        state.counters["MB"] = HeldMegabytes() - before;
    }
}
BENCHMARK(FromNothingToTheMenu)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime()->Iterations(5);

/// Steps through all fifteen vehicles at the lowest quality, one per second. An iteration is one frame.
static void SteppingThroughTheGarage(benchmark::State& state)
{
    const TestDisplay display;
    MenuShow show;
    show.Load(true);
    show.Open("Garage", 0);
    int frame = 0;
    std::clock_t slowest = 0;
    for (auto _ : state)
    {
        const std::clock_t start = std::clock();
        if (frame++ % 60 == 0)
            GarageVehiclesList::Instance()->ShowNext();
        show.world.Frame(1 / 60.0f);
        slowest = std::max(slowest, std::clock() - start);
    }
    state.counters["slowest ms"] = double(slowest) * 1000 / CLOCKS_PER_SEC;
}
BENCHMARK(SteppingThroughTheGarage)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime()->Iterations(900);
}
