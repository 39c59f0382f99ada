/*
 * Turns a text into quads, one per visible letter and a second one below it for an outline. Build
 * translates and decodes the text, picks a pixel size that suits the window, has Arrange place the
 * letters and then adds a submesh per glyph page. Widths and pens have one entry per letter, line
 * breaks included, so one index serves for all of them.
 */
#include "TextSprite.h"

#include "Font.h"
#include "Quads.h"
#include "Translations.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
const Registered<TextSprite> registered;

/// Decodes UTF-8. Damaged letters become U+FFFD.
std::u32string Decode(std::string_view text)
{
    std::u32string letters;
    for (std::size_t i = 0; i < text.size();)
    {
        const unsigned char lead = text[i++];
        // The number of bytes that should follow, or −1 for a byte that can't begin a letter.
        const int more = lead < 0x80 ? 0 : lead >> 5 == 6 ? 1 : lead >> 4 == 14 ? 2 : lead >> 3 == 30 ? 3 : -1;
        // The mask drops the length bits of the first byte. C3 A9 gives 3, then 3 << 6 | 0x29 =
        // 0xE9, "é".
        char32_t letter = more <= 0 ? lead : lead & (0x3f >> more);
        int left = more;
        for (; left > 0 && i < text.size() && (text[i] & 0xc0) == 0x80; --left)
            letter = letter << 6 | (text[i++] & 0x3f);
        // Decoding goes on at the byte that broke the sequence, so an intact letter after a
        // damaged one survives.
        letters += more < 0 || left > 0 ? U'\ufffd' : letter;
    }
    return letters;
}

struct Layout
{
    std::vector<float> widths; ///< of the letters
    std::vector<Vector2> pens; ///< where each is drawn
};

/// Also puts all letters on the font's pages.
Layout Arrange(const std::u32string& letters, Font& font, int pixels, float unit, Anchor anchor)
{
    Layout made;
    // Holds the width of each line. Even an empty text has one.
    std::vector<float> lines{0};
    for (const char32_t letter : letters)
    {
        if (letter == '\n')
            lines.push_back(0);
        lines.back() += made.widths.emplace_back(letter == '\n' ? 0 : font.Advance(letter, pixels) * unit);
    }
    const float lineHeight = font.LineHeight(pixels) * unit, height = lineHeight * float(lines.size());
    // The baseline of the first line: the top of the whole block less the ascent. A centred block
    // of height 4 has its top at 2; an ascent of 1.5 puts the baseline at 0.5.
    const float first = CornerOf(anchor, {0, height}).y + height - font.Ascent(pixels) * unit;
    // Each line is aligned by its own width, which is why all widths are summed before any letter
    // is placed.
    const auto startOf = [&](std::size_t line) { return Vector2{CornerOf(anchor, {lines[line], 0}).x, first - lineHeight * float(line)}; };
    Vector2 at = startOf(0);
    std::size_t line = 0;
    for (std::size_t i = 0; i < letters.size(); ++i)
    {
        if (letters[i] == '\n')
        {
            made.pens.push_back(at = startOf(++line));
            continue;
        }
        // Centres a letter in its cell, which can be wider than the letter's own advance, as with
        // digits: a cell of 10 and an advance of 6 shift it by 2.
        const float aside = (made.widths[i] - font.Get(letters[i], pixels, false).advance * unit) / 2;
        made.pens.push_back({at.x + aside, at.y});
        at.x += made.widths[i];
    }
    return made;
}
}

float TextSprite::PixelsPerUnit() { return float(Screen::Current().height) / 120; }

void TextSprite::Describe(Fields<TextSprite>& fields)
{
    fields.Base<SpritePlane>()
        .Add("bottomColor", &TextSprite::BottomColor, &TextSprite::SetBottomColor)
        .Add("text", &TextSprite::Text, &TextSprite::SetText)
        .Add("font", &TextSprite::Font, &TextSprite::SetFont)
        .Add("size", &TextSprite::Size, &TextSprite::SetSize)
        .Add("multiLine", &TextSprite::IsMultiLine, &TextSprite::SetMultiLine)
        .Add("outline", &TextSprite::HasOutline, &TextSprite::SetOutline)
        .Add("outlineColor", &TextSprite::OutlineColor, &TextSprite::SetOutlineColor);
}

std::string TextSprite::ShownText() const { return Translations::Current().Shown(text); }

float TextSprite::LetterWidth(std::size_t index) const
{
    DrawnMesh(); // also updates the widths
    return index < widths.size() ? widths[index] : 0;
}

std::shared_ptr<Mesh> TextSprite::DrawnMesh() const
{
    constexpr float blurs = 1.2f; // tolerates some blur while the window is resized, since the letters of all sizes stay in memory
    // Text made at 1080 pixels, 9 per unit, is rebuilt above 10.8, so when the window is higher
    // than 1296. A smaller window doesn't cause a rebuild.
    if (PixelsPerUnit() > sharpAt * blurs)
        MakeAnew();
    return SpritePlane::DrawnMesh();
}

void TextSprite::Build(Quads& quads)
{
    // Set even if there is no font; otherwise each call of DrawnMesh would rebuild.
    sharpAt = PixelsPerUnit();
    widths.clear();
    if (!font)
        return;
    // Size 4.4 at 9 pixels per unit is 39.6, so 40 pixels, and a unit of 0.11. As the unit is
    // derived from the rounded and clamped number, the text keeps its size in the world.
    const int pixels = std::clamp(int(std::ceil(size * PixelsPerUnit())), 8, 400);
    const float unit = size / float(pixels);
    std::u32string letters = Decode(ShownText());
    // Replaced one for one, so indices into the shown text stay valid.
    if (!multiLine)
        std::ranges::replace(letters, U'\n', U' ');
    Layout layout = Arrange(letters, *font, pixels, unit, Anchor());
    widths = std::move(layout.widths);
    const auto lay = [&](bool below, const engine::Color& top, const engine::Color& bottom, std::size_t firstPage) {
        for (std::size_t i = 0; i < letters.size(); ++i)
        {
            if (letters[i] == '\n')
                continue;
            const Glyph& glyph = font->Get(letters[i], pixels, below);
            const Vector2 pen = layout.pens[i];
            const Rect at{pen.x + glyph.box.x * unit, pen.y + glyph.box.y * unit, glyph.box.width * unit, glyph.box.height * unit};
            if (glyph.page >= 0)
                quads.Add(at, glyph.texture, top, bottom, std::size_t(glyph.page) + firstPage);
        }
    };
    // The outline fades along with the letters.
    const engine::Color shade = outlineColor.WithAlpha(outlineColor.a * Color().a);
    if (outline)
        lay(true, shade, shade, 0);
    // All outlines are drawn before all letters, whichever pages they are on.
    const std::vector<std::shared_ptr<engine::Material>>& pages = engine::Font::Materials();
    // Copied only now, because the outlines may have added pages. The letters below add none:
    // Arrange has already fetched them.
    std::vector<std::shared_ptr<engine::Material>> shown = pages;
    if (outline)
        shown.insert(shown.end(), pages.begin(), pages.end());
    // With two pages and an outline, outlines use submeshes 0 and 1 and letters 2 and 3, matching
    // the doubled list of materials. Without an outline the offset is 0.
    lay(false, Color(), BottomColor(), shown.size() - pages.size());
    SetSharedMaterials(std::move(shown));
}
}
