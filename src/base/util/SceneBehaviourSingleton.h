#pragma once

#include "engine/object/World.h"

namespace Trevalo
{
/// Base of components with one instance for the whole run: `class Host : public SceneBehaviourSingleton<Host>`. The instance is found in
/// the scene or created on first use; once destroyed, it isn't created again.
template <class T>
class SceneBehaviourSingleton : public engine::Component
{
public:
    static engine::Handle<T> Instance()
    {
        Found& found = engine::World::Current().Get<Found>();
        if (!found.wasInitialized)
        {
            found.wasInitialized = true;
            found.instance = engine::World::Current().Only<T>();
            found.instance->Object().SurviveSceneLoads();
        }
        return found.instance;
    }

private:
    struct Found
    {
        engine::Handle<T> instance;
        bool wasInitialized = false;
    };
};
}
