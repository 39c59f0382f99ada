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
    /// Height of a world unit of the HUD in pixels. Letters are rasterised to match it.
    static float PixelsPerUnit();

    static void Describe(Fields<TextSprite>& fields);

    const std::string& Text() const { return text; }
    /// The text in the player's language. Letter widths and bounds refer to this one.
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
    /// The lower colour of the letters, which fade to it from Color(); the same unless another one was set.
    const engine::Color& BottomColor() const { return bottomColor ? *bottomColor : Color(); }
    void SetBottomColor(const engine::Color& value) { Change(bottomColor, value == Color() ? std::nullopt : std::optional(value)); }
    const engine::Color& OutlineColor() const { return outlineColor; }
    void SetOutlineColor(const engine::Color& value) { Change(outlineColor, value); }

    /// The width of the letter in this place of the shown text, in world units at scale 1; a line break has none.
    float LetterWidth(std::size_t index) const;

    /// Rebuilds the mesh when the window has grown so much that the text would look blurred.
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
    float sharpAt = 0; ///< PixelsPerUnit() when the letters were rasterised
};
}
