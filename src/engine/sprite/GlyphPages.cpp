/*
 * Packs letter bitmaps into textures from the lower left, in rows as high as their highest letter.
 * Add moves on to a new row and then to a new page when a letter doesn't fit; only the last page
 * is filled, but the materials of the earlier ones stay, so places that were handed out remain
 * valid.
 */
#include "GlyphPages.h"

#include "engine/render/Material.h"
#include "engine/render/Quality.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <bit>

namespace engine
{
namespace
{
constexpr int largest = 4096; ///< pixels
}

void GlyphPages::AddPage(int least)
{
    const int size = std::max(Quality::Current().Selected().glyphPage, int(std::bit_ceil(unsigned(least))));
    // If the quality level says 512 and a letter needs 700, the page is 1024 wide and 700 high.
    texture = std::make_shared<Texture>(size, std::max(size / 2, least));
    texture->wrap = Texture::Wrap::Clamp;
    texture->Fill({1, 1, 1, 0});
    materials.push_back(std::make_shared<Material>("2D/Sprite"));
    materials.back()->SetTexture(texture);
    x = y = 1;
    rowHeight = 0;
}

GlyphPages::Place GlyphPages::Add(const std::uint8_t* pixels, int width, int height, int pitch)
{
    // Keeps the page that a huge letter asks for, with its margin of 2, within the limit; the rest
    // of the letter is cut off.
    width = std::min(width, largest - 2);
    height = std::min(height, largest - 2);
    if (texture && x + width + 1 > texture->Width())
    {
        x = 1;
        y += rowHeight + 1;
        rowHeight = 0;
    }
    if (!texture || x + width + 1 > texture->Width() || y + height + 1 > texture->Height())
        AddPage(std::max(width, height) + 2);
    for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column)
            texture->SetPixel(x + column, y + height - 1 - row, {1, 1, 1, float(pixels[row * pitch + column]) / 255});
    texture->Apply({y, y + height});
    const Vector2 pixel(1.0f / float(texture->Width()), 1.0f / float(texture->Height()));
    const Place place{int(materials.size()) - 1, {float(x) * pixel.x, float(y) * pixel.y, float(width) * pixel.x, float(height) * pixel.y}};
    x += width + 1;
    rowHeight = std::max(rowHeight, height);
    return place;
}
}
