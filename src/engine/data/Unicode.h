#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
/// Takes one character off the text, which must not be empty. Broken UTF-8 gives U+FFFD, byte by byte.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

/// The text without the byte order mark that some editors put in front.
std::string_view WithoutMark(std::string_view text);

/// How many UTF-16 units the UTF-8 text needs.
std::size_t Utf16Length(std::string_view text);

/// Little-endian, without a byte order mark.
std::vector<std::byte> ToUtf16(std::string_view text);
/// Unpaired surrogates and an odd last byte become U+FFFD.
std::string FromUtf16(std::span<const std::byte> bytes);
}
