/*
 * Searches, compares, splits and changes UTF-8 text. Whatever depends on letter case decodes whole
 * characters with TakeCharacter and maps them one by one in a fixed locale, while trimming,
 * splitting, replacing and FindWord work on bytes, which is enough because ASCII bytes never occur
 * inside a longer UTF-8 character. Functions that return a string_view point into the caller's
 * text, which must outlive the result.
 */
#include "Text.h"

#include "Unicode.h"

#include <algorithm>
#include <clocale>
#include <cwctype>

namespace engine
{
namespace
{
/// Knows the case of every letter, whatever the player's own language is.
const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);

constexpr std::string_view whiteSpace = " \t\r\n\v\f";

// Decodes, changes and encodes one character at a time. The result can differ from the text in its
// number of bytes, and each byte that isn't valid UTF-8 comes out as U+FFFD.
template <class Change>
std::string Changed(std::string_view text, Change change)
{
    std::string changed;
    changed.reserve(text.size());
    while (!text.empty())
        AppendCharacter(changed, change(TakeCharacter(text)));
    return changed;
}

// ASCII letters take the short way without the locale: 'A' is 0x41, and setting bit 32 gives 0x61,
// 'a'. One character becomes one character, so "ß" doesn't equal "ss".
char32_t Folded(char32_t c) { return c < 128 ? (c >= 'A' && c <= 'Z' ? c | 32 : c) : towlower_l(c, letters); }

/// How many bytes `what` takes up at the start of the text, ignoring case; npos if the text doesn't start with it.
std::size_t MatchIgnoringCase(std::string_view text, std::string_view what)
{
    const std::size_t before = text.size();
    while (!what.empty())
        if (text.empty() || Folded(TakeCharacter(text)) != Folded(TakeCharacter(what)))
            return std::string_view::npos;
    // Counts the bytes used up in the text, not those of `what`, since two forms of a letter can
    // differ in length. An empty `what` gives 0, which is a match.
    return before - text.size();
}

// Each byte of a non-ASCII character has its top bit set and counts as part of a word, so "é"
// doesn't end one; nor does non-ASCII punctuation.
bool IsWordByte(char c) { return c == '_' || (c & 0x80) || (c >= '0' && c <= '9') || ((c | 32) >= 'a' && (c | 32) <= 'z'); }

// Both ends belong to the range; a single character has the same first and last.
struct Range
{
    char32_t first;
    char32_t last;
};
constexpr Range numbers[] = {
    {0x30, 0x39},     {0xb2, 0xb3},     {0xb9, 0xb9},     {0xbc, 0xbe},     {0x660, 0x669},   {0x6f0, 0x6f9},   {0x7c0, 0x7c9},
    {0x966, 0x96f},   {0x9e6, 0x9ef},   {0x9f4, 0x9f9},   {0xa66, 0xa6f},   {0xae6, 0xaef},   {0xb66, 0xb6f},   {0xb72, 0xb77},
    {0xbe6, 0xbf2},   {0xc66, 0xc6f},   {0xc78, 0xc7e},   {0xce6, 0xcef},   {0xd58, 0xd5e},   {0xd66, 0xd78},   {0xde6, 0xdef},
    {0xe50, 0xe59},   {0xed0, 0xed9},   {0xf20, 0xf33},   {0x1040, 0x1049}, {0x1090, 0x1099}, {0x1369, 0x137c}, {0x16ee, 0x16f0},
    {0x17e0, 0x17e9}, {0x17f0, 0x17f9}, {0x1810, 0x1819}, {0x1946, 0x194f}, {0x19d0, 0x19da}, {0x1a80, 0x1a89}, {0x1a90, 0x1a99},
    {0x1b50, 0x1b59}, {0x1bb0, 0x1bb9}, {0x1c40, 0x1c49}, {0x1c50, 0x1c59}, {0x2070, 0x2070}, {0x2074, 0x2079}, {0x2080, 0x2089},
    {0x2150, 0x2182}, {0x2185, 0x2189}, {0x2460, 0x249b}, {0x24ea, 0x24ff}, {0x2776, 0x2793}, {0x2cfd, 0x2cfd}, {0x3007, 0x3007},
    {0x3021, 0x3029}, {0x3038, 0x303a}, {0x3192, 0x3195}, {0x3220, 0x3229}, {0x3248, 0x324f}, {0x3251, 0x325f}, {0x3280, 0x3289},
    {0x32b1, 0x32bf}, {0xa620, 0xa629}, {0xa6e6, 0xa6ef}, {0xa830, 0xa835}, {0xa8d0, 0xa8d9}, {0xa900, 0xa909}, {0xa9d0, 0xa9d9},
    {0xa9f0, 0xa9f9}, {0xaa50, 0xaa59}, {0xabf0, 0xabf9}, {0xff10, 0xff19}};
}

std::string Lower(std::string_view text)
{
    return Changed(text, [](char32_t c) { return char32_t(towlower_l(c, letters)); });
}

std::string Upper(std::string_view text)
{
    return Changed(text, [](char32_t c) { return char32_t(towupper_l(c, letters)); });
}

std::string_view Trim(std::string_view text)
{
    const std::size_t first = text.find_first_not_of(whiteSpace);
    // Once a first character is found, find_last_not_of is sure to find one as well.
    if (first == std::string_view::npos)
        return {};
    return text.substr(first, text.find_last_not_of(whiteSpace) - first + 1);
}

std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with)
{
    std::string replaced;
    // The search goes on behind each match, so inserted text isn't replaced again: "aaa" with "aa"
    // replaced by "b" gives "ba". An empty `what` would be found at 0 forever, so it leaves the
    // text as it is.
    for (std::size_t at; !what.empty() && (at = text.find(what)) != std::string_view::npos; text.remove_prefix(at + what.size()))
        replaced.append(text.substr(0, at)).append(with);
    return replaced.append(text);
}

std::vector<std::string_view> Split(std::string_view text, char separator)
{
    std::vector<std::string_view> parts;
    for (std::size_t at; (at = text.find(separator)) != std::string_view::npos; text.remove_prefix(at + 1))
        parts.push_back(text.substr(0, at));
    // The rest is added even if it is empty: "a," gives "a" and "", and an empty text gives one
    // empty part.
    parts.push_back(text);
    return parts;
}

std::vector<std::string_view> SplitWords(std::string_view text)
{
    std::vector<std::string_view> words;
    for (std::size_t end, at = text.find_first_not_of(whiteSpace); at != std::string_view::npos;
         at = text.find_first_not_of(whiteSpace, end))
    {
        // The last word may have no white space behind it; min then turns npos into the end of the
        // text.
        end = std::min(text.find_first_of(whiteSpace, at), text.size());
        words.push_back(text.substr(at, end - at));
    }
    return words;
}

// `b` must match and also use up all of `a`. A failed match gives npos, which is no possible size.
bool EqualIgnoringCase(std::string_view a, std::string_view b) { return MatchIgnoringCase(a, b) == a.size(); }

std::size_t FindIgnoringCase(std::string_view text, std::string_view what, std::size_t from)
{
    // Skips positions that already differ in the first letter. Non-ASCII letters need the full comparison.
    const auto small = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    const char first = what.empty() ? 0 : small(what[0]);
    // Position text.size() is included so that an empty `what` is found at `from` even at the very
    // end. For it, `first` is 0, which turns the skipping off.
    for (std::size_t at = from; at <= text.size(); ++at)
        if (first > 0 && at < text.size() && text[at] >= 0 && small(text[at]) != first)
            continue;
        else if (MatchIgnoringCase(text.substr(at), what) != std::string_view::npos)
            return at;
    return std::string_view::npos;
}

bool ContainsIgnoringCase(std::string_view text, std::string_view what) { return FindIgnoringCase(text, what) != std::string_view::npos; }

std::size_t FindWord(std::string_view text, std::string_view word, std::size_t from)
{
    if (word.empty())
        return std::string_view::npos;
    for (std::size_t at = text.find(word, from); at != std::string_view::npos; at = text.find(word, at + 1))
    {
        const std::size_t end = at + word.size();
        const bool letterBefore = at > 0 && IsWordByte(text[at - 1]);
        const bool letterAfter = end < text.size() && IsWordByte(text[end]);
        // Both ends must lie between a word byte and something else. "car" isn't found at 1 in
        // "scar car", where "s" precedes it, but at 5. For a word that begins with a sign this
        // works the other way round: "-x" is found in "a-x", but not in "a -x".
        if (letterBefore != IsWordByte(text[at]) && letterAfter != IsWordByte(text[end - 1]))
            return at;
    }
    return std::string_view::npos;
}

int CompareNames(std::string_view a, std::string_view b)
{
    // Remembers the first difference in case, which counts only if nothing else differs: "bus"
    // comes before "Bus", but "Bus" before "bus 2", because the shorter name goes first.
    int tie = 0;
    while (!a.empty() && !b.empty())
    {
        const char32_t x = TakeCharacter(a), y = TakeCharacter(b);
        if (x == y)
            continue;
        if (Folded(x) != Folded(y))
            return Folded(x) < Folded(y) ? -1 : 1;
        if (tie == 0)
            tie = x == Folded(x) ? -1 : 1;
    }
    return a.empty() && b.empty() ? tie : a.empty() ? -1 : 1;
}

std::string Format(std::string_view pattern, const std::vector<std::string>& texts)
{
    std::string result;
    for (std::size_t i = 0; i < pattern.size(); ++i)
    {
        const char c = pattern[i];
        // Skips the first of two equal braces; the second is then added below, so "{{0}}" becomes
        // "{0}".
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c)
            ++i;
        else if (c == '{')
        {
            std::size_t index = 0, end = i + 1;
            // Stops as soon as the index is too large, so that a long row of digits can't overflow
            // it. With two texts, "{12}" reads 12, fails the check below and is copied unchanged.
            for (; end < pattern.size() && pattern[end] >= '0' && pattern[end] <= '9' && index < texts.size(); ++end)
                index = index * 10 + (pattern[end] - '0');
            if (end > i + 1 && end < pattern.size() && pattern[end] == '}' && index < texts.size())
            {
                // The text is added as it is, so braces in it aren't taken for placeholders.
                result.append(texts[index]);
                i = end;
                continue;
            }
        }
        result.push_back(c);
    }
    return result;
}

bool BeginsWithNumber(std::string_view text)
{
    // TakeCharacter reads the first byte without asking, so there must be one.
    if (text.empty())
        return false;
    const char32_t first = TakeCharacter(text);
    return std::any_of(std::begin(numbers), std::end(numbers), [=](Range r) { return first >= r.first && first <= r.last; });
}
}
