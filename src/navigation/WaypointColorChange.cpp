/*
 * Swaps the shared material of up to two renderers and puts the first one's original back when the
 * game restarts.
 */
#include "WaypointColorChange.h"

#include "engine/render/MeshRenderer.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaypointColorChange> registered;
}

void WaypointColorChange::Describe(Fields<WaypointColorChange>& fields)
{
    fields.Add<&WaypointColorChange::materialWanted, &WaypointColorChange::meshRen1, &WaypointColorChange::meshRen2>();
}

void WaypointColorChange::OnStart()
{
    const Handle<MeshRenderer> first = meshRen1 ? meshRen1 : meshRen2;
    if (!first)
        return;
    // Read before any change is undone, and from one renderer only: on a restart both get this
    // material, even if the second began with another.
    materialDefault = first->SharedMaterial();
    On(GameManager::Instance()->GameRestart, [this] { SetMaterial(materialDefault); });
}

void WaypointColorChange::SetMaterial(const std::shared_ptr<Material>& material)
{
    for (const Handle<MeshRenderer>& renderer : {meshRen1, meshRen2})
        if (renderer)
            renderer->SetSharedMaterial(material);
}
}
