/*
 * Chooses which picture of a creative suits a screen, and computes where the creative and its
 * close button go. ChooseVariant hands each type to one of three searches; the size from
 * CreativeSize is what CreativePlace and ClosePlace expect. Nothing is stored between calls.
 * Ratios are height / width, so portrait is above 1, and widths must not be 0.
 */
#include "CreativeLayout.h"

#include <algorithm>
#include <cmath>

using engine::Vector2;
using enum HXCrossPromoCreativeType;

namespace
{
bool IsNear(float a, float b) { return std::abs(a - b) <= 0.01f; }

/// The exact size, or else the last one with the same aspect ratio.
std::optional<std::size_t> ChooseFullscreen(const std::vector<CreativeVariant>& variants, Vector2 screen)
{
    std::optional<std::size_t> chosen;
    for (std::size_t i = 0; i < variants.size(); ++i)
    {
        if (variants[i].width == screen.x && variants[i].height == screen.y)
            return i;
        // The search goes on after a match, because the exact size may still follow.
        if (IsNear(variants[i].ratio, screen.y / screen.x))
            chosen = i;
    }
    return chosen;
}

/// The nearest aspect ratio; if several match, the nearest width.
std::optional<std::size_t> ChooseNearest(const std::vector<CreativeVariant>& variants, float target, float width, bool onSameSide)
{
    std::optional<std::size_t> chosen;
    // No real ratio is negative, so -1 stands for "nothing chosen yet", and `chosen` is read below
    // only once a match has set it.
    float best = -1;
    for (std::size_t i = 0; i < variants.size(); ++i)
    {
        const float ratio = variants[i].ratio;
        const bool matches = IsNear(ratio, target);
        const bool isSameSide = !onSameSide || (ratio >= 1 && target >= 1) || (ratio <= 1 && target <= 1);
        // With target 1.78 and width 1080, a ratio of 1.5 is taken first, then replaced by 1.78 at
        // width 720, then by 1.78 at width 1080. After a match, variants of other ratios no longer
        // count.
        const bool isBetter = IsNear(best, target)
                                  ? matches && std::abs(variants[i].width - width) < std::abs(variants[*chosen].width - width)
                                  : matches || (isSameSide && std::abs(ratio - target) < std::abs(best - target));
        if (!isBetter)
            continue;
        chosen = i;
        best = matches ? target : ratio;
    }
    return chosen;
}

/// The exact height that the ad will have, or else the first variant that fits when scaled.
std::optional<std::size_t> ChooseScreenAd(const std::vector<CreativeVariant>& variants, Vector2 screen, float height)
{
    std::optional<std::size_t> chosen;
    for (std::size_t i = 0; i < variants.size(); ++i)
        if (IsNear(variants[i].height, height))
        {
            // A variant of the right height that is too wide is passed over, since it wouldn't be
            // scaled.
            if (variants[i].width <= screen.x)
                return i;
        }
        else if (!chosen && height * variants[i].width <= screen.x * variants[i].height)
            chosen = i;
    return chosen;
}
}

std::optional<std::size_t> ChooseVariant(HXCrossPromoCreativeType type, const std::vector<CreativeVariant>& variants, Vector2 screen,
                                         float screenAdHeight)
{
    const float ratio = screen.y / screen.x;
    switch (type)
    {
    case fullscreen: return ChooseFullscreen(variants, screen);
    case rect: return ChooseNearest(variants, ratio, screen.x, true);
    // The ratio of a strip as wide as the screen and a tenth as high: 1080 x 1920 gives 0.178, a
    // strip of 1080 x 192.
    case banner: return ChooseNearest(variants, 0.1f * ratio, screen.x, false);
    default: return ChooseScreenAd(variants, screen, screen.y * screenAdHeight);
    }
}

Vector2 CreativeSize(const HXCrossPromoCreative& creative, Vector2 picture, Vector2 screen)
{
    const float ratio = picture.y / picture.x;
    const auto ofHeight = [=](float height) { return Vector2{height / ratio, height}; };
    const auto ofWidth = [=](float width) { return Vector2{width, width * ratio}; };
    switch (creative.Type)
    {
    // Full width unless that makes the banner higher than a tenth of the screen. On 1000 x 2000, a
    // 320 x 50 picture becomes 1000 x 156.
    case banner: return ratio * screen.x < 0.1f * screen.y ? ofWidth(screen.x) : ofHeight(0.1f * screen.y);
    case screen_ad: return ofHeight(creative.ScreenAdHeight * screen.y);
    // Both sides shrink by the same 0.75, so comparing with the full screen is enough. A square on
    // 1000 x 2000 becomes 750 x 750.
    case rect: return ratio * screen.x < screen.y ? ofWidth(0.75f * screen.x) : ofHeight(0.75f * screen.y);
    default: return screen;
    }
}

Vector2 CreativePlace(const HXCrossPromoCreative& creative, Vector2 size, Vector2 screen)
{
    if (creative.Type == banner)
        return {0, (size.y - screen.y) / 2};
    if (creative.Type != screen_ad || creative.Aligment == HXCrossPromoCreativeAligment::center)
        return {};
    // The ad begins at the screen's centre line and extends to its side: 400 pixels wide and
    // aligned right, its centre is at x 200.
    return {creative.Aligment == HXCrossPromoCreativeAligment::right ? size.x / 2 : -size.x / 2, 0};
}

Vector2 CloseSize(Vector2 screen) { return {0.1f * screen.x, 0.1f * screen.x}; }

/// On the corner of a box, otherwise in the corner of the screen.
Vector2 ClosePlace(const HXCrossPromoCreative& creative, Vector2 size, Vector2 screen)
{
    // Half the size is the upper right corner only because CreativePlace centres a `rect` on the
    // screen.
    if (creative.Type == rect)
        return size / 2;
    return (screen - CloseSize(screen)) / 2;
}
