#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// HUD text for a checkpoint's countdown and messages. Hidden until there is something to show.
class CheckPointCounter : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> font; ///< defaults to the one on the same object

    static engine::Handle<CheckPointCounter> Instance();
    static void Describe(engine::Fields<CheckPointCounter>& fields);

    void SetFontActive(bool shown);
    bool GetFontActive() const;
    const std::string& GetText() const;
    void SetColors(const engine::Color& top, const engine::Color& bottom);
    /// Doesn't change whether the text is visible.
    void SetMessage(const engine::Color& color, const std::string& text);
    /// Shows the text for `time` game seconds. Earlier calls keep their timers: when the first one runs out, it hides a later text, too.
    void SetMessage(const engine::Color& color, const std::string& text, float time);

protected:
    void OnCreate() override;
};
}
