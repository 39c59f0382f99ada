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
/// Everything that lives: scene objects, their components and routines, and the systems that serve them. One at a time.
/// Step() advances it by a frame, with or without a window.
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

    /// Active objects.
    Handle<SceneObject> Find(std::string_view name) const;
    Handle<SceneObject> FindTag(std::string_view tag) const;
    std::vector<Handle<SceneObject>> FindAllTags(std::string_view tag) const;
    /// Of a class, base class or interface, the oldest one. On active objects, unless asked otherwise.
    template <class T>
    Handle<T> Find(Including which = Including::ActiveOnly) const;
    template <class T>
    std::vector<Handle<T>> FindAll(Including which = Including::ActiveOnly) const;
    const std::vector<SceneObject*>& Roots() const { return roots; }

    /// The one of its kind in this world, made on first use: an engine system, or a plain object of the game's.
    template <class T>
    T& Get();

    /// The one component of a class, found on first use and found again once it died; made when there is none.
    template <class T>
    Handle<T> Only()
    {
        const Handle<T> found = Find<T>(Including::Inactive);
        return found ? found : New<T>(TypeOf<T>().name);
    }

    /// All active and enabled components that have it.
    template <class Call>
    void ForEach(Callback callback, Call call);

    Event<bool> Paused; ///< the application went to the background (true) or came back
    Event<> Quitting;
    void SetPaused(bool value);
    bool IsPaused() const { return paused; }
    /// The running code goes on; the frame is the last one.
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

    /// Which classes are of one kind, as far as anything of them has lived: nobody looks through the others.
    struct Kind
    {
        std::vector<std::size_t> classes; ///< places in byType
        std::vector<bool> isDecided;
        int asOf = -1;
    };
    template <class T>
    const std::vector<std::size_t>& ClassesOf() const;
    void Learn(Kind& kind, bool (*fits)(Component*)) const;

    GameClock clock;
    RoutineRunner routines{clock};
    std::vector<SceneObject*> roots;
    std::vector<std::vector<Component*>> byType; ///< with holes until the end of the frame
    static inline int firsts = 0;                ///< how often a class had nobody, and then one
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
        services[typeid(T)] = made; // making it may have made others
        serviceOrder.push_back(typeid(T));
        if constexpr (std::is_base_of_v<System, T>)
            systems.push_back(made.get());
        return *made;
    }
    return *static_cast<T*>(service.get());
}

template <class Call>
void World::ForEach(Callback callback, Call call)
{
    CallbackList& list = callbacks[int(callback)];
    list.Settle();
    for (std::size_t i = 0; i < list.Count(); ++i)
        if (Component* component = list.At(i))
            call(*component);
}
}
