#pragma once

#include "Component.h"
#include "World.h"

namespace engine
{
/// The one T of the world that runs, such as its manager, or none. World::Find looks through all classes; this remembers what
/// it found, for what many ask many times a frame.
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
