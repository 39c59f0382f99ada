#include "ObjectTransparencyController.h"

#include "core/game/GameManager.h"
#include "engine/render/Renderer.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ObjectTransparencyController> registered;
constexpr Color seeThrough{0, 0, 0, 0.3f};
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
    looks.clear();
}

void ObjectTransparencyController::Init(const std::vector<Handle<SceneObject>>& objects)
{
    Forget();
    for (const Handle<SceneObject>& object : objects)
        for (const Handle<Renderer>& renderer : object->FindAllBelow<Renderer>())
            for (const std::shared_ptr<Material>& material : renderer->SharedMaterials())
                if (material && std::ranges::find(looks, material, &Look::material) == looks.end())
                    looks.push_back({material, &material->Shader(), material->Color()});
}

void ObjectTransparencyController::SetTransparency(bool value)
{
    if (value == currentTransparencyState || looks.empty())
        return;
    currentTransparencyState = value;
    for (const Look& look : looks)
    {
        look.material->SetShader(value ? *Shader::Find("Transparent/Diffuse") : *look.shader);
        look.material->SetColor(value ? seeThrough : look.color);
    }
}
}
