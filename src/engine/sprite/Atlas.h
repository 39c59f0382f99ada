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
    Vector4 border;       ///< left, right, top, bottom: parts that keep their size when the picture is stretched
    bool isPlain = false; ///< white all over: drawn without the texture, which is cheaper for large sheets
    /// For a large picture that is mostly transparent: the cells of a square grid that have to be drawn. One item per row, from the top;
    /// one bit per cell, the lowest for the left one.
    std::vector<std::uint32_t> covered;
    std::string ownTexture; ///< path of a large picture's own file; empty: it is on the atlas's sheet
};

/// Many pictures in a fixed order. The small ones share a texture.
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
    /// The material with the picture's texture; that of a plain one has none. A large picture stays in memory for as long as its material
    /// is in use.
    std::shared_ptr<Material> MaterialOf(int picture) const;

private:
    std::shared_ptr<Texture> texture;
    std::shared_ptr<Material> material;
    std::shared_ptr<Material> plain;
    std::vector<Picture> pictures;
    mutable std::vector<std::weak_ptr<Material>> own; ///< of each picture with its own texture
};
}
