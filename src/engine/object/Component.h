#pragma once

#include "Event.h"
#include "GameClock.h"
#include "Routine.h"
#include "SceneObject.h"

#include <functional>
#include <string>

namespace engine
{
class Collider;
struct Contact;

/// A piece of behaviour on a scene object. Override the callbacks that it needs; the others cost nothing. An exception that leaves a
/// callback is logged, and the frame goes on.
class Component : public Living
{
public:
    SceneObject& Object() const { return *object; }
    const Type& ComponentType() const { return *type; }
    /// "Car (Trevalo.CarBody)", for log lines.
    std::string ShortText() const;

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool value);
    bool IsActiveAndEnabled() const { return enabled && object->IsActive(); }

    void Destroy(); ///< at the end of the frame
    void DestroyNow();

    Vector3 Position() const { return object->Position(); }
    Quaternion Rotation() const { return object->Rotation(); }

    template <class T>
    Handle<T> Get() const
    {
        return object->Get<T>();
    }
    template <class T>
    Handle<T> FindBelow(Including which = Including::ActiveOnly) const
    {
        return object->FindBelow<T>(which);
    }
    template <class T>
    std::vector<Handle<T>> FindAllBelow(Including which = Including::ActiveOnly) const
    {
        return object->FindAllBelow<T>(which);
    }
    template <class T>
    Handle<T> FindAbove() const
    {
        return object->FindAbove<T>();
    }

    /// The routine ends by itself, with this component or when its object is deactivated. A named one first stops this component's routines
    /// with the same name.
    RunningRoutine StartRoutine(Routine routine, std::string_view name = {});
    void StopRoutines();
    void StopRoutines(std::string_view name);
    /// Calls `call` once, after this many game seconds.
    RunningRoutine After(float seconds, std::function<void()> call, std::string_view name = {});
    /// Calls `call` after `first` game seconds and then every `interval`.
    RunningRoutine Repeat(float first, float interval, std::function<void()> call, std::string_view name = {});

protected:
    Component() = default;

    virtual void OnCreate() {} ///< once, within the call that adds the component or first activates its object
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {} ///< only if OnCreate has been called
    virtual void OnStart() {}   ///< once, before its first step, frame, late or GUI callback
    virtual void OnPhysicsStep() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnGui() {}     ///< after drawing, for the immediate-mode GUI
    virtual void OnAnimate() {} ///< after the animators, before the late callbacks
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerStay(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}
    virtual void OnContactBegin(const Contact&) {}
    virtual void OnContactStay(const Contact&) {}
    virtual void OnContactEnd(const Contact&) {}
    virtual void OnVisible(bool) {} ///< a camera begins to see the object, or the last one stops
    virtual void OnPause(bool) {}   ///< the window lost the focus, or has it back
    virtual void OnQuit() {}

    /// Subscribes for as long as this component and the event live. A lambda may leave out all arguments.
    template <class... Args, class F>
    Subscription On(Event<Args...>& event, F handler)
    {
        if constexpr (std::is_member_function_pointer_v<F>)
            return OnOperation(event, handler);
        else
            return event.AddOwned(Life(), std::move(handler));
    }
    /// Subscribes for the next raise only.
    template <class... Args, class F>
    Subscription Once(Event<Args...>& event, F handler)
    {
        return event.AddOwned(Life(), std::move(handler), true);
    }
    /// Calls the handler now if `already` is true, else when the event is raised.
    template <class... Args, class F>
    void NowOrOnce(bool already, Event<Args...>& event, F handler)
    {
        if (already)
            handler();
        else
            Once(event, std::move(handler));
    }

    static GameClock& GameTime() { return engine::GameTime(); }

private:
    friend class SceneObject;
    friend class World;
    friend class RoutineRunner;
    friend class Tree;
    friend class Visibility;

    template <class... Args, class C, class R, class... Parameters>
    Subscription OnOperation(Event<Args...>& event, R (C::*operation)(Parameters...))
    {
        return event.Add(static_cast<C*>(this), operation);
    }
    void Awake();
    void UpdateEnabled();
    void End();

    SceneObject* object = nullptr;
    const Type* type = nullptr;
    std::int64_t order = 0; ///< the class's order number, then the order of creation
    std::size_t place = 0;  ///< in the world's list of this type
    int routineCount = 0;
    bool enabled = true;
    bool created = false;
    bool running = false; ///< from OnEnable to OnDisable
    bool started = false;
    bool ended = false;
};

template <class T>
Handle<T> SceneObject::Get() const
{
    for (Component* component : components)
        if (T* found = Cast<T>(component))
            return {found, component->Life()};
    return {};
}

template <class T>
std::vector<Handle<T>> SceneObject::GetAll() const
{
    std::vector<Handle<T>> all;
    for (Component* component : components)
        if (T* found = Cast<T>(component))
            all.push_back({found, component->Life()});
    return all;
}

template <class T>
Handle<T> SceneObject::FindBelow(Including which)
{
    Handle<T> found;
    Visit([&](SceneObject& object) {
        if (which == Including::Inactive || object.active)
            found = object.Get<T>();
        return bool(found);
    });
    return found;
}

template <class T>
std::vector<Handle<T>> SceneObject::FindAllBelow(Including which)
{
    std::vector<Handle<T>> all;
    Visit([&](SceneObject& object) {
        if (which == Including::Inactive || object.active)
            for (Component* component : object.components)
                if (T* found = Cast<T>(component))
                    all.push_back({found, component->Life()});
        return false;
    });
    return all;
}

template <class T>
Handle<T> SceneObject::FindAbove() const
{
    for (const SceneObject* object = this; object; object = static_cast<const SceneObject*>(object->parentPose))
        if (const Handle<T> found = object->Get<T>())
            return found;
    return {};
}
}
