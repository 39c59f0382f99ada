/*
 * Swaps the materials of the vehicle and its trailers for a see-through one and later puts the
 * originals back. SetTransparency keeps the originals in parts, and the game's events as well as
 * OnDestroy call it with false to restore them.
 */
#include "ObjectTransparencyController.h"

#include "engine/render/MeshRenderer.h"
#include "mission/GameManager.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ObjectTransparencyController> registered;
}

void ObjectTransparencyController::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        for (Event<>* end : {&game->LevelPreload, &game->GameRestart, &game->GameFinished})
            On(*end, [this] { SetTransparency(false); });
}

void ObjectTransparencyController::SetTransparency(bool value)
{
    // Stores the new value and compares the old one, so callers may repeat the same value each
    // frame without another swap.
    if (std::exchange(currentTransparencyState, value) == value)
        return;
    // Empties the list while restoring; a renderer that has gone since then is skipped.
    for (const Part& part : std::exchange(parts, {}))
        if (part.renderer)
            part.renderer->SetSharedMaterials(part.materials);
    const Handle<GameManager> game = GameManager::Instance();
    if (!value || !game || !game->Vehicle)
        return;
    std::vector<SceneObject*> vehicle{&game->Vehicle->Object()};
    for (const Handle<Trailer>& trailer : game->Trailers)
        vehicle.push_back(&trailer->Object());
    const auto glass = std::make_shared<Material>("Transparent/Diffuse", Color{0, 0, 0, 0.3f});
    for (SceneObject* object : vehicle)
        for (const Handle<MeshRenderer>& renderer : object->FindAllBelow<MeshRenderer>())
        {
            parts.push_back({renderer, renderer->SharedMaterials()});
            // The glass is repeated for each original material: a renderer with three gets it
            // three times.
            renderer->SetSharedMaterials(std::vector(parts.back().materials.size(), glass));
        }
}
}
