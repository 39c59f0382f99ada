/*
 * Times one frame of a world with fifty 60 kg bodies laid out in a ten by five grid, afloat or at
 * rest according to the benchmark's argument.
 */
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "environment/WaterPropPhysics.h"
#include "vehicles/boats/WaterSurface.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace Trevalo;

/// A step with 50 crates adrift (1), and with the same crates lying on a floor at the water's height (0).
static void FiftyCrates(benchmark::State& state)
{
    const bool floats = state.range(0) != 0;
    TestWorld world;
    const Handle<BoxCollider> sea = world.New<BoxCollider>("sea");
    sea->SetSize({200, 10, 200});
    sea->SetTrigger(floats);
    // The box is 10 high, so its top is at 0 as water and at -0.5 as floor.
    sea->Object().SetPosition({0, floats ? -5.0f : -5.5f, 0});
    sea->Object().Add<WaterSurface>()->SetEnabled(floats);
    sea->SetTrigger(floats);
    for (int i = 0; i < 50; ++i)
    {
        const Handle<RigidBody> crate = world.New<RigidBody>();
        crate->SetMass(60);
        crate->Object().SetPosition({float(i % 10) * 3, 0.02f, float(i / 10) * 3});
        crate->Object().Add<BoxCollider>();
        if (!floats)
            continue;
        const Handle<WaterPropPhysics> water = crate->Object().Add<WaterPropPhysics>();
        water->size = Vector3::One();
        water->volume = 120;
        water->drag = {0.07f, 0.24f, 0.07f};
    }
    // What happens while the crates find their rest stays out of the measurement.
    world.Run(1);
    for (auto _ : state)
    {
        // Bodies at rest could fall asleep and make later frames cheaper, so they are woken before
        // the frame. The search is timed too, in both variants.
        for (const Handle<RigidBody>& crate : world.FindAll<RigidBody>())
            crate->Wake();
        world.Frame();
    }
}
BENCHMARK(FiftyCrates)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
