#pragma once

#include <cstdint>
#include <string>

namespace engine
{
/// Replaces "{W}", which names a key by its position on an English keyboard, by the letter that is printed on the player's key.
std::string WithPrintedLetters(const std::string& text);
/// Takes SDL's key code. For a key with a non-Latin letter, gives the English one, which is printed on it, too.
char PrintedLetter(std::int32_t code, char english);
}
