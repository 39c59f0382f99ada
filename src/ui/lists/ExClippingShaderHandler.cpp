/*
 * Gives sprite materials their separately stored alpha texture, found by the name of the main
 * texture. Paths come from an AlphaTexturePaths beside the handler or else from a fixed folder
 * pattern.
 */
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
    // The scan runs once, after this wait, so materials that first appear later aren't covered.
    co_await Util::WaitForFrames(2);
    const Handle<AlphaTexturePaths> paths = Get<AlphaTexturePaths>();
    for (const Handle<Renderer>& renderer : World::Current().FindAll<Renderer>())
        for (const std::shared_ptr<Material>& material : renderer->SharedMaterials())
        {
            if (!material || material->Shader().name != "2D/Sprite" || !material->Texture())
                continue;
            const std::string name = material->Texture()->name;
            // Without a path provider, a texture named Hud is looked up at
            // 2D/Atlases/Hud/Hud_alpha.
            const auto alpha = Resources().Load<Texture>(paths ? paths->AlphaPath(name) : "2D/Atlases/" + name + "/" + name + "_alpha");
            if (!alpha)
                continue;
            material->SetFloat("_HasAlphaChannel", 0);
            material->SetTexture("_AlphaTex", alpha);
        }
}
}
