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

/// Damaged UTF-8 gives the sign for an unknown letter.
std::u32string Decode(std::string_view text)
{
    std::u32string letters;
    for (std::size_t i = 0; i < text.size();)
    {
        const unsigned char lead = text[i++];
        const int more = lead < 0x80 ? 0 : lead >> 5 == 6 ? 1 : lead >> 4 == 14 ? 2 : lead >> 3 == 30 ? 3 : -1;
        char32_t letter = more <= 0 ? lead : lead & (0x3f >> more);
        int left = more;
        for (; left > 0 && i < text.size() && (text[i] & 0xc0) == 0x80; --left)
            letter = letter << 6 | (text[i++] & 0x3f);
        letters += more < 0 || left > 0 ? U'\ufffd' : letter;
    }
    return letters;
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
    DrawnMesh(); // the widths are as new as the mesh
    return index < widths.size() ? widths[index] : 0;
}

void TextSprite::Build(Quads& quads)
{
    widths.clear();
    if (!font)
        return;
    const int pixels = std::clamp(int(std::ceil(size * PixelsPerUnit())), 8, 400);
    const float unit = size / float(pixels);
    std::u32string letters = Decode(ShownText());
    if (!multiLine)
        std::ranges::replace(letters, U'\n', U' ');

    std::vector<float> lines{0};
    for (const char32_t letter : letters)
    {
        if (letter == '\n')
        {
            widths.push_back(0);
            lines.push_back(0);
            continue;
        }
        widths.push_back(font->Advance(letter, pixels) * unit);
        lines.back() += widths.back();
        font->Get(letter, pixels, false); // all are there before the pages are counted
        if (outline)
            font->Get(letter, pixels, true);
    }
    const float lineHeight = font->LineHeight(pixels) * unit;
    const Vector2 corner = CornerOf(Anchor(), {0, lineHeight * float(lines.size())});
    const float top = corner.y + lineHeight * float(lines.size());
    const float ascent = font->Ascent(pixels) * unit;

    // All outlines are drawn before all letters, on whatever pages these stand.
    std::vector<std::shared_ptr<engine::Material>> pages = engine::Font::Materials();
    const std::size_t above = outline ? pages.size() : 0;
    const auto lay = [&](bool below) {
        std::size_t line = 0;
        float x = CornerOf(Anchor(), {lines[0], 0}).x;
        for (std::size_t i = 0; i < letters.size(); ++i)
        {
            if (letters[i] == '\n')
            {
                x = CornerOf(Anchor(), {lines[++line], 0}).x;
                continue;
            }
            const Glyph& glyph = font->Get(letters[i], pixels, below);
            const float pen = x + (widths[i] - font->Get(letters[i], pixels, false).advance * unit) / 2;
            const float base = top - ascent - lineHeight * float(line);
            x += widths[i];
            if (glyph.page < 0)
                continue;
            const Rect at{pen + glyph.box.x * unit, base + glyph.box.y * unit, glyph.box.width * unit, glyph.box.height * unit};
            const engine::Color shade = outlineColor.WithAlpha(outlineColor.a * Color().a);
            quads.Add(at, glyph.texture, below ? shade : Color(), below ? shade : BottomColor(),
                      std::size_t(glyph.page) + (below ? 0 : above));
        }
    };
    if (outline)
        lay(true);
    lay(false);
    if (outline)
        pages.insert(pages.end(), engine::Font::Materials().begin(), engine::Font::Materials().end());
    SetSharedMaterials(std::move(pages));
}
}
