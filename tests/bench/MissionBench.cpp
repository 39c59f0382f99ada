#include "cameras/CameraSettingsManager.h"
#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "core/startup/KeltoSceneManager.h"
#include "engine/TestDisplay.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "engine/render/Quality.h"
#include "engine/render/View.h"
#include "engine/render/Window.h"
#include "engine/scene/SceneManager.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <fstream>

namespace Trevalo
{
namespace
{
/// A mission in a window on a screen that nobody sees.
struct MissionShow
{
    MissionShow()
    {
        engine::Services::Current().input = std::make_shared<engine::InputSource>();
        world.Get<engine::InputSystem>();
        world.Get<engine::View>().Open(window);
        Settings::GameSettings::Instance().levelSettings.SetLevelName("level03");
        engine::Scenes().Load("empty");
        world.Frame();
        KeltoSceneManager::LoadKeltoScene("game");
    }
    ~MissionShow() { engine::Services::Current().input = nullptr; }

    /// Frames until the player may drive.
    int Load()
    {
        int frames = 0;
        do
        {
            world.Frame(1 / 60.0f);
            ++frames;
        } while (!GameManager::Instance() || GameManager::Instance()->GameState() != GameState::WaitingForPlayer);
        return frames;
    }

    engine::Window window{"bench", 1280, 720};
    engine::TestWorld world;
};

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
    MissionShow show;
    const double before = Memory();
    show.Load();
    engine::Quality::Current().Select(int(state.range(0))); // after the game has chosen its own
    show.world.Run(0.5f);
    state.counters["MB"] = Memory() - before;
    for (auto _ : state)
        show.world.Frame(1 / 60.0f);
}
BENCHMARK(MissionPicture)->DenseRange(0, 5)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

/// The same from the driver's seat, with three mirrors from level 2 on.
static void MissionPictureFromTheCabin(benchmark::State& state)
{
    const engine::TestDisplay display;
    MissionShow show;
    show.Load();
    CameraSettingsManager::Instance().ChangeCameraType(CameraType::Cabin);
    engine::Quality::Current().Select(int(state.range(0)));
    show.world.Run(0.5f);
    for (auto _ : state)
        show.world.Frame(1 / 60.0f);
}
BENCHMARK(MissionPictureFromTheCabin)->DenseRange(0, 5)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

static void FromChoiceToMission(benchmark::State& state)
{
    const engine::TestDisplay display;
    for (auto _ : state)
    {
        MissionShow show;
        const auto start = std::chrono::steady_clock::now();
        state.counters["frames"] = show.Load();
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
}
BENCHMARK(FromChoiceToMission)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);
}
