/*
 * Checks how many particles a ParticleSystem keeps, how stopping reaches the system below it, and
 * where emitted particles and bursts are.
 */
#include "engine/render/ParticleSystem.h"
#include "engine/TestWorld.h"

#include <gtest/gtest.h>

#include <map>

namespace engine
{
TEST(ParticleSystem, EmitsAtItsRateAndStopsWithThoseBelow)
{
    TestWorld world;
    const Handle<ParticleSystem> smoke = world.New<ParticleSystem>("smoke");
    const Handle<ParticleSystem> sparks = world.New<ParticleSystem>("sparks", &smoke->Object());
    for (const Handle<ParticleSystem>& system : {smoke, sparks})
    {
        system->rate = 50;
        system->minLifetime = system->maxLifetime = 0.5f;
    }
    sparks->mostParticles = 7;
    world.Run(2);
    // A rate of 50 and a lifetime of 0.5 keep about 25 alive. The sparks would have as many but
    // are held at 7.
    EXPECT_NEAR(float(smoke->Particles().size()), 25, 1);
    EXPECT_EQ(sparks->Particles().size(), 7);
    smoke->Stop();
    // Stopping ends the emission, but particles already there live out their 0.5 s, so the sparks
    // are gone only after the wait.
    EXPECT_TRUE(sparks->IsAlive());
    world.Run(0.6f);
    EXPECT_FALSE(sparks->IsAlive());

    smoke->Emit({.position = {1, 2, 3}, .velocity = {10, 0, 0}, .size = 2, .lifetime = 1});
    world.Frame(0.1f);
    // The older ones have died, so this one is in front. In 0.1 s at a speed of 10 it moves from x
    // = 1 to 2, and with size 2 its square begins at 1 in x and y.
    EXPECT_LT(Distance(smoke->Particles().front().position, {2, 2, 3}), 0.001f);
    EXPECT_TRUE(smoke->WorldBounds().Contains({1.1f, 1.1f, 3})); // includes the particle's whole square, not only its centre
}

TEST(ParticleSystem, BurstsEachFromOnePlace)
{
    TestWorld world;
    const Handle<ParticleSystem> shells = world.New<ParticleSystem>("shells");
    shells->rate = 1;
    shells->burst = 30;
    shells->boxSize = {100, 100, 100};
    shells->startSpeed = 0;
    shells->minLifetime = shells->maxLifetime = 5;
    // Long enough for two bursts at one per second, and short enough that none of the particles,
    // which live 5 s, has died.
    world.Run(2.5f);
    std::map<float, int> places;
    // Without speed they stay where they began, so those of one burst have exactly the same x and
    // fall under one key.
    for (const ParticleSystem::Particle& spark : shells->Particles())
        ++places[spark.position.x];
    ASSERT_EQ(places.size(), 2);
    EXPECT_EQ(places.begin()->second, 30);
}
}
