#include "engine/TestWorld.h"
#include "engine/render/ParticleSystem.h"

#include <gtest/gtest.h>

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
    EXPECT_NEAR(float(smoke->Particles().size()), 25, 1);
    EXPECT_EQ(sparks->Particles().size(), 7);
    smoke->Stop();
    EXPECT_TRUE(sparks->IsAlive());
    world.Run(0.6f);
    EXPECT_FALSE(sparks->IsAlive());

    smoke->Emit({.position = {1, 2, 3}, .velocity = {10, 0, 0}, .size = 2, .lifetime = 1});
    world.Frame(0.1f);
    EXPECT_LT(Distance(smoke->Particles().front().position, {2, 2, 3}), 0.001f);
    EXPECT_TRUE(smoke->WorldBounds().Contains({1.1f, 1.1f, 3})); // the whole square, not its middle alone
}
}
