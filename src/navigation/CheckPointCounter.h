#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// The countdown while the vehicle stands in a checkpoint, and what else that has to say. Hidden until it is told something.
class CheckPointCounter : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> font; ///< at first the one on the same object

    static engine::Handle<CheckPointCounter> Instance();
    static void Describe(engine::Fields<CheckPointCounter>& fields);

    void SetFontActive(bool shown);
    bool GetFontActive() const;
    const std::string& GetText() const;
    void SetColors(const engine::Color& top, const engine::Color& bottom);
    /// Whether it is shown, stays as it is.
    void SetMessage(const engine::Color& color, const std::string& text);
    /// Shows it for so many game seconds. An earlier message doesn't wait for a later one: when its time is up, both go.
    void SetMessage(const engine::Color& color, const std::string& text, float time);

protected:
    void OnCreate() override;
};
}
