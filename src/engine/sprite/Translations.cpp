/*
 * Looks up the text to show in a table that is read once, on construction. Numbers are taken out
 * of a text before the lookup and put into the replacement afterwards, so one entry serves for all
 * values.
 */
#include "Translations.h"

#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/object/World.h"

#include <algorithm>
#include <vector>

namespace engine
{
namespace
{
bool IsDigit(char c) { return c >= '0' && c <= '9'; }

bool IsEnglish(std::string_view text)
{
    // Only ASCII counts as English, so a single accented letter is enough to fail.
    return std::ranges::all_of(text, [](unsigned char c) { return c < 0x80; });
}

/// Replaces each number by "#", and collects the numbers.
std::string TakeNumbers(std::string_view text, std::vector<std::string>& numbers)
{
    std::string pattern;
    for (std::size_t i = 0; i < text.size();)
    {
        std::size_t end = i;
        // A point belongs to a number only between digits: "3.5/10." becomes "#/#." with the
        // numbers 3.5 and 10.
        while (end < text.size() &&
               (IsDigit(text[end]) || (end > i && text[end] == '.' && end + 1 < text.size() && IsDigit(text[end + 1]))))
            ++end;
        if (end == i)
        {
            pattern += text[i++];
            continue;
        }
        numbers.emplace_back(text.substr(i, end - i));
        pattern += '#';
        i = end;
    }
    return pattern;
}
}

Translations::Translations()
{
    const std::shared_ptr<std::string> text = Resources().Load<std::string>("texts");
    // Without the file the table stays empty and texts are shown as they are.
    const Json texts = text ? Json::ParseWithComments(*text) : Json();
    for (const auto& [chinese, shown] : texts.AllMembers())
        english[chinese] = shown.Text();
}

Translations& Translations::Current() { return World::Current().Get<Translations>(); }

std::string Translations::Shown(const std::string& text) const
{
    // Plain ASCII texts go on to the lookup even on a Chinese system, since abbreviations are
    // replaced there too.
    if (Machine().language == "Chinese" && !IsEnglish(text))
        return text;
    std::vector<std::string> numbers;
    const auto found = english.find(TakeNumbers(text, numbers));
    if (found == english.end())
        return text;
    std::string shown;
    std::size_t next = 0;
    for (const char c : found->second)
        c == '#' && next < numbers.size() ? void(shown += numbers[next++]) : shown.push_back(c);
    return shown;
}
}
