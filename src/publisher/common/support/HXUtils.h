#pragma once

#include "PlatformEnum.h"
#include "engine/data/DateTime.h"
#include "engine/gui/GuiSkin.h"
#include "engine/math/Rect.h"

#include <optional>
#include <string>

namespace TXSDK::Utils
{
/// Small helpers of the SDK's own screens.
class HXUtils
{
public:
    // Convert fractions of the screen to pixels. Positions are truncated to whole pixels.
    static int GetPixelWidth(float screenWidthPortion);
    static int GetPixelHeight(float screenHeightPortion);
    static engine::Rect MakeRect(float posXFactor, float posYFactor, float widthFactor, float heightFactor, bool noRoundToInt = false);
    static bool IsLandscape();
    /// For long lists: large enough for a finger.
    static int GetVerticalScrollbarThumbOptimalHeight();
    static bool IsHDScreen();

    /// Letters and digits.
    static std::string RandomString(int length);
    /// Rounds halves to the even neighbour.
    static float RoundFloat(float number, int decimalPlaces);
    static void PrefStoreSetDate(const std::string& key, const engine::DateTime& date);
    static engine::DateTime PrefStoreGetDate(const std::string& key, const engine::DateTime& defaultDate);

    /// The resource with the list of ad providers.
    static std::string GetProvidersDataFilePath(Enums::PlatformEnum plistPlatform);

    /// Ignores the colour's own alpha.
    static std::shared_ptr<engine::Texture> CreateColorTexture(const engine::Color& color, float opacity = 1, int width = 1,
                                                               int height = 1);
    static engine::GuiStyle CreateBackgroundBoxStyle(const engine::Color& color, float opacity);
    static engine::GuiStyle CreateStyle(const engine::GuiStyle& baseStyle, int fontSize, bool wordWrap = true);
    // With the device's font size.
    static engine::GuiStyle CreateStyle(const engine::GuiStyle& baseStyle);
    static engine::GuiStyle CreateStyle(const engine::GuiStyle& baseStyle, const engine::Color& textColor,
                                        std::optional<engine::Anchor> textAlignment = {});
    static engine::GuiStyle CreateStyle(const engine::GuiStyle& baseStyle, const engine::Color& bkgColor, const engine::Color& textColor,
                                        engine::Anchor textAlignment);
    // With a font size of their own.
    static engine::GuiStyle CreateStyle(const engine::GuiStyle& baseStyle, const engine::Color& bkgColor, float opacity,
                                        const engine::Color& textColor, int fontSize);
    static engine::GuiStyle CreateStyle(const engine::Color& bkgColor, float opacity, const engine::Color& textColor, int fontSize,
                                        engine::Anchor alignment);
};
}
