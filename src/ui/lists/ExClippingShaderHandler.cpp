#include "ExClippingShaderHandler.h"

#include "base/util/Util.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ExClippingShaderHandler> registered;
}

void ExClippingShaderHandler::OnCreate() { StartRoutine(FindAlphaTextures()); }

Routine ExClippingShaderHandler::FindAlphaTextures()
{
    co_await Util::WaitForFrames(2);
    for (const Handle<Renderer>& renderer : World::Current().FindAll<Renderer>())
        for (const std::shared_ptr<Material>& material : renderer->SharedMaterials())
        {
            const std::shared_ptr<Texture> texture = material && material->Shader().name == "2D/Sprite" ? material->Texture() : nullptr;
            const std::string path = texture ? "2D/Atlases/" + texture->name + "/" + texture->name + "_alpha" : "";
            const std::shared_ptr<Texture> alpha = texture ? Resources().Load<Texture>(path) : nullptr;
            if (!alpha)
                continue;
            material->SetFloat("_HasAlphaChannel", 0);
            material->SetTexture("_AlphaTex", alpha);
        }
}
}
