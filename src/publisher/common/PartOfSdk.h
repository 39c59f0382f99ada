#pragma once

#include "PlatformBase.h"
#include "engine/object/World.h"

/// The one of its kind, made on first use. It stands below the facade, if there is one, and outlives scenes.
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
