/*
 * Decides by the layer of the collider's object alone, so it needs no running mission.
 */
#include "PlayersVehicle.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

namespace Trevalo
{
bool IsPlayersVehicle(const engine::Collider& collider) { return collider.Object().Layer() == engine::Layers::Current().Index("Vehicle"); }
}
