#pragma once

#include "SpritePlane.h"

#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Font;

/// A text of one or more lines, on the HUD or in the scene.
class TextSprite : public SpritePlane
{
public:
    /// How many pixels a world unit of the HUD is high, so that letters are drawn as fine as they are shown.
    static float PixelsPerUnit();

    static void Describe(Fields<TextSprite>& fields);

    const std::string& Text() const { return text; }
    /// In the player's language; the letters, their widths and the bounds are those of this one.
    std::string ShownText() const;
    void SetText(std::string value) { Change(text, std::move(value)); }
    const std::shared_ptr<engine::Font>& Font() const { return font; }
    void SetFont(std::shared_ptr<engine::Font> value) { Change(font, std::move(value)); }
    /// Of the letters, in world units.
    float Size() const { return size; }
    void SetSize(float value) { Change(size, value); }
    /// Off: "\n" shows as a space.
    bool IsMultiLine() const { return multiLine; }
    void SetMultiLine(bool value) { Change(multiLine, value); }
    bool HasOutline() const { return outline; }
    void SetOutline(bool value) { Change(outline, value); }
    /// The lower end of a text that runs from Color() to another one. The same, unless another one was set.
    const engine::Color& BottomColor() const { return bottomColor ? *bottomColor : Color(); }
    void SetBottomColor(const engine::Color& value) { Change(bottomColor, value == Color() ? std::nullopt : std::optional(value)); }
    const engine::Color& OutlineColor() const { return outlineColor; }
    void SetOutlineColor(const engine::Color& value) { Change(outlineColor, value); }

    /// The width of the letter in this place of the shown text, in world units at scale 1; a line break has none.
    float LetterWidth(std::size_t index) const;

    /// Made anew where it would blur, since the window has grown.
    std::shared_ptr<engine::Mesh> DrawnMesh() const override;

protected:
    void Build(Quads& quads) override;

private:
    std::string text;
    std::shared_ptr<engine::Font> font;
    float size = 4.4f;
    bool multiLine = true;
    bool outline = false;
    std::optional<engine::Color> bottomColor;
    engine::Color outlineColor{0.05f, 0.11f, 0.16f, 1};
    std::vector<float> widths;
    float sharpAt = 0; ///< pixels per unit
};
}
