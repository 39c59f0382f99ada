/*
 * Runs the life of a scene: Step calls systems, components and routines in a fixed order, then
 * clears away what was destroyed. A component comes in through Enter, which files it by class and
 * fixes its update order; SetRunning then subscribes it to the callbacks its class has.
 * Destruction has two stages: Bury sets the dead aside, and FreeDead deletes them later, so code
 * still running in them keeps valid memory.
 */
#include "World.h"

#include "Guard.h"
#include "engine/data/Services.h"
#include "engine/data/WallClock.h"

#include <algorithm>
#include <stdexcept>

namespace engine
{
namespace
{
World* current = nullptr;
}

void ThrowEmptyHandle() { throw std::runtime_error("used an empty reference: the object was destroyed or never set"); }

GameClock& GameTime() { return World::Current().Clock(); }

World::World()
{
    // Throwing before `current` changes leaves the first world registered.
    if (current)
        throw std::logic_error("there is a world already");
    current = this;
}

World::~World()
{
    // Ends only because destroying a root takes it out of `roots`.
    while (!roots.empty())
        roots.back()->DestroyNow();
    FreeDead();
    while (!serviceOrder.empty())
    {
        services.erase(serviceOrder.back()); // the youngest first: it may use the older ones
        serviceOrder.pop_back();
    }
    // Cleared last, so that destroy callbacks and the destructors of services can still reach the
    // world.
    current = nullptr;
}

World& World::Current()
{
    if (!current)
        throw std::logic_error("there is no world");
    return *current;
}

void World::Step()
{
    clock.BeginFrame(Services::Current().clock->Steady().count());
    EachSystem(&System::OnFrameBegin);
    EachSystem(&System::OnLoad);
    // Newly enabled components must have had OnStart before their first physics step.
    RunStarts();
    RunSteps();
    Run(Callback::Update, &Component::OnUpdate);
    routines.RunFrame();
    EachSystem(&System::OnAnimate);
    Run(Callback::Animate, &Component::OnAnimate);
    Run(Callback::LateUpdate, &Component::OnLateUpdate);
    EachSystem(&System::OnDraw);
    EachSystem(&System::OnGuiBegin);
    Run(Callback::Gui, &Component::OnGui);
    EachSystem(&System::OnGuiEnd);
    routines.RunEndOfFrame();
    EachSystem(&System::OnFrameEnd);
    // Last in the frame: whatever DestroyLater queued stays usable until here, and nothing is
    // deleted while callbacks still run.
    DestroyDoomed();
    FreeDead();
}

void World::RunSteps()
{
    EachSystem(&System::OnStepsBegin);
    // May run no step, one or several in a frame, as the clock decides.
    while (clock.BeginStep())
    {
        clock.inStep = true;
        Run(Callback::PhysicsStep, &Component::OnPhysicsStep);
        EachSystem(&System::OnStep);
        routines.RunStep();
        clock.inStep = false;
    }
    EachSystem(&System::OnStepsEnd);
}

void World::EachSystem(void (System::*call)())
{
    // By index, because a call may create a system through Get, which can reallocate the vector.
    // The new one is called in the same pass.
    for (std::size_t i = 0; i < systems.size(); ++i)
        (systems[i]->*call)();
}

void World::Run(Callback callback, void (Component::*call)())
{
    RunStarts();
    CallbackList& list = callbacks[int(callback)];
    list.Settle();
    Component* component = nullptr;
    // Both loops share `i`. An exception leaves the inner loop, is logged, and the outer ++i skips
    // the component that threw: if number 3 throws, the inner loop resumes at 4. One try block
    // thus serves a whole run of calls.
    for (std::size_t i = 0; i < list.Count(); ++i)
        try
        {
            for (; i < list.Count(); ++i)
                if ((component = list.At(i)))
                    (component->*call)();
        }
        catch (...)
        {
            LogCurrentError(*component); // then goes on with the next component
        }
}

void World::RunStarts()
{
    // OnStart may enable further components, so this repeats until none are waiting.
    while (!toStart.empty())
    {
        std::vector<Handle<Component>> now = std::move(toStart);
        toStart.clear();
        // Empty handles must go before the sort, which dereferences them.
        std::erase_if(now, [](const Handle<Component>& component) { return !component; });
        std::sort(now.begin(), now.end(), [](const auto& a, const auto& b) { return a->order < b->order; });
        for (const Handle<Component>& component : now)
            if (component && component->running && !component->started)
            {
                // Set before the call, so a component queued twice, or one whose OnStart throws,
                // isn't started again.
                component->started = true;
                Guard(*component, [&] { component->OnStart(); });
            }
    }
}

Handle<SceneObject> World::NewObject(std::string name, Handle<SceneObject> parent)
{
    SceneObject* object = new SceneObject;
    object->name = std::move(name);
    object->world = this;
    object->active = true;
    // Every object begins as a root, even if it is given a parent just below.
    AddRoot(*object);
    if (parent)
        object->SetParent(parent, Keep::LocalPose);
    return object;
}

void World::RemoveRoot(SceneObject& object)
{
    const auto at = std::find(roots.rbegin(), roots.rend(), &object);
    // A reverse iterator's base() lies one element further on, hence the next: in {a, b, c} with b
    // found, at.base() is c and std::next(at).base() is b.
    if (at != roots.rend())
        roots.erase(std::next(at).base());
}

void World::Enter(Component& component)
{
    // Class order goes in the high bits and age in the low 40, so one comparison sorts by class
    // order, then age. Class order 1 and the fifth component give 1099511627776 + 5.
    component.order = (std::int64_t(component.type->order) << 40) + ++lastOrder;
    const std::size_t index = component.type->index;
    if (index >= byType.size())
        byType.resize(index + 1);
    component.place = byType[index].size();
    // Must come before the push_back. A class getting its first component makes every cached Kind
    // look again.
    firsts += byType[index].empty();
    byType[index].push_back(&component);
}

void World::Learn(Kind& kind, bool (*fits)(Component*)) const
{
    // Never shrinks: a Kind is static and can outlive a world, while byType starts empty in the
    // next one.
    kind.isDecided.resize(std::max(kind.isDecided.size(), byType.size()));
    bool isComplete = true;
    for (std::size_t i = 0; i < byType.size(); ++i)
    {
        if (kind.isDecided[i] || byType[i].empty())
            continue;
        // Any living component can stand for its class, as the answer depends on the class alone.
        const auto example = std::ranges::find_if(byType[i], [](const Component* component) { return component; });
        kind.isDecided[i] = example != byType[i].end();
        isComplete = isComplete && kind.isDecided[i]; // with only dead ones in a list, the next one won't count in `firsts`
        if (kind.isDecided[i] && fits(*example))
            kind.classes.insert(std::ranges::upper_bound(kind.classes, i), i);
    }
    if (isComplete)
        kind.asOf = firsts;
}

void World::SetRunning(Component& component, bool running)
{
    for (const Callback callback : {Callback::PhysicsStep, Callback::Update, Callback::LateUpdate, Callback::Gui, Callback::Animate})
        if (component.type->Has(callback))
        {
            // Adding and removing use the same order value, which stays fixed after Enter.
            CallbackList& list = callbacks[int(callback)];
            running ? list.Add(component, component.order) : list.Remove(component, component.order);
        }
    if (running && !component.started && component.type->Has(Callback::Start))
        toStart.push_back(&component);
}

void World::Bury(Component& component)
{
    std::vector<Component*>& list = byType[component.type->index];
    // Leaves a hole instead of erasing, so the `place` of the others stays right and loops over
    // the list aren't disturbed.
    list[component.place] = nullptr;
    holed = true;
    deadComponents.push_back(&component);
}

// A handle whose target is already gone tests empty and is skipped. Each is copied out first,
// because a destroy callback may grow the vector.
void World::DestroyDoomed()
{
    // By index: destroy callbacks may add more, which are destroyed in the same loop.
    for (std::size_t i = 0; i < doomedComponents.size(); ++i)
        if (const Handle<Component> component = doomedComponents[i])
            component->DestroyNow();
    for (std::size_t i = 0; i < doomedObjects.size(); ++i)
        if (const Handle<SceneObject> object = doomedObjects[i])
            object->DestroyNow();
    doomedComponents.clear();
    doomedObjects.clear();
}

void World::FreeDead()
{
    if (std::exchange(holed, false))
        for (std::vector<Component*>& list : byType)
        {
            // Closing the holes moves the later components down, so each `place` is numbered anew.
            std::erase(list, nullptr);
            for (std::size_t i = 0; i < list.size(); ++i)
                list[i]->place = i;
        }
    // The list is emptied before the loop, so destructors can't change what is being walked.
    for (Component* component : std::exchange(deadComponents, {}))
        delete component;
    for (SceneObject* object : std::exchange(deadObjects, {}))
    {
        // Deletes children before their parent. A child still linked to a buried parent must not
        // be buried separately, or it would be deleted twice.
        const auto free = [](auto& self, SceneObject* o) -> void {
            for (Transform* child : o->childPoses)
                self(self, static_cast<SceneObject*>(child));
            delete o;
        };
        free(free, object);
    }
}

Handle<SceneObject> World::Find(std::string_view name) const
{
    Handle<SceneObject> found;
    for (SceneObject* root : roots)
        if (root->Visit([&](SceneObject& object) {
                if (object.active && object.name == name)
                    found = &object;
                // True ends the visit at the first match; FindAllTags returns false to see every
                // object.
                return bool(found);
            }))
            break;
    return found;
}

std::vector<Handle<SceneObject>> World::FindAllTags(std::string_view tag) const
{
    std::vector<Handle<SceneObject>> all;
    for (SceneObject* root : roots)
        root->Visit([&](SceneObject& object) {
            if (object.active && object.tag == tag)
                all.push_back(&object);
            return false;
        });
    return all;
}

Handle<SceneObject> World::FindTag(std::string_view tag) const
{
    const std::vector<Handle<SceneObject>> all = FindAllTags(tag);
    return all.empty() ? Handle<SceneObject>() : all.front();
}

void World::SetPaused(bool value)
{
    if (paused == value)
        return;
    paused = value;
    // FindAll returns a separate list of handles, so callbacks may create or destroy components;
    // each handle is tested again before its call.
    for (const Handle<Component>& component : FindAll<Component>())
        if (component && component->type->Has(Callback::Pause))
            Guard(*component, [&] { component->OnPause(value); });
    Paused.Raise(value);
}

void World::Quit()
{
    if (quitting)
        return;
    // Never reset, so the callbacks and the event come once per world.
    quitting = true;
    for (const Handle<Component>& component : FindAll<Component>())
        if (component && component->type->Has(Callback::Quit))
            Guard(*component, [&] { component->OnQuit(); });
    Quitting.Raise();
}
}
