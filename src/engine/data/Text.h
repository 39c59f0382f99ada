#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
/// All texts are UTF-8.

std::string Lower(std::string_view text);
std::string Upper(std::string_view text);

std::string_view Trim(std::string_view text);
std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with);

/// Every part, empty ones too.
std::vector<std::string_view> Split(std::string_view text, char separator);
/// Splits at runs of white space; no part is empty.
std::vector<std::string_view> SplitWords(std::string_view text);

bool EqualIgnoringCase(std::string_view a, std::string_view b);
/// npos when it isn't there.
std::size_t FindIgnoringCase(std::string_view text, std::string_view what, std::size_t from = 0);
bool ContainsIgnoringCase(std::string_view text, std::string_view what);
/// Finds a whole word: letters, digits and "_" belong together.
std::size_t FindWord(std::string_view text, std::string_view word, std::size_t from = 0);

/// The order in which people expect names: case decides only between names that are otherwise the same, lower first.
/// Negative, zero or positive.
int CompareNames(std::string_view a, std::string_view b);
struct NameOrder
{
    bool operator()(std::string_view a, std::string_view b) const { return CompareNames(a, b) < 0; }
};

/// Replaces {0}, {1}, … by the texts; {{ and }} stand for braces. A placeholder without a text stays as it is.
std::string Format(std::string_view pattern, const std::vector<std::string>& texts);

/// Whether the text begins with a number of any script, such as 7, ² or ½.
bool BeginsWithNumber(std::string_view text);
}
