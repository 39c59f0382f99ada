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

/// A material's values for the shaders. The enum Place in MaterialMirror.cpp names their indices.
using MaterialValues = std::array<Vector4, 9>;

/// OGRE's counterparts of our materials. Those that differ only in numbers and colours share one, which saves state changes while drawing.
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
        Ogre::MaterialPtr clipping;  ///< variant that is clipped to a rectangle
        Ogre::MaterialPtr withGaps;  ///< variant for things in the foreground or near a tree that fades; may be missing
        Ogre::MaterialPtr shadeless; ///< variant for places that no shadow map reaches: reading the maps costs the most
        MaterialValues values{};
        int renderQueue = 0;
        std::uint32_t texture = 0; ///< version of the texture
        bool isAlive = false;      ///< its shader is animated, so it looks different in each frame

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
    /// Puts a renderer's own values over the material's.
    static void Override(Surface& surface, const Properties& perDraw);
    /// For drawing depth alone.
    const Ogre::MaterialPtr& Depth();
    /// For copying a depth map into another one of its size.
    Ogre::MaterialPtr DepthFrom(const Ogre::TexturePtr& map);
    void Purge();

    /// Sets the maps from which lit surfaces read their shadows.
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
        Ogre::TexturePtr ground; ///< texture of grass or sand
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
