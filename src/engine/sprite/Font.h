#pragma once

#include "engine/math/Rect.h"

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Material;

/// A letter in a texture.
struct Glyph
{
    int page = -1; ///< index in Font::Materials(); −1: nothing to draw
    Rect texture;  ///< 0 to 1 from the lower left
    Rect box;      ///< pixels, from the pen on the baseline
    float advance = 0;
};

/// A font file. Letters are rasterised when they are first needed, at the exact size at which they are shown.
class Font
{
public:
    std::string name;
    std::shared_ptr<Font> fallback; ///< for the letters that this one lacks

    /// Null when the bytes are no font.
    static std::shared_ptr<Font> Load(std::vector<std::byte> file);
    ~Font();

    /// `outline` gives a fatter letter, to be drawn below the normal one.
    const Glyph& Get(char32_t letter, int pixels, bool outline);
    /// All digits are equally wide.
    float Advance(char32_t letter, int pixels);
    float Ascent(int pixels);
    float LineHeight(int pixels);
    /// The materials of all glyph pages.
    static const std::vector<std::shared_ptr<Material>>& Materials();

private:
    Font();
    struct Data;
    std::unique_ptr<Data> data;
};
}
