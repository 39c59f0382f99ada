#include "ObjectTransparencyController.h"

#include "engine/render/MeshRenderer.h"
#include "mission/GameManager.h"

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
            On(*end, &ObjectTransparencyController::Forget);
}

void ObjectTransparencyController::Forget()
{
    SetTransparency(false);
    vehicle.clear();
}

void ObjectTransparencyController::Init(std::vector<Handle<SceneObject>> objects)
{
    Forget();
    vehicle = std::move(objects);
}

void ObjectTransparencyController::SetTransparency(bool value)
{
    if (value == !parts.empty())
        return;
    for (const Part& part : std::exchange(parts, {}))
        if (part.renderer)
            part.renderer->SetSharedMaterials(part.materials);
    if (!value)
        return;
    const auto glass = std::make_shared<Material>("Transparent/Diffuse", Color{0, 0, 0, 0.3f});
    for (const Handle<SceneObject>& object : vehicle)
        for (const Handle<MeshRenderer>& renderer : object->FindAllBelow<MeshRenderer>())
        {
            parts.push_back({renderer, renderer->SharedMaterials()});
            renderer->SetSharedMaterials(std::vector(parts.back().materials.size(), glass));
        }
}
}
