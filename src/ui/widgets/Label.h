#pragma once

#include "TextUtils.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// A GUI text with a letter case and a number format, which can shrink to fit its box.
class Label : public engine::Component
{
public:
    enum class TextFormat
    {
        Default = 0,
        Time = 1,
        Currency = 2,
        Int = 3,
        Float = 4,
        IntCommaSeparated = 5,
    };

    TextDisplayMode textDisplayMode = TextDisplayMode::Default;
    TextFormat textFormat = TextFormat::Default;
    bool scaleToArea = false;
    engine::Vector2 limitBoxSize{20, 10};

    static void Describe(engine::Fields<Label>& fields);

    engine::TextSprite& SpriteFont();
    const std::string& Text();
    virtual void SetText(const std::string& text);

    /// Text that isn't a number is returned unchanged.
    static std::string FormatText(const std::string& text, TextFormat format);

protected:
    void OnCreate() override;

private:
    engine::Handle<engine::TextSprite> spriteFont;
    engine::Vector2 startScale;
};
void Describe(engine::Names<Label::TextFormat>& names);
}
