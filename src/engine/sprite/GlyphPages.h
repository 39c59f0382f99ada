#pragma once

#include "engine/math/Rect.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine
{
class Material;
class Texture;

/// Textures that are filled with letters, row by row. Each is as wide as the quality level says, or as a letter needs, and half as high:
/// most texts share one.
class GlyphPages
{
public:
    struct Place
    {
        int page;
        Rect texture; ///< 0 to 1 from the lower left
    };
    /// One byte of opacity a pixel, top row first.
    Place Add(const std::uint8_t* pixels, int width, int height, int pitch);
    const std::vector<std::shared_ptr<Material>>& Materials() const { return materials; }

private:
    void AddPage(int least);

    std::vector<std::shared_ptr<Material>> materials;
    std::shared_ptr<Texture> texture; ///< of the last page
    int x = 0;
    int y = 0;
    int rowHeight = 0;
};
}
