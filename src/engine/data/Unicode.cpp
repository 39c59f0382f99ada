/*
 * Converts between UTF-8, single characters and UTF-16 with the low byte first. TakeCharacter and
 * AppendCharacter do the UTF-8 work for the other conversions. Input that can't be decoded doesn't
 * stop a conversion but becomes U+FFFD.
 */
#include "Unicode.h"

namespace engine
{
namespace
{
constexpr char32_t replacement = 0xfffd;
constexpr char32_t mostInOneUnit = 0xffff;

bool IsHighHalf(char32_t unit) { return unit >= 0xd800 && unit < 0xdc00; }
bool IsLowHalf(char32_t unit) { return unit >= 0xdc00 && unit < 0xe000; }
}

// The text must not be empty. At least one byte is removed, so loops that run until the text is
// empty do end. After an error it is exactly one, and the next byte is tried as a new start: a
// cut-off E2 82 gives two replacements.
char32_t TakeCharacter(std::string_view& text)
{
    const unsigned char first = text[0];
    const std::size_t length = first < 0x80 ? 1 : first >= 0xf0 ? 4 : first >= 0xe0 ? 3 : 2;
    static constexpr unsigned char masks[] = {0, 0x7f, 0x1f, 0x0f, 0x07};
    // The smallest character that needs each length. Longer spellings are refused: E0 80 AF would
    // give 0x2f, which is below 0x800.
    static constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    char32_t character = first & masks[length];
    bool valid = first < 0x80 || (first >= 0xc2 && first < 0xf5 && text.size() >= length);
    for (std::size_t i = 1; valid && i < length; ++i)
    {
        valid = (text[i] & 0xc0) == 0x80;
        character = character << 6 | (text[i] & 0x3f);
    }
    valid = valid && character >= least[length] && character <= 0x10ffff && !IsHighHalf(character) && !IsLowHalf(character);
    text.remove_prefix(valid ? length : 1);
    return valid ? character : replacement;
}

// Encodes whatever it gets, so callers must keep out surrogate halves and values above 0x10ffff.
// For 0xe9, `more` is 1, and the bytes are 0xc0 | 3 = C3 and 0x80 | 0x29 = A9.
void AppendCharacter(std::string& text, char32_t character)
{
    if (character < 0x80)
        return text.push_back(char(character));
    const int more = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    static constexpr unsigned char marks[] = {0, 0xc0, 0xe0, 0xf0};
    text.push_back(char(marks[more] | character >> (6 * more)));
    for (int i = more - 1; i >= 0; --i)
        text.push_back(char(0x80 | (character >> (6 * i) & 0x3f)));
}

std::string_view WithoutMark(std::string_view text)
{
    constexpr std::string_view mark = "\xef\xbb\xbf";
    return text.starts_with(mark) ? text.substr(mark.size()) : text;
}

std::size_t Utf16Length(std::string_view text)
{
    std::size_t length = 0;
    while (!text.empty())
        length += TakeCharacter(text) > mostInOneUnit ? 2 : 1;
    return length;
}

std::vector<std::byte> ToUtf16(std::string_view text)
{
    std::vector<std::byte> bytes;
    // Enough in every case: one byte becomes at most one unit of two bytes, and four bytes become
    // two units.
    bytes.reserve(text.size() * 2);
    const auto append = [&](char32_t unit) {
        bytes.push_back(std::byte(unit & 255));
        bytes.push_back(std::byte(unit >> 8));
    };
    while (!text.empty())
    {
        const char32_t character = TakeCharacter(text);
        if (character <= mostInOneUnit)
        {
            append(character);
            continue;
        }
        // U+1F600 minus 0x10000 is 0xF600; shifted by 10 that is 0x3D, which gives D83D. The low
        // ten bits, 0x200, give DE00; the subtraction doesn't touch them.
        append(0xd800 | (character - 0x10000) >> 10);
        append(0xdc00 | (character & 0x3ff));
    }
    return bytes;
}

std::string FromUtf16(std::span<const std::byte> bytes)
{
    std::string text;
    text.reserve(bytes.size() / 2);
    const auto unitAt = [&](std::size_t i) { return char32_t(bytes[i]) | char32_t(bytes[i + 1]) << 8; };
    std::size_t i = 0;
    for (; i + 1 < bytes.size(); i += 2)
    {
        char32_t unit = unitAt(i);
        // The check against i + 3 makes sure that the second unit is complete before it is read.
        if (IsHighHalf(unit) && i + 3 < bytes.size() && IsLowHalf(unitAt(i + 2)))
        {
            unit = 0x10000 + ((unit & 0x3ff) << 10 | (unitAt(i + 2) & 0x3ff));
            i += 2;
        }
        // A half without its partner can't be written as UTF-8.
        AppendCharacter(text, IsHighHalf(unit) || IsLowHalf(unit) ? replacement : unit);
    }
    // An odd number of bytes leaves half a unit at the end.
    if (i < bytes.size())
        AppendCharacter(text, replacement);
    return text;
}
}
