/*
 * Declares a component that pairs an optional title with a required star count and can fade them.
 * The count and its maximum are kept as numbers, so either can change alone and the text is built
 * again from both.
 */
#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

#include <array>
#include <string>

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Shows a star count under a title, such as "7/225". Its object is named like the title.
class StarDisplay : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> titleFont; ///< may be missing
    engine::Handle<engine::TextSprite> starCountFont;

    static void Describe(engine::Fields<StarDisplay>& fields);

    std::string Title() const;
    void SetTitle(const std::string& value);
    void SetStarCount(int value);
    void SetStarMax(int value);

    float Opacity() const { return opacity; }
    void SetOpacity(float value);
    void ResetColor();
    // Scales the colour's own alpha instead of replacing it: 0.8 at an opacity of 0.5 becomes 0.4.
    static engine::Color SetOpacityPercentage(const engine::Color& color, float opacity) { return color.WithAlpha(color.a * opacity); }

protected:
    void OnCreate() override;

private:
    using Colors = std::array<engine::Color, 2>; ///< bottom, top
    void ShowCount();
    void ShowColors(float share);

    Colors defaultTitleColors;
    Colors defaultCountColors;
    int starCount = 0;
    int starMax = 0;
    float opacity = 1;
};
}
