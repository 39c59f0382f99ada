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
    parts.clear();
}

void ObjectTransparencyController::Init(const std::vector<Handle<SceneObject>>& objects)
{
    Forget();
    for (const Handle<SceneObject>& object : objects)
        for (const Handle<MeshRenderer>& renderer : object->FindAllBelow<MeshRenderer>())
            parts.push_back({renderer, renderer->SharedMaterials()});
}

void ObjectTransparencyController::SetTransparency(bool value)
{
    if (value == currentTransparencyState || parts.empty())
        return;
    currentTransparencyState = value;
    const auto glass = std::make_shared<Material>("Transparent/Diffuse", Color{0, 0, 0, 0.3f});
    for (const Part& part : parts)
        if (part.renderer)
            part.renderer->SetSharedMaterials(value ? std::vector(part.materials.size(), glass) : part.materials);
}
}
