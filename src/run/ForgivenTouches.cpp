/*
 * Decides whether a touch is a crash by what was touched under crash protection: while that lasts,
 * touches are recorded, and afterwards the records are looked up. Loose bodies are kept with their
 * time, fixed objects until GetClear empties their list.
 */
#include "ForgivenTouches.h"

#include "engine/physics/Contact.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ForgivenTouches> registered;
constexpr float clear = 2; ///< metres
}

bool ForgivenTouches::Forgives(const Contact& contact)
{
    using Pushed = decltype(pushedAside)::value_type;
    const float now = GameManager::Instance()->ElapsedTime;
    // A crate touched at 40 seconds is forgotten once the clock is back at 35.
    std::erase_if(pushedAside, [now](const Pushed& each) { return each.second > now; }); // undone by a rewind
    const bool isLoose = Vehicle::GivesWay(contact);
    if (!CrashHandling::Instance()->CrashProtectionActive())
        return all || (isLoose ? std::ranges::count(pushedAside, contact.body, &Pushed::first) > 0
                               : std::ranges::count(leansOn, contact.object) > 0);
    if (isLoose)
        pushedAside.emplace_back(contact.body, now);
    else
    {
        leansOn.push_back(contact.object);
        // Each new fixed touch starts the wait afresh, so the distance counts from the latest one.
        StopRoutines("GetClear");
        StartRoutine(GetClear(), "GetClear");
    }
    return isLoose;
}

Routine ForgivenTouches::GetClear()
{
    const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
    // The place is stored when the wait begins. A vehicle that has gone ends it too.
    co_await Until([vehicle, place = vehicle->Position()] { return !vehicle || Distance(vehicle->Position(), place) > clear; });
    leansOn.clear();
}
}
