/*
 * Measures what the developer tools and the console cost per frame by alternating between frames
 * with and without them in the same world. Each state keeps its lowest average over 20 frames,
 * which filters out disturbances, and the difference of the two minima is reported as "more ms".
 * Time is that of the calling thread only, so work on other threads doesn't count. The results are
 * in the counters; the benchmark's own time also includes the switching.
 */
#include "ThreadTime.h"
#include "base/util/TXLogger.h"
#include "devtools/ConfigEditorGUI.h"
#include "devtools/DebugMode.h"
#include "devtools/DevGUITools.h"
#include "devtools/ProvidersGUI.h"
#include "devtools/TesterGUI.h"
#include "devtools/TextDisplayGUI.h"
#include "devtools/XmlDisplayGUI.h"
#include "engine/TestDisplay.h"
#include "engine/data/Log.h"
#include "engine/render/View.h"
#include "engine/render/Window.h"
#include "levels/Mission.h"
#include "publisher/sdk/console/Console.h"
#include "publisher/sdk/facade/Hubrex.h"

#include <benchmark/benchmark.h>

using namespace TXSDK::Testing;

namespace Trevalo
{
namespace
{
double MillisecondsOf(engine::TestWorld& world, int frames)
{
    const double begin = ThreadMilliseconds();
    for (int i = 0; i < frames; ++i)
        world.Frame();
    return (ThreadMilliseconds() - begin) / frames;
}

/// What the closed developer tools add to a frame without rendering. Alternates between tools that are ready to open and none.
void MeasureClosedTools(benchmark::State& state, engine::TestWorld& world)
{
    // The tools are prepared first and get two seconds of game time, and only then are they looked
    // up below.
    Hubrex::StartHubrex();
    TXSDK::Utils::TXLogger::DEBUG = true;
    Console::Prepare();
    DevGUITools::Instance();
    world.Run(2);
    TesterGUI::Instance()->Enable();
    std::vector<engine::Handle<engine::Component>> tools;
    // Appends one handle per type, in the order given. The types can't be deduced from arguments,
    // so the call has to name operator() explicitly.
    const auto add = [&]<class... T>() { (tools.push_back(world.Find<T>()), ...); };
    add.operator()<TesterGUI, ConfigEditorGUI, ProvidersGUI, XmlDisplayGUI, TextDisplayGUI, Console, DevGUITools, DebugMode>();
    // Drops the tools that this world doesn't have. The "tools" counter tells how many took part.
    std::erase(tools, nullptr);
    double least[2]{1e9, 1e9};
    for (auto _ : state)
        for (const bool are : {true, false})
        {
            for (const engine::Handle<engine::Component>& tool : tools)
                tool->SetEnabled(are);
            // Takes the cost of enabling or disabling out of the measurement.
            world.Frame();
            least[are] = std::min(least[are], MillisecondsOf(world, 20));
        }
    TXSDK::Utils::TXLogger::DEBUG = false;
    state.counters["tools"] = double(tools.size());
    state.counters["without ms"] = least[false];
    state.counters["more ms"] = least[true] - least[false];
}
}

static void ClosedToolsInTheMenu(benchmark::State& state)
{
    engine::TestWorld world;
    world.Get<engine::InputSystem>();
    engine::Scenes().Load("menu");
    MeasureClosedTools(state, world);
}
BENCHMARK(ClosedToolsInTheMenu)->Unit(benchmark::kMillisecond)->Iterations(100);

static void ClosedToolsInAMission(benchmark::State& state)
{
    Mission mission("level04");
    MeasureClosedTools(state, mission.world);
}
BENCHMARK(ClosedToolsInAMission)->Unit(benchmark::kMillisecond)->Iterations(100);

/// What the open console adds to a frame of an empty scene while it scrolls through as many lines as it can hold, each of the maximum
/// length. Alternates with frames without the console.
static void FullConsole(benchmark::State& state)
{
    const engine::TestDisplay display;
    // Has to be set before the world exists and cleared only after it is gone; the inner block
    // ensures that window and world are destroyed first.
    engine::Services::Current().input = std::make_shared<engine::InputSource>();
    {
        engine::Window window("bench", 1280, 720);
        engine::TestWorld world;
        world.Get<engine::InputSystem>();
        world.Get<engine::View>().Open(window);
        engine::Scenes().Load("empty");
        world.Frame();
        TXSDK::Utils::TXLogger::DEBUG = true;
        Console::Prepare();
        const engine::Handle<Console> console = Console::Instance();
        for (int i = 0; i < 800; ++i)
            engine::Log().Info(std::string(8190, char('a' + i % 26)));
        double least[2]{1e9, 1e9};
        for (auto _ : state)
            for (const bool isShown : {true, false})
            {
                isShown ? console->ShowConsole() : console->HideConsole();
                world.Frame();
                const double begin = ThreadMilliseconds();
                for (int i = 0; i < 20; ++i)
                {
                    // Turns the wheel in both states, so that input costs the same with and
                    // without the console.
                    world.input->TurnWheel(1);
                    world.Frame();
                }
                least[isShown] = std::min(least[isShown], (ThreadMilliseconds() - begin) / 20);
            }
        TXSDK::Utils::TXLogger::DEBUG = false;
        state.counters["more ms"] = least[true] - least[false];
        state.counters["without ms"] = least[false];
    }
    engine::Services::Current().input = nullptr;
}
BENCHMARK(FullConsole)->Unit(benchmark::kMillisecond)->Iterations(10);

/// Searches for a text that no line contains.
static void ConsoleSearch(benchmark::State& state)
{
    ConsoleStore store;
    for (int i = 0; i < 800; ++i)
        store.Add(std::string(8190, char('a' + i % 26)), "", engine::LogType::Info);
    // Extracted before the loop, so only the search is timed. Each text repeats a single letter,
    // so "ab" can't end the search early.
    const std::vector<ConsoleStore::Line> lines = store.Lines(400, false);
    for (auto _ : state)
        benchmark::DoNotOptimize(FindLine(lines, "ab", -1, true));
}
BENCHMARK(ConsoleSearch)->Unit(benchmark::kMillisecond);
}
