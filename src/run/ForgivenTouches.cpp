#include "ForgivenTouches.h"

#include "engine/physics/Contact.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ForgivenTouches> registered;
constexpr float clear = 2;       ///< metres
constexpr float patience = 2.5f; ///< seconds, for each direction
constexpr float wedged = 1;      ///< metres; who gets farther will get away
}

bool ForgivenTouches::Forgives(const Contact& contact)
{
    using Pushed = decltype(pushedAside)::value_type;
    const float now = GameManager::Instance()->ElapsedTime;
    std::erase_if(pushedAside, [now](const Pushed& each) { return each.second > now; }); // time was turned back
    const bool isLoose = Vehicle::GivesWay(contact);
    if (!CrashHandling::Instance()->CrashProtectionActive())
        return isLoose ? std::ranges::count(pushedAside, contact.body, &Pushed::first) > 0
                       : std::ranges::count(leansOn, contact.object) > 0;
    if (isLoose)
        pushedAside.emplace_back(contact.body, now);
    else
    {
        leansOn.push_back(contact.object);
        StopRoutines("GetClear");
        StartRoutine(GetClear(), "GetClear");
    }
    return isLoose;
}

/// Who is wedged, as a motorbike between a post and a hedge, never would: forwards and backwards he stays at the same wall.
Routine ForgivenTouches::GetClear()
{
    GameManager& game = *GameManager::Instance();
    const Handle<Vehicle> vehicle = game.Vehicle;
    const Vector3 place = vehicle->Position();
    const PlayerInput& player = PlayerInput::Instance();
    Vector3 from = place;
    float ahead = 0, back = 0; // seconds that he has tried to get away from there
    const auto isWedged = [&] { return std::min(ahead, back) > patience && vehicle->LeansOnSomething(); };
    while (vehicle && Distance(vehicle->Position(), place) <= clear && !isWedged())
    {
        co_await NextFrame();
        if (!vehicle)
            break;
        if (Distance(vehicle->Position(), from) > wedged || CrashHandling::Instance()->CrashProtectionActive())
            from = vehicle->Position(), ahead = back = 0;
        ahead += player.Throttle() != 0 ? GameTime().Delta() : 0;
        back += player.Brakes() != 0 ? GameTime().Delta() : 0;
    }
    leansOn.clear();
    if (vehicle && isWedged())
        game.CallCrashHandling(CrashContext::StuckCrash, place);
}
}
