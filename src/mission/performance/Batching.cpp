#include "base/util/Util.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/object/World.h"
#include "engine/render/MergeMeshes.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "mission/GameManager.h"
#include "ui/lists/ExClippingShaderHandler.h"

#include <algorithm>

using namespace engine;

// Components that make scenes cheaper to draw, whatever the device's class. Scenes and templates create them by name.
namespace Trevalo
{
namespace
{
/// Merges the meshes of its object, whose parts never move relative to each other.
class RuntimeBatching : public Component
{
protected:
    void OnStart() override { MergeMeshes(Object()); }
};

/// Merges them again when HandleLevelLoaded is called, to include what was added since.
class StaticBatchingAfterLevelLoaded : public RuntimeBatching
{
public:
    void HandleLevelLoaded() { MergeMeshes(Object()); }
};

/// Merges the meshes once the level has placed obstacles as children of its object.
class StaticBatchingAfterLevelLoadedObstacles : public Component
{
protected:
    void OnCreate() override
    {
        NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit,
                  [this] { On(GameManager::Instance()->LevelLoaded, [this] { MergeMeshes(Object()); }); });
    }
};

/// Removes the light maps if the graphics driver only supports OpenGL ES 2.0.
class RemoveLightMapsOnOpenGLES2 : public Component
{
protected:
    void OnStart() override
    {
        Log().Info("------------------------- RemoveLightMapsOnOpenGLES2 -> graphicsDeviceVersion: " + Machine().graphicsVersion + "|");
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->LevelLoaded, [] {
                if (Machine().graphicsVersion.find("ES 2.0") == std::string::npos)
                    return;
                Log().Info("------------------------- DEACTIVATE");
                for (const Handle<Renderer>& renderer : World::Current().FindAll<Renderer>())
                    renderer->lightmapIndex = -1;
            });
    }
};

/// A material whose textures depend on the screen's size and the memory.
struct MaterialData
{
    std::shared_ptr<Material> material;
    std::string pathHiResAndroid_alpha;
    std::string pathHiResAndroid_no_alpha;
    std::string pathLowResAndroid_alpha;
    std::string pathLowResAndroid_no_alpha;

    static void Describe(Fields<MaterialData>& fields)
    {
        fields.Add<&MaterialData::material, &MaterialData::pathHiResAndroid_alpha, &MaterialData::pathHiResAndroid_no_alpha,
                   &MaterialData::pathLowResAndroid_alpha, &MaterialData::pathLowResAndroid_no_alpha>();
    }
};

class TextureQualityLoader : public Component, public AlphaTexturePaths
{
public:
    bool isEnabled = true;
    std::vector<MaterialData> materialData;

    static void Describe(Fields<TextureQualityLoader>& fields)
    {
        fields.Add<&TextureQualityLoader::isEnabled, &TextureQualityLoader::materialData>();
    }

    std::string AlphaPath(const std::string& texture) const override
    {
        using D = MaterialData;
        for (const auto& [path, alphaPath] : {std::pair{&D::pathLowResAndroid_no_alpha, &D::pathLowResAndroid_alpha},
                                              {&D::pathHiResAndroid_no_alpha, &D::pathHiResAndroid_alpha}})
            for (const D& data : materialData)
                if ((data.*path).ends_with(texture))
                    return data.*alphaPath;
        return {};
    }

protected:
    void OnCreate() override
    {
        const bool isLarge = Util::IsScreenHD() || std::max(Screen::Current().width, Screen::Current().height) > 960;
        const bool isFine = isLarge && !Util::IsLoMemory(512);
        for (const MaterialData& data : materialData)
            if (isEnabled && data.material && !data.material->Texture())
            {
                data.material->SetTexture(
                    Resources().Load<Texture>(isFine ? data.pathHiResAndroid_no_alpha : data.pathLowResAndroid_no_alpha));
                if (data.material->HasProperty("_AlphaTex"))
                    data.material->SetTexture(
                        "_AlphaTex", Resources().Load<Texture>(isFine ? data.pathHiResAndroid_alpha : data.pathLowResAndroid_alpha));
            }
    }
};

const Registered<RuntimeBatching, StaticBatchingAfterLevelLoaded, StaticBatchingAfterLevelLoadedObstacles, RemoveLightMapsOnOpenGLES2,
                 TextureQualityLoader>
    registered;
}
}
