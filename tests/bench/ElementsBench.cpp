/*
 * Works out by subtraction what resting elements cost per frame. It times a running mission
 * without them, then with them, then with the recorder idle, and reports the differences.
 */
#include "ThreadTime.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"
#include "mission/recording/GameStateRecorder.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace Trevalo;

/// Milliseconds that untouched elements add to a frame with one physics step, and how much of that is the rewind recorder.
static void ElementsAtRest(benchmark::State& state, const std::string& element)
{
    Mission mission("level03");
    mission.Start();
    // The mission's time must not run out while frames are measured.
    mission.Game().IsInfiniteTime = true;
    // The fastest of ten runs; each lasts at least as long as the recorder's interval.
    const auto cost = [&] {
        double least = 1e9;
        for (int i = 0; i < 10; ++i)
        {
            const double start = ThreadMilliseconds();
            for (int frame = 0; frame < 10; ++frame)
                mission.world.Frame(0.02f);
            least = std::min(least, (ThreadMilliseconds() - start) / 10);
        }
        return least;
    };
    const double without = cost();

    const Handle<SceneObject> ground = mission.world.NewObject("ground");
    // Covers x 1950 to 3250 and z -50 to 1250; 20000 elements reach x 3192 and z 1064.
    ground->SetPosition({2600, -1, 600});
    ground->Add<BoxCollider>()->SetSize({1300, 2, 1300});
    std::vector<Handle<RigidBody>> bodies;
    for (int i = 0; i < int(state.range(0)); ++i)
    {
        const Vector3 place{2000 + float(i % 150) * 8, 0, float(i / 150) * 8};
        // An element without a body is created all the same; it just isn't put to sleep below.
        if (const Handle<RigidBody> body = Template::Copy("Prefabs/PerLevel/" + element, {.position = place})->Get<RigidBody>())
            bodies.push_back(body);
    }
    mission.world.Run(3);
    // After the time to settle, whatever still moves is put to rest by force.
    for (const Handle<RigidBody>& body : bodies)
        body->Sleep();
    mission.world.Run(0.2f);
    const double with = cost();
    // Comes after the measurement above, which needs the recorder running. With 5 ms before and 3
    // ms after, the recorder's share is 2 ms.
    mission.world.Only<GameStateRecorder>()->SetState(RecorderState::Idle);
    const double unrecorded = cost();
    // The measuring is done by now, but the library still expects its loop to run.
    for (auto _ : state)
        ;
    state.counters["all ms"] = with - without;
    state.counters["recorder ms"] = with - unrecorded;
}
BENCHMARK_CAPTURE(ElementsAtRest, Sign, "Props/Sign")->Arg(2000)->Arg(20000)->Iterations(1);
BENCHMARK_CAPTURE(ElementsAtRest, Cone, "Props/Cone")->Arg(2000)->Arg(20000)->Iterations(1);
BENCHMARK_CAPTURE(ElementsAtRest, Point, "PointOfInterest/Point")->Arg(2000)->Arg(20000)->Iterations(1);
BENCHMARK_CAPTURE(ElementsAtRest, Trigger, "Traffic/Trigger")->Arg(2000)->Arg(20000)->Iterations(1);
