/*
 * Breaks a text into rows at its spaces by adding up letter widths, and works out a smaller scale
 * if there are too many rows. SetText counts the rows that SetFontScale uses, so it has to be
 * called first.
 */
#include "exSpriteFontLayout.h"

#include "engine/data/Text.h"
#include "engine/sprite/TextSprite.h"

namespace Trevalo
{
namespace
{
const engine::Registered<exSpriteFontLayout> registered;

/// Letters, not bytes.
std::size_t LetterCount(std::string_view text)
{
    std::size_t count = 0;
    // In UTF-8 the bytes after the first of a letter have the form 10xxxxxx and are skipped, so
    // "é" with its two bytes counts once.
    for (const char c : text)
        count += (c & 0xc0) != 0x80;
    return count;
}
}

void exSpriteFontLayout::Describe(engine::Fields<exSpriteFontLayout>& fields)
{
    fields.Add<&exSpriteFontLayout::SpriteFont, &exSpriteFontLayout::MaxWidth, &exSpriteFontLayout::MaxHeight,
               &exSpriteFontLayout::maxRows>();
}

void exSpriteFontLayout::OnStart()
{
    if (!SpriteFont)
        SpriteFont = Get<engine::TextSprite>();
    SpriteFont->SetMultiLine(true);
    initialScale = SpriteFont->Scale().x;
}

void exSpriteFontLayout::SetText(const std::string& text)
{
    // Set before measuring, because LetterWidth is asked about letters by their index in the
    // sprite's text.
    SpriteFont->SetText(text);
    const std::string shown = SpriteFont->ShownText();
    const std::vector<std::string_view> words = engine::Split(shown, ' ');
    std::string laidOut;
    float rowWidth = 0;
    std::size_t letter = 0;
    rows = 1;
    for (std::size_t i = 0; i < words.size(); ++i)
    {
        // The space stays with the word before it, so its width counts and letter keeps in step
        // with the shown text.
        const std::string piece = std::string(words[i]) + (i + 1 < words.size() ? " " : "");
        float width = 0;
        for (const std::size_t end = letter + LetterCount(piece); letter < end; ++letter)
            width += SpriteFont->LetterWidth(letter);
        // With 350 of 400 used, a piece of 60 starts a new row. A single word is not split.
        if (MaxWidth < rowWidth + width)
        {
            laidOut += '\n';
            ++rows;
            rowWidth = 0;
        }
        laidOut += piece;
        rowWidth += width;
    }
    SpriteFont->SetText(laidOut);
}

engine::Vector2 exSpriteFontLayout::SetFontScale() const
{
    // 4 rows where 3 are allowed give 0.75 of the initial scale.
    const float scale = rows > maxRows ? initialScale * float(maxRows) / float(rows) : initialScale;
    return {scale, scale};
}
}
