#pragma once

#include "engine/math/Vector4.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Material;
class Texture;

/// A rectangle of an atlas's texture, in pixels from the top left.
struct Picture
{
    std::string name;
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;
    Vector4 border; ///< left, right, top, bottom: what keeps its size when it is stretched
    bool isPlain = false; ///< white all over: drawn without the texture, which is cheaper for large sheets
    /// Of a large picture with much that is clear: rows of a net over it from the top, a bit for each cell to draw, the left one lowest.
    std::vector<std::uint32_t> covered;
};

/// Many pictures in one texture, in a fixed order.
class Atlas
{
public:
    std::string name;
    float pixelsPerUnit = 12;

    Atlas(std::shared_ptr<Texture> texture, std::vector<Picture> pictures);

    const std::vector<Picture>& Pictures() const { return pictures; }
    /// −1 when there is none.
    int IndexOf(std::string_view picture) const;
    const std::shared_ptr<Texture>& SharedTexture() const { return texture; }
    /// One for all sprites of this atlas, so that they can be drawn together.
    const std::shared_ptr<Material>& SpriteMaterial() const { return material; }
    const std::shared_ptr<Material>& PlainMaterial() const { return plain; }

private:
    std::shared_ptr<Texture> texture;
    std::shared_ptr<Material> material;
    std::shared_ptr<Material> plain;
    std::vector<Picture> pictures;
};
}
