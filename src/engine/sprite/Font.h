#pragma once

#include "engine/math/Rect.h"

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Material;

/// A letter as it stands in a texture.
struct Glyph
{
    int page = -1; ///< of the font's materials; −1: nothing to see
    Rect texture;  ///< 0 to 1 from the lower left
    Rect box;      ///< in pixels from the pen on the base line
    float advance = 0;
};

/// A font file. Letters are drawn into textures in the very size in which they are shown, when they are first needed.
class Font
{
public:
    std::string name;
    std::shared_ptr<Font> fallback; ///< for the letters that this one lacks

    /// None when the bytes are no font.
    static std::shared_ptr<Font> Load(std::vector<std::byte> file);
    ~Font();

    /// With an outline: the letter made fatter, to be laid below it.
    const Glyph& Get(char32_t letter, int pixels, bool outline);
    /// All digits are equally wide.
    float Advance(char32_t letter, int pixels);
    float Ascent(int pixels);
    float LineHeight(int pixels);
    /// Of the pages on which letters stand.
    static const std::vector<std::shared_ptr<Material>>& Materials();

private:
    Font();
    struct Data;
    std::unique_ptr<Data> data;
};
}
