#pragma once

#include "engine/object/Component.h"
#include "engine/object/Guard.h"

namespace engine
{
class Fixture;

/// Gives access to the components' protected callbacks.
struct PhysicsCalls : Component
{
    static constexpr auto triggerEnter = &PhysicsCalls::OnTriggerEnter;
    static constexpr auto triggerStay = &PhysicsCalls::OnTriggerStay;
    static constexpr auto triggerExit = &PhysicsCalls::OnTriggerExit;
    static constexpr auto contactBegin = &PhysicsCalls::OnContactBegin;
    static constexpr auto contactStay = &PhysicsCalls::OnContactStay;
    static constexpr auto contactEnd = &PhysicsCalls::OnContactEnd;
};

/// Finds the components to call when something happens to a collider: those on its own object and on its body's.
class Hearers
{
public:
    static bool Any(const Fixture& fixture, Callback callback);

    /// Calls the components that have the callback, even disabled ones. A callback may destroy anything.
    template <class Argument, class Call>
    void Tell(const Fixture& fixture, Callback callback, Call call, Argument& argument)
    {
        Collect(fixture, callback);
        for (std::size_t i = 0; i < found.size(); ++i)
            if (Component* component = found[i].Get(); component && component->Object().IsActive())
                Guard(*component, [&] { (component->*call)(argument); });
    }

private:
    void Collect(const Fixture& fixture, Callback callback);

    std::vector<Handle<Component>> found; ///< reused to avoid allocations
};
}
