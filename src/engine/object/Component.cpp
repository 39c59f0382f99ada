/*
 * Leads a component through its life and ties its routines to it. Awake creates it once,
 * UpdateEnabled compares the wanted state with the current one and calls the matching hook on a
 * change, and End shuts it down and hands it to the world. After and Repeat wrap a callback in a
 * coroutine and start it like any other routine.
 */
#include "Component.h"

#include "Guard.h"
#include "World.h"
#include "engine/data/Log.h"

namespace engine
{
// Call it only inside a catch block: the bare throw raises the current exception again to learn
// its type, and without one it would terminate the program.
void LogCurrentError(const Component& component)
{
    const std::string who = component.ShortText();
    try
    {
        throw;
    }
    catch (const std::exception& error)
    {
        Log().Exception(error.what(), who);
    }
    catch (...)
    {
        Log().Exception("unknown error", who);
    }
}

std::string Component::ShortText() const { return object->Name() + " (" + type->fullName + ")"; }

void Component::SetEnabled(bool value)
{
    enabled = value;
    if (object && object->world && !ended)
        UpdateEnabled();
}

void Component::Awake()
{
    if (created || ended)
        return;
    created = true;
    Guard(*this, [this] { OnCreate(); });
}

void Component::UpdateEnabled()
{
    const bool now = created && enabled && object->active && !ended;
    if (now == running)
        return;
    // Stored before the hook runs, so a hook that calls SetEnabled compares with the new state.
    running = now;
    object->world->SetRunning(*this, now);
    Guard(*this, [this, now] { now ? OnEnable() : OnDisable(); });
}

void Component::Destroy() { object->world->DestroyLater(*this); }

void Component::DestroyNow()
{
    if (ended)
        return;
    std::erase(object->components, this);
    End();
}

void Component::End()
{
    // Set first, so that UpdateEnabled turns a running component off and calls OnDisable before
    // OnDestroy, and SetEnabled can't turn it on again. The world is fetched early, so nothing
    // after EndLife goes through object.
    ended = true;
    World& world = *object->world;
    UpdateEnabled();
    StopRoutines();
    if (created)
        Guard(*this, [this] { OnDestroy(); });
    EndLife();
    world.Bury(*this);
}

RunningRoutine Component::StartRoutine(Routine routine, std::string_view name)
{
    if (!object->active)
    {
        Log().Error("A routine can't start on an inactive object: " + ShortText());
        return {};
    }
    // A named routine replaces those of the same name on this component.
    if (!name.empty())
        StopRoutines(name);
    return object->world->Routines().Start(std::move(routine), *this, name);
}

void Component::StopRoutines()
{
    if (routineCount > 0)
        object->world->Routines().StopAll(*this);
}

void Component::StopRoutines(std::string_view name)
{
    if (routineCount > 0)
        object->world->Routines().StopNamed(*this, name);
}

namespace
{
Routine CallLater(float seconds, std::function<void()> call)
{
    co_await GameSeconds(seconds);
    call();
}

Routine CallAgain(float first, float interval, std::function<void()> call)
{
    // Runs until it is stopped. With first 2 and interval 5 it waits 2 seconds, then 5 before each
    // further call.
    for (float wait = first;; wait = interval)
    {
        co_await GameSeconds(wait);
        call();
    }
}
}

RunningRoutine Component::After(float seconds, std::function<void()> call, std::string_view name)
{
    return StartRoutine(CallLater(seconds, std::move(call)), name);
}

RunningRoutine Component::Repeat(float first, float interval, std::function<void()> call, std::string_view name)
{
    return StartRoutine(CallAgain(first, interval, std::move(call)), name);
}
}
