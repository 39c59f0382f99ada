/*
 * Draws letters with FreeType when they are first asked for, and places them on pages that all
 * fonts share. Get does the work: it looks in the font's cache, turns to the fallback font for a
 * letter this one lacks, and otherwise loads, perhaps strokes, and renders the shape. A face has
 * one current size, so SetSize must come before metrics or a glyph are read.
 */
#include "Font.h"

#include "GlyphPages.h"
#include "engine/data/ResourceStore.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <unordered_map>

namespace engine
{
namespace
{
const ResourceLoader<Font> loader({".ttf", ".otf"}, [](const ResourceFile& file) {
    const std::shared_ptr<Font> font = Font::Load({file.bytes.begin(), file.bytes.end()});
    // The fallback font gets none, or it would ask for itself while it is being loaded.
    if (font && file.path != "fonts/fallback")
        font->fallback = Resources().Load<Font>("fonts/fallback");
    return font;
});

FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

GlyphPages& Pages()
{
    static GlyphPages pages;
    return pages;
}

constexpr float outlineWidth = 0.05f; ///< relative to the font's size
}

struct Font::Data
{
    std::vector<std::byte> file; ///< the face reads from it
    FT_Face face = nullptr;
    int pixels = 0;
    std::unordered_map<std::uint64_t, Glyph> glyphs;

    void SetSize(int value)
    {
        if (pixels == value)
            return;
        pixels = value;
        FT_Set_Pixel_Sizes(face, 0, FT_UInt(value));
    }
};

Font::Font() : data(std::make_unique<Data>()) {}

Font::~Font()
{
    if (data->face)
        FT_Done_Face(data->face);
}

std::shared_ptr<Font> Font::Load(std::vector<std::byte> file)
{
    const std::shared_ptr<Font> font(new Font);
    font->data->file = std::move(file);
    // Taken after the move: FreeType doesn't copy the bytes, so they must lie where they stay as
    // long as the face lives.
    const auto bytes = reinterpret_cast<const FT_Byte*>(font->data->file.data());
    if (FT_New_Memory_Face(Library(), bytes, FT_Long(font->data->file.size()), 0, &font->data->face))
        return nullptr;
    return font;
}

const std::vector<std::shared_ptr<Material>>& Font::Materials() { return Pages().Materials(); }

float Font::Ascent(int pixels)
{
    data->SetSize(pixels);
    const FT_Size_Metrics& metrics = data->face->size->metrics;
    // FreeType counts in 1/64 pixel, with a negative descender. Height 1280, ascender 960 and
    // descender -256 leave a gap of 64; half of it plus 960 is 992, or 15.5 pixels, the same as
    // 1984 / 128.
    return float(metrics.height + metrics.ascender + metrics.descender) / 128; // half of the gap between lines lies above the letters
}

float Font::LineHeight(int pixels)
{
    data->SetSize(pixels);
    return float(data->face->size->metrics.height) / 64;
}

float Font::Advance(char32_t letter, int pixels)
{
    // Digits all take the width of the zero, so a changing number doesn't jitter.
    if (letter >= '0' && letter <= '9')
        letter = '0';
    return Get(letter, pixels, false).advance;
}

const Glyph& Font::Get(char32_t letter, int pixels, bool outline)
{
    // The letter fills the upper half, the size starts at bit 1 and the outline is bit 0: size 16
    // with an outline gives 33 in the lower half.
    const std::uint64_t key = std::uint64_t(letter) << 32 | std::uint64_t(pixels) << 1 | std::uint64_t(outline);
    if (const auto at = data->glyphs.find(key); at != data->glyphs.end())
        return at->second;
    const FT_UInt index = FT_Get_Char_Index(data->face, letter);
    // Index 0 means that the face lacks the letter. Without a fallback its missing-glyph sign is
    // drawn.
    if (index == 0 && fallback)
        return fallback->Get(letter, pixels, outline);
    // Entered before anything can fail, so a letter that can't be drawn is kept as an empty glyph
    // and not tried again. References into an unordered_map survive later insertions.
    Glyph& glyph = data->glyphs[key];
    data->SetSize(pixels);
    // Bitmaps built into the font are refused, as the stroker needs an outline.
    if (FT_Load_Glyph(data->face, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT))
        return glyph;
    // This advance is in 1/65536 pixel.
    glyph.advance = float(data->face->glyph->linearHoriAdvance) / 65536;
    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(data->face->glyph, &shape))
        return glyph;
    FT_Stroker stroker = nullptr;
    if (outline && !FT_Stroker_New(Library(), &stroker))
    {
        // The radius is in 1/64 pixel: at size 40 it is 40 * 0.05 * 64 = 128, or 2 pixels.
        FT_Stroker_Set(stroker, FT_Fixed(float(pixels) * outlineWidth * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&shape, stroker, 0, 1);
        FT_Stroker_Done(stroker);
    }
    // On success the bitmap replaces `shape` and the outline is freed; on failure `shape` is still
    // the outline. Either way one FT_Done_Glyph is due below.
    if (!FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, 1))
    {
        const FT_BitmapGlyph drawn = reinterpret_cast<FT_BitmapGlyph>(shape);
        const FT_Bitmap& bitmap = drawn->bitmap;
        // A space has no pixels and keeps just its advance.
        if (bitmap.width > 0 && bitmap.rows > 0)
        {
            const GlyphPages::Place place = Pages().Add(bitmap.buffer, int(bitmap.width), int(bitmap.rows), bitmap.pitch);
            glyph.page = place.page;
            glyph.texture = place.texture;
            // `top` is the height of the upper edge above the baseline. With 10 there and 12 rows,
            // the box starts at -2, below the baseline.
            glyph.box = {float(drawn->left), float(drawn->top) - float(bitmap.rows), float(bitmap.width), float(bitmap.rows)};
        }
    }
    FT_Done_Glyph(shape);
    return glyph;
}
}
