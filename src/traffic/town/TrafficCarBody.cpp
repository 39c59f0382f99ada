/*
 * Takes a wrecked car off the road once it has been out of sight for invisibleTime without a
 * break. Being seen or driving away from the wreck's place starts the count again.
 */
#include "TrafficCarBody.h"

#include "TrafficCarBehaviour.h"
#include "TrafficManager.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficCarBody> registered;
}

void TrafficCarBody::Describe(Fields<TrafficCarBody>& fields)
{
    fields.Add<&TrafficCarBody::despawnAfterCrash, &TrafficCarBody::invisibleTime>();
}

void TrafficCarBody::OnCreate() { car = FindAbove<TrafficCarBehaviour>(); }

void TrafficCarBody::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    const float now = game ? game->ElapsedTime : 0;
    // Stores the new time and returns the old: 12 after 11.5 gives 0.5. After a rewind, 8 after 12
    // gives −4, which resets the count.
    const float passed = now - std::exchange(lastTime, now);
    if (visible || !car->IsWrecked() || passed < 0)
        unseenCrashedTime = 0;
    else if ((unseenCrashedTime += passed) >= invisibleTime && despawnAfterCrash)
    {
        if (const Handle<TrafficManager> manager = TrafficManager::Instance())
            manager->DisableVehicle(*car, true);
        else // not in a town, but on a chain of points
            car->Object().SetActive(false);
    }
}
}
