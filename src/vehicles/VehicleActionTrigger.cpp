/*
 * Turns the collider events of a trigger volume into one enter and one exit per visit of the
 * vehicle. The set of touching colliders decides when a subclass's hooks run, so a vehicle made of
 * several colliders is reported once.
 */
#include "VehicleActionTrigger.h"

#include "PlayersVehicle.h"
#include "engine/physics/Collider.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
void VehicleActionTrigger::OnCreate()
{
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] { AwaitRestart(); });
}

bool VehicleActionTrigger::Counts(const Collider& collider) const { return IsPlayersVehicle(collider); }

void VehicleActionTrigger::AwaitRestart()
{
    // A restart empties the set without reporting an exit; ResetTriggerState alone puts the
    // subclass back.
    On(GameManager::Instance()->GameRestart, [this] {
        inside.Clear();
        ResetTriggerState();
    });
}

void VehicleActionTrigger::OnTriggerEnter(Collider& collider)
{
    if (Counts(collider) && inside.Add(collider))
        VehicleEnteredTrigger();
}

void VehicleActionTrigger::OnTriggerExit(Collider& collider)
{
    if (inside.Remove(collider))
        VehicleExitedTrigger();
}

void VehicleActionTrigger::OnPhysicsStep()
{
    if (inside.Forget())
        VehicleExitedTrigger();
}

void VehicleActionTrigger::OnDisable()
{
    // Reported before the set is emptied, since the set is the only record that a vehicle was
    // inside.
    if (!inside.IsEmpty())
        VehicleExitedTrigger();
    inside.Clear();
}
}
