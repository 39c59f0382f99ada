/*
 * Links a level to GhostManager: the element reads the ghost's settings, which may be left out,
 * and the trigger starts the ghost when the player's vehicle drives in.
 */
#include "GhostElements.h"

#include "GhostManager.h"
#include "engine/physics/Collider.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace NorvelGhost
{
namespace
{
const Registered<GhostLevelElement, GhostTrigger> registered;
}

void GhostLevelElement::ExchangeParameters(Trevalo::Levels::ParameterExchange& exchange)
{
    exchange.Optional("ghostAssetToLoad", ghostAssetToLoad)
        .Optional("recordGhostData", recordGhostData)
        .Optional("loadGhostFileFromResources", loadGhostFileFromResources)
        .Optional("delayStart", delayStart)
        .Optional("leadsBy", leadsBy);
}

void GhostTrigger::OnTriggerEnter(Collider& collider)
{
    const Handle<SceneObject> above = collider.Object().Parent();
    const Handle<SceneObject> vehicle = above ? above->Parent() : nullptr;
    // The name is looked up two levels above the collider, so a trailer that enters the trigger
    // does not start the ghost.
    if ((vehicle && vehicle->Name() == "Trailer") || !Trevalo::IsPlayersVehicle(collider))
        return;
    if (const Handle<GhostManager> manager = GhostManager::Instance())
        manager->PlayGhost();
}
}
