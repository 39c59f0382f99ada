/*
 * Tests and cleans texts and reads typed values from text settings. The readers for flags and
 * numbers go through GetString, so a missing key reaches the parser as an empty text. The enum
 * templates in the header leave the lookup to FindEnum, which works on names and 64-bit numbers
 * and so needs no type parameter.
 */
#include "StringUtils.h"

#include "TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"

namespace HX::Utils
{
namespace
{
constexpr std::string_view whiteSpaces = " \n\t";
}

bool StringUtils::HasWhitespaces(std::string_view text) { return text.find_first_of(whiteSpaces) != text.npos; }

std::string StringUtils::RemoveWhitespaces(std::string_view text)
{
    std::string rest(text);
    std::erase_if(rest, [](char c) { return whiteSpaces.find(c) != whiteSpaces.npos; });
    return rest;
}

std::optional<std::string> StringUtils::TrimString(std::string_view text, std::string_view charsAtStart, std::string_view charsAtEnd)
{
    if (text.empty())
        return std::nullopt;
    // If all characters are to be trimmed, npos is cut to the text's size here, and npos + 1 below
    // wraps to 0, so the result is an empty text rather than none.
    text.remove_prefix(std::min(text.find_first_not_of(charsAtStart), text.size()));
    return std::string(text.substr(0, text.find_last_not_of(charsAtEnd) + 1));
}

std::string StringUtils::ChangeLinkPrefixes(std::string_view text)
{
    return engine::ReplaceAll(engine::ReplaceAll(engine::ReplaceAll(text, "http", "htpt"), "ftp", "fpt"), "www", "wuwu");
}

std::string StringUtils::GetString(const Dictionary& dictionary, const std::string& key)
{
    const auto found = dictionary.find(key);
    return found == dictionary.end() ? std::string() : found->second;
}

std::optional<bool> StringUtils::TryParseBool(const Dictionary& dictionary, const std::string& key)
{
    return engine::ParseBool(GetString(dictionary, key));
}

std::optional<float> StringUtils::TryParseFloat(const Dictionary& dictionary, const std::string& key)
{
    return engine::ParseFloat(GetString(dictionary, key));
}

std::optional<std::int64_t> StringUtils::FindEnum(const engine::EnumNames& names, std::string_view text)
{
    text = engine::Trim(text);
    if (const std::optional<std::int64_t> value = names.ValueOf(text, true))
        return value;
    const std::optional<int> number = engine::ParseInt(text);
    if (!number)
        TXSDK::Utils::TXLogger::Warning("HXStringUtils : TryGetEnum ERROR: \"" + std::string(text) + "\" is no " + names.fullName);
    // A number counts only if it has a name: with 0 to 2 defined, "7" gives none. That case isn't
    // logged, as the warning is for texts that aren't numbers.
    return number && !names.NameOf(*number).empty() ? std::optional<std::int64_t>(*number) : std::nullopt;
}
}
