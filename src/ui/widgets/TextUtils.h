/*
 * Turns times and numbers into text for display and adjusts the case of letters. The functions are
 * static and keep no state between calls.
 */
#pragma once

#include "engine/object/EnumNames.h"

#include <string>

namespace Trevalo
{
enum class TextDisplayMode
{
    Default = 0,
    Uppercase = 1,
    Lowercase = 2,
};
void Describe(engine::Names<TextDisplayMode>& names);

class TextUtils
{
public:
    /// "1:15.50". Whole hours are dropped.
    static std::string TimeFormater(float seconds);
    /// "1:04", in whole seconds.
    static std::string ClockFormater(float seconds);
    /// "1,000": the nearest whole number.
    static std::string IntFormater(float value);
    // Default returns the text as it is.
    static std::string ApplyDisplayMode(const std::string& text, TextDisplayMode mode);
    static std::string CurrencyFormater(const std::string& text) { return text; }
};
}
