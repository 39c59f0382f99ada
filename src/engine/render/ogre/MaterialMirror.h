#pragma once

#include "FrameValues.h"
#include "Programs.h"
#include "TextureMirror.h"
#include "engine/math/Vector4.h"
#include "engine/render/Shader.h"

#include <OgreMaterial.h>

#include <array>
#include <map>
#include <memory>
#include <unordered_map>

namespace engine
{
class Material;
class Properties;

/// The values of a material that the programs read, one place for each of their names (see MaterialMirror.cpp).
using MaterialValues = std::array<Vector4, 9>;

/// OGRE's materials. Ours share one as long as they differ in numbers and colours alone: fewer switches while drawing.
class MaterialMirror
{
public:
    enum class Light
    {
        Plain,
        Gloss,
        Shadows,
    };

    struct Surface
    {
        Ogre::MaterialPtr material;
        Ogre::MaterialPtr clipping;  ///< the one that cuts off what lies outside of a rectangle
        Ogre::MaterialPtr withGaps;  ///< the one for what stands in the foreground, or near a tree that fades; may be missing
        Ogre::MaterialPtr shadeless; ///< the one for where no shadow map reaches: looking into them is what costs most
        MaterialValues values{};
        int renderQueue = 0;
        std::uint32_t texture = 0; ///< its version
        bool isAlive = false;      ///< looks different in each frame by itself

        bool LooksLike(const Surface& other) const
        {
            return material == other.material && values == other.values && renderQueue == other.renderQueue;
        }
    };

    MaterialMirror(Programs& programs, TextureMirror& textures, const FrameValues& frame)
        : programs(programs), textures(textures), frame(frame)
    {
    }

    const Surface& Get(const std::shared_ptr<Material>& material, Light light);
    /// With one renderer's own values over the material's.
    static void Override(Surface& surface, const Properties& perDraw);
    /// For drawing depth alone.
    const Ogre::MaterialPtr& Depth();
    /// For a copy of a depth map into another one of its size.
    Ogre::MaterialPtr DepthFrom(const Ogre::TexturePtr& map);
    void Purge();

    /// What lit surfaces look into from now on.
    void SetShadowMaps(const Ogre::TexturePtr& maps);

private:
    struct Look
    {
        std::string program;
        std::string switches;
        Shader::Blend blend = Shader::Blend::None;
        bool writesDepth = true;
        bool testsDepth = true;
        bool twoSided = false;
        Ogre::TexturePtr texture;
        Ogre::TexturePtr alphaTexture;
        Ogre::TexturePtr ground; ///< what its grass or sand is made of
        bool clamps = false;
        bool smooth = true;

        auto operator<=>(const Look&) const = default;
    };
    struct Entry
    {
        std::weak_ptr<Material> material;
        std::uint32_t version = 0;
        Light light{};
        Surface surface;
    };

    Look LookOf(const Material& material, Light light);
    const Ogre::MaterialPtr& MaterialFor(const Look& look);
    Ogre::MaterialPtr Make(const Look& look);

    Programs& programs;
    TextureMirror& textures;
    const FrameValues& frame;
    std::map<Look, Ogre::MaterialPtr> looks;
    std::unordered_map<const Material*, Entry> entries;
    Ogre::MaterialPtr depth;
    Ogre::TexturePtr shadowMaps;
};
}
