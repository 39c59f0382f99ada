/*
 * Collects the rigid bodies below its object once, at creation, and wakes those that still exist
 * when the game manager reports a loaded level.
 */
#include "AdditionalRigidbodyHelper.h"

#include "engine/physics/RigidBody.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<AdditionalRigidbodyHelper> registered;
}

void AdditionalRigidbodyHelper::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [rigidbodies = FindAllBelow<RigidBody>()] {
            for (const Handle<RigidBody>& body : rigidbodies)
                if (body)
                    body->Wake();
        });
}
}
