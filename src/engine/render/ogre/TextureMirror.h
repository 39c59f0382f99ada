#pragma once

#include <OgreTexture.h>

#include <memory>
#include <unordered_map>

namespace engine
{
class Texture;

/// The textures in the graphics card's memory.
class TextureMirror
{
public:
    /// Copies what has changed since the last time.
    const Ogre::TexturePtr& Get(const std::shared_ptr<Texture>& texture);
    /// For a camera to draw into; more than one sample makes edges smooth.
    const Ogre::TexturePtr& GetTarget(const std::shared_ptr<Texture>& texture, int samples = 1);
    void Purge();

private:
    struct Entry
    {
        std::weak_ptr<Texture> texture;
        Ogre::TexturePtr copy;
        std::uint32_t version = 0;
        bool isTarget = false;
    };
    Entry& Find(const std::shared_ptr<Texture>& texture);
    static void Free(const Entry& entry);

    std::unordered_map<const Texture*, Entry> entries;
};
}
