#include "TextureMirror.h"

#include "engine/render/Texture.h"

#include <OgreHardwarePixelBuffer.h>
#include <OgreRenderSystem.h>
#include <OgreRoot.h>
#include <OgreTextureManager.h>

namespace engine
{
namespace
{
Ogre::TexturePtr Make(const Texture& texture, int usage, int samples = 1)
{
    static int count = 0;
    return Ogre::TextureManager::getSingleton().createManual(
        "texture " + std::to_string(++count), Ogre::RGN_INTERNAL, Ogre::TEX_TYPE_2D, unsigned(texture.Width()), unsigned(texture.Height()),
        texture.shrinks ? int(Ogre::MIP_UNLIMITED) : 0, Ogre::PF_BYTE_RGBA, usage, nullptr, false, samples > 1 ? unsigned(samples) : 0);
}

/// Makes the mipmaps here, since a driver needs a tenth of a second before it can do so.
void WriteSmaller(const Texture& texture, Ogre::Texture& copy)
{
    Texture::Pixels pixels = texture.Bytes();
    int width = texture.Width(), height = texture.Height();
    for (unsigned level = 1; level <= copy.getNumMipmaps(); ++level)
    {
        const int right = width > 1 ? 4 : 0, above = height > 1 ? width * 4 : 0;
        const int row = width * 4;
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
        for (int y = 0; y < height; ++y)
            for (int i = 0; i < width * 4; ++i)
            {
                const std::uint8_t* first = &pixels[std::size_t(2 * y * row + i / 4 * 8 + i % 4)];
                pixels[std::size_t(y * width * 4 + i)] =
                    std::uint8_t((first[0] + first[right] + first[above] + first[above + right] + 2) / 4);
            }
        copy.getBuffer(0, level)->blitFromMemory(Ogre::PixelBox(unsigned(width), unsigned(height), 1, Ogre::PF_BYTE_RGBA, pixels.data()));
    }
}
}

TextureMirror::Entry& TextureMirror::Find(const std::shared_ptr<Texture>& texture)
{
    Entry& entry = entries[texture.get()];
    if (entry.texture.expired())
    {
        Free(entry); // of a deleted texture that had the same address
        entry = {texture, nullptr};
    }
    return entry;
}

void TextureMirror::Free(const Entry& entry)
{
    if (entry.copy)
        Ogre::TextureManager::getSingleton().remove(entry.copy);
}

const Ogre::TexturePtr& TextureMirror::Get(const std::shared_ptr<Texture>& texture)
{
    Entry& entry = Find(texture);
    if (entry.isTarget || entry.version == texture->Version())
        return entry.copy;
    if (!entry.copy)
        entry.copy = Make(*texture, Ogre::TU_STATIC_WRITE_ONLY);
    const Texture::Rows rows = texture->ChangedSince(entry.version);
    const unsigned width = unsigned(texture->Width());
    const Ogre::PixelBox pixels(width, unsigned(rows.end - rows.begin), 1, Ogre::PF_BYTE_RGBA,
                                const_cast<std::uint8_t*>(&texture->Bytes()[std::size_t(rows.begin) * width * 4]));
    entry.copy->getBuffer()->blitFromMemory(pixels, Ogre::Box(0, unsigned(rows.begin), width, unsigned(rows.end)));
    if (texture->shrinks)
        WriteSmaller(*texture, *entry.copy);
    entry.version = texture->Version();
    texture->Release();
    return entry.copy;
}

const Ogre::TexturePtr& TextureMirror::GetTarget(const std::shared_ptr<Texture>& texture, int samples)
{
    Entry& entry = Find(texture);
    if (!entry.isTarget)
    {
        if (entry.copy) // it was shown before a camera drew into it, and materials refer to it
        {
            entry.copy->freeInternalResources();
            entry.copy->setUsage(Ogre::TU_RENDERTARGET);
            entry.copy->createInternalResources();
        }
        else
            entry.copy = Make(*texture, Ogre::TU_RENDERTARGET, samples);
        entry.isTarget = true;
    }
    return entry.copy;
}

void TextureMirror::Purge()
{
    bool hadTarget = false;
    std::erase_if(entries, [&](const auto& item) {
        const bool gone = item.second.texture.expired();
        if (gone)
            Free(item.second);
        hadTarget = hadTarget || (gone && item.second.isTarget);
        return gone;
    });
    if (!hadTarget)
        return;
    // OGRE keeps a depth buffer for every size that was ever used. Frees them all; those still needed are created again.
    Ogre::RenderSystem& system = *Ogre::Root::getSingleton().getRenderSystem();
    system._cleanupDepthBuffers(false);
    system._setViewport(nullptr); // the cleanup leaves a texture bound, into which a single camera would go on drawing unseen
}
}
