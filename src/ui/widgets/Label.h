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
/// A text of the GUI in one letter case and number format, that shrinks to fit its box.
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

    /// What is no number stays as it is.
    static std::string FormatText(const std::string& text, TextFormat format);

protected:
    void OnCreate() override;

private:
    engine::Handle<engine::TextSprite> spriteFont;
    engine::Vector2 startScale;
};
void Describe(engine::Names<Label::TextFormat>& names);
}
