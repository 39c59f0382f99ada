/*
 * Turns compiler-spelled names into dotted ones, and keeps an enumeration's names in a list sorted
 * by value that is searched from the front in both directions.
 */
#include "EnumNames.h"

#include <algorithm>
#include <strings.h>

namespace engine
{
// "A::(anonymous namespace)::B" becomes "A.B": the unnamed part goes together with its own "::",
// so no empty segment is left.
std::string DottedName(std::string_view compilerName)
{
    constexpr std::string_view unnamed = "(anonymous namespace)::";
    std::string name;
    for (std::size_t i = 0; i < compilerName.size();)
        if (compilerName.substr(i).starts_with(unnamed))
            i += unnamed.size();
        else if (compilerName.substr(i).starts_with("::"))
        {
            name += '.';
            i += 2;
        }
        else
            name += compilerName[i++];
    return name;
}

void EnumNames::Add(std::string_view name, std::int64_t value)
{
    // An equal value goes after those already there, so the first name added is the one NameOf
    // returns.
    const auto after = [](std::int64_t v, const Entry& entry) { return v < entry.value; };
    entries.insert(std::upper_bound(entries.begin(), entries.end(), value, after), {name, value});
}

std::string_view EnumNames::NameOf(std::int64_t value) const
{
    for (const Entry& entry : entries)
        if (entry.value == value)
            return entry.name;
    return {};
}

std::optional<std::int64_t> EnumNames::ValueOf(std::string_view name, bool ignoreCase) const
{
    // The sizes must match first, as strncasecmp alone would accept a mere prefix.
    for (const Entry& entry : entries)
        if (entry.name == name ||
            (ignoreCase && entry.name.size() == name.size() && !strncasecmp(entry.name.data(), name.data(), name.size())))
            return entry.value;
    return std::nullopt;
}
}
