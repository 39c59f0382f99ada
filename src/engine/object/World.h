#pragma once

#include "CallbackList.h"
#include "GameClock.h"
#include "RoutineRunner.h"
#include "SceneObject.h"
#include "System.h"

#include <array>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

namespace engine
{
/// All scene objects with their components and routines, and the engine's systems. Only one world exists at a time. Step() advances it by
/// one frame, with or without a window.
class World
{
public:
    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& Current();

    void Step();
    GameClock& Clock() { return clock; }
    RoutineRunner& Routines() { return routines; }

    /// An empty, active object.
    Handle<SceneObject> NewObject(std::string name = {}, Handle<SceneObject> parent = {});
    template <class T>
    Handle<T> New(std::string name = {}, Handle<SceneObject> parent = {})
    {
        return NewObject(std::move(name), parent)->Add<T>();
    }

    /// These find active objects only.
    Handle<SceneObject> Find(std::string_view name) const;
    Handle<SceneObject> FindTag(std::string_view tag) const;
    std::vector<Handle<SceneObject>> FindAllTags(std::string_view tag) const;
    /// The first component of a class, base class or interface, by update order and then by age. On active objects only, by default.
    template <class T>
    Handle<T> Find(Including which = Including::ActiveOnly) const;
    template <class T>
    std::vector<Handle<T>> FindAll(Including which = Including::ActiveOnly) const;
    const std::vector<SceneObject*>& Roots() const { return roots; }

    /// The world's single instance of T, created on first use: an engine system, or any other default-constructible class.
    template <class T>
    T& Get();

    /// The only component of a class, on an active or inactive object. Created if there is none.
    template <class T>
    Handle<T> Only()
    {
        const Handle<T> found = Find<T>(Including::Inactive);
        return found ? found : New<T>(TypeOf<T>().name);
    }

    Event<bool> Paused; ///< the application went to the background (true) or came back
    Event<> Quitting;
    void SetPaused(bool value);
    bool IsPaused() const { return paused; }
    /// Ends the program after the current frame.
    void Quit();
    bool IsQuitting() const { return quitting; }

private:
    friend class SceneObject;
    friend class Component;
    friend class Tree;

    void AddRoot(SceneObject& object) { roots.push_back(&object); }
    void RemoveRoot(SceneObject& object);
    void Enter(Component& component);
    void SetRunning(Component& component, bool running);
    void DestroyLater(SceneObject& object) { doomedObjects.push_back(&object); }
    void DestroyLater(Component& component) { doomedComponents.push_back(&component); }
    void Bury(SceneObject& object) { deadObjects.push_back(&object); }
    void Bury(Component& component);
    void DestroyDoomed();
    void FreeDead();
    void RunStarts();
    void Run(Callback callback, void (Component::*call)());
    void RunSteps();
    void EachSystem(void (System::*call)());

    /// Cached for each T that Find was called with: the component classes that are a T. A class is decided once it has a component.
    struct Kind
    {
        std::vector<std::size_t> classes; ///< indices in byType
        std::vector<bool> isDecided;
        int asOf = -1;
    };
    template <class T>
    const std::vector<std::size_t>& ClassesOf() const;
    void Learn(Kind& kind, bool (*fits)(Component*)) const;

    GameClock clock;
    RoutineRunner routines{clock};
    std::vector<SceneObject*> roots;
    std::vector<std::vector<Component*>> byType; ///< null for dead components until the end of the frame
    static inline int firsts = 0;                ///< counts first components of a class; a change outdates every Kind
    std::array<CallbackList, int(Callback::Count)> callbacks;
    std::vector<Handle<Component>> toStart;
    std::vector<Handle<SceneObject>> doomedObjects;
    std::vector<Handle<Component>> doomedComponents;
    std::vector<SceneObject*> deadObjects;
    std::vector<Component*> deadComponents;
    std::vector<System*> systems;
    std::unordered_map<std::type_index, std::shared_ptr<void>> services;
    std::vector<std::type_index> serviceOrder;
    std::int64_t lastOrder = 0;
    bool holed = false;
    bool paused = false;
    bool quitting = false;
};

template <class T>
const std::vector<std::size_t>& World::ClassesOf() const
{
    static Kind kind;
    if (kind.asOf != firsts)
        Learn(kind, [](Component* component) { return Cast<T>(component) != nullptr; });
    return kind.classes;
}

template <class T>
Handle<T> World::Find(Including which) const
{
    Component* first = nullptr;
    for (const std::size_t index : ClassesOf<T>())
        if (index < byType.size())
            for (Component* component : byType[index])
                if (component && (which == Including::Inactive || component->object->active))
                {
                    if (!first || component->order < first->order)
                        first = component;
                    break;
                }
    return first ? Handle<T>(Cast<T>(first), first->Life()) : Handle<T>();
}

template <class T>
std::vector<Handle<T>> World::FindAll(Including which) const
{
    std::vector<Handle<T>> all;
    for (const std::size_t index : ClassesOf<T>())
        if (index < byType.size())
            for (Component* component : byType[index])
                if (component && (which == Including::Inactive || component->object->active))
                    all.push_back({Cast<T>(component), component->Life()});
    return all;
}

template <class T>
T& World::Get()
{
    std::shared_ptr<void>& service = services[typeid(T)];
    if (!service)
    {
        const std::shared_ptr<T> made = std::make_shared<T>();
        services[typeid(T)] = made; // its constructor may have added others
        serviceOrder.push_back(typeid(T));
        if constexpr (std::is_base_of_v<System, T>)
            systems.push_back(made.get());
        return *made;
    }
    return *static_cast<T*>(service.get());
}
}
