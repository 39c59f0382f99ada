/*
 * Hooks this boat to the player's boat when the level is loaded, and reports its collisions to the
 * game as regular crashes. It isn't connected if the vehicle has no BoatTowing below it.
 */
#include "TowableBoat.h"

#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/boats/BoatTowing.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TowableBoat> registered;
}

void TowableBoat::Describe(Fields<TowableBoat>& fields)
{
    fields.Base<LevelElement>().Add<&TowableBoat::connectionAnchor, &TowableBoat::collisionMask>();
}

void TowableBoat::OnStart()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    // The vehicle is looked up only when the event comes, since it may not exist yet at OnStart.
    On(game->LevelLoaded, [this, game] {
        const Handle<BoatTowing> towing = game->Vehicle ? game->Vehicle->FindBelow<BoatTowing>() : nullptr;
        if (towing)
            towing->ConnectBoat(*Get<RigidBody>(), connectionAnchor);
    });
}

void TowableBoat::OnContactBegin(const Contact& contact)
{
    const Handle<GameManager> game = GameManager::Instance();
    // The mask picks the layers that count; at its default of 0 none does.
    if (game && contact.object && Has(collisionMask, contact.object->Layer()))
        game->CallCrashHandling(CrashContext::RegularCrash, contact.Place());
}
}
