#include "TextUtils.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"

#include <cmath>
#include <cstdio>

namespace Trevalo
{
void Describe(engine::Names<TextDisplayMode>& names)
{
    names.Add<TextDisplayMode::Default, TextDisplayMode::Uppercase, TextDisplayMode::Lowercase>();
}

std::string TextUtils::TimeFormater(float seconds)
{
    // Rounding to milliseconds first keeps float error out of the digits: 0.29f is slightly less
    // than 0.29 but still gives 29 hundredths.
    const long long milliseconds = std::llround(double(seconds) * 1000);
    const long long positive = std::abs(milliseconds);
    char text[32];
    // 75.5 s is 75500 ms: 1 minute, 15 seconds, 50 hundredths. The sign is printed apart, as the
    // digits come from the absolute value.
    std::snprintf(text, sizeof text, "%s%lld:%02lld.%02lld", milliseconds < 0 ? "-" : "", positive / 60000 % 60, positive / 1000 % 60,
                  positive % 1000 / 10);
    return text;
}

std::string TextUtils::ClockFormater(float seconds)
{
    // Cuts off the fraction: 64.9 gives "1:04". Minutes run past 59, so 3700 gives "61:40".
    const int whole = int(seconds);
    return std::to_string(whole / 60) + (whole % 60 < 10 ? ":0" : ":") + std::to_string(whole % 60);
}

std::string TextUtils::IntFormater(float value) { return engine::ToGroupedText(std::llrint(double(value))); }

std::string TextUtils::ApplyDisplayMode(const std::string& text, TextDisplayMode mode)
{
    return mode == TextDisplayMode::Uppercase ? engine::Upper(text) : mode == TextDisplayMode::Lowercase ? engine::Lower(text) : text;
}
}
