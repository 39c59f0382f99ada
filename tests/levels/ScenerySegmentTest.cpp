/*
 * Checks when a trigger zone loads its scenery: not for a body on the TrafficCar layer, once for
 * the Vehicle layer, and again only after LoadSceneStarted was raised. The visits build on each
 * other, so their order matters.
 */
#include "base/startup/KeltoSceneManager.h"
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneManager.h"
#include "levels/LoadLevelAdditiveTrigger.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo::Levels;

TEST(ScenerySegment, LoadsOnceWhenTheVehicleComes)
{
    TestWorld world;
    const Handle<BoxCollider> zone = world.New<BoxCollider>("zone");
    zone->SetTrigger(true);
    zone->Object().Add<LoadLevelAdditiveTrigger>()->levelToLoad = "empty";
    world.New<ScenerySegmentConnectorElement>("connector");
    const auto visit = [&](const char* layer) {
        const Handle<RigidBody> body = world.New<RigidBody>("visitor");
        body->SetUsesGravity(false);
        body->Object().SetLayer(Layers::Current().Index(layer));
        body->Object().Add<BoxCollider>();
        int loads = 0;
        const Subscription counting = Scenes().SceneLoaded.Add([&] { ++loads; });
        world.Run(0.1f);
        // The handler refers to the local counter, so it must go before the lambda returns.
        Scenes().SceneLoaded.Remove(counting);
        body->Object().DestroyNow();
        // Lets the world notice that the visitor is gone before the next one comes.
        world.Run(0.1f);
        return loads;
    };
    EXPECT_EQ(visit("TrafficCar"), 0);
    EXPECT_EQ(visit("Vehicle"), 1);
    EXPECT_EQ(visit("Vehicle"), 0);
    Trevalo::KeltoSceneManager::LoadSceneStarted.Raise("menu");
    EXPECT_EQ(visit("Vehicle"), 1);
    // This is static and outlives the world, so it would reach into later tests.
    LoadLevelAdditiveTrigger::lastLoadedLevel.clear();
}
