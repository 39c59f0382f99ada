#pragma once

#include "Component.h"
#include "World.h"

namespace engine
{
/// The only T in the current world, such as a manager, or empty if there is none. Caches the result of World::Find, for lookups that happen
/// many times per frame.
template <class T>
Handle<T> TheOne()
{
    static const World* world = nullptr;
    static Handle<T> known;
    if (!known || world != &World::Current() || !known->Object().IsActive())
    {
        world = &World::Current();
        known = world->Find<T>();
    }
    return known;
}
}
