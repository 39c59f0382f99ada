#pragma once

#include "PlatformBase.h"
#include "engine/object/World.h"

/// The only T of the world, created on first use. Its object is a child of the facade's, if there is one, and survives scene loads.
template <class T>
engine::Handle<T> PartOfSdk(const char* name)
{
    engine::World& world = engine::World::Current();
    if (const engine::Handle<T> found = world.Find<T>())
        return found;
    const engine::Handle<PlatformBase> platform = world.Find<PlatformBase>();
    const engine::Handle<T> made = world.New<T>(name, platform ? platform->Object().Parent() : nullptr);
    made->Object().SurviveSceneLoads();
    return made;
}
