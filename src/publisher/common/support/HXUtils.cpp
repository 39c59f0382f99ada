#include "HXUtils.h"

#include "DeviceInfo.h"
#include "ServiceRandom.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <cmath>

namespace TXSDK::Utils
{
using engine::Screen;

int HXUtils::GetPixelWidth(float screenWidthPortion) { return int(Screen::Current().Size().x * screenWidthPortion); }
int HXUtils::GetPixelHeight(float screenHeightPortion) { return int(Screen::Current().Size().y * screenHeightPortion); }
bool HXUtils::IsLandscape() { return Screen::Current().width > Screen::Current().height; }
int HXUtils::GetVerticalScrollbarThumbOptimalHeight() { return GetPixelHeight(IsLandscape() ? 0.09f : 0.06f); }
bool HXUtils::IsHDScreen() { return std::min(Screen::Current().width, Screen::Current().height) > 768; }

engine::Rect HXUtils::MakeRect(float posXFactor, float posYFactor, float widthFactor, float heightFactor, bool noRoundToInt)
{
    const engine::Vector2 size = Screen::Current().Size();
    const engine::Rect exact{size.x * posXFactor, size.y * posYFactor, size.x * widthFactor, size.y * heightFactor};
    return noRoundToInt ? exact : engine::Rect{std::trunc(exact.x), std::trunc(exact.y), exact.width, exact.height};
}

std::string HXUtils::RandomString(int length)
{
    static constexpr std::string_view characters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    std::string text(std::max(length, 0), ' ');
    for (char& character : text)
        character = characters[ServiceRandom().Int(0, int(characters.size()))];
    return text;
}

float HXUtils::RoundFloat(float number, int decimalPlaces)
{
    const float factor = std::pow(10.0f, float(std::max(decimalPlaces, 0)));
    return std::nearbyint(number * factor) / factor;
}

std::string HXUtils::GetProvidersDataFilePath(Enums::PlatformEnum plistPlatform)
{
    using enum Enums::PlatformEnum;
    const char* platform = plistPlatform == IOS       ? "ios"
                           : plistPlatform == Android ? "android"
                           : plistPlatform == Amazon  ? "amazon"
                                                      : "editor";
    return std::string("Hubrex/common/hx_") + platform + "_providers_data";
}

std::shared_ptr<engine::Texture> HXUtils::CreateColorTexture(const engine::Color& color, float opacity, int width, int height)
{
    const auto texture = std::make_shared<engine::Texture>(width, height);
    texture->Fill({color.r, color.g, color.b, opacity});
    texture->Apply();
    return texture;
}

engine::GuiStyle HXUtils::CreateBackgroundBoxStyle(const engine::Color& color, float opacity)
{
    engine::GuiStyle style = engine::Gui::Current().Skin()->box;
    style.background = style.onBackground = CreateColorTexture(color, opacity);
    return style;
}

engine::GuiStyle HXUtils::CreateStyle(const engine::GuiStyle& baseStyle, int fontSize, bool wordWrap)
{
    engine::GuiStyle style = baseStyle;
    style.fontSize = fontSize;
    style.wordWrap = wordWrap;
    return style;
}

engine::GuiStyle HXUtils::CreateStyle(const engine::GuiStyle& baseStyle)
{
    return CreateStyle(baseStyle, Device::DeviceInfo::GetFontSizeForGUI());
}

engine::GuiStyle HXUtils::CreateStyle(const engine::GuiStyle& baseStyle, const engine::Color& textColor,
                                      std::optional<engine::Anchor> textAlignment)
{
    engine::GuiStyle style = CreateStyle(baseStyle);
    style.textColor = textColor;
    style.alignment = textAlignment.value_or(baseStyle.alignment);
    return style;
}

engine::GuiStyle HXUtils::CreateStyle(const engine::GuiStyle& baseStyle, const engine::Color& bkgColor, const engine::Color& textColor,
                                      engine::Anchor textAlignment)
{
    engine::GuiStyle style = CreateStyle(baseStyle, textColor, textAlignment);
    style.background = style.onBackground = CreateColorTexture(bkgColor);
    return style;
}

engine::GuiStyle HXUtils::CreateStyle(const engine::GuiStyle& baseStyle, const engine::Color& bkgColor, float opacity,
                                      const engine::Color& textColor, int fontSize)
{
    engine::GuiStyle style = CreateStyle(baseStyle, fontSize);
    style.background = style.onBackground = CreateColorTexture(bkgColor, opacity);
    style.textColor = textColor;
    return style;
}

engine::GuiStyle HXUtils::CreateStyle(const engine::Color& bkgColor, float opacity, const engine::Color& textColor, int fontSize,
                                      engine::Anchor alignment)
{
    return {.background = CreateColorTexture(bkgColor, opacity), .textColor = textColor, .alignment = alignment, .fontSize = fontSize};
}
}
