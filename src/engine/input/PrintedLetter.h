#pragma once

#include <cstdint>
#include <string>

namespace engine
{
/// Puts what is printed on the player's keys for "{W}", which names a key by its place on an English keyboard.
std::string WithPrintedLetters(const std::string& text);
/// By what the system calls the key. Keyboards of other scripts have the English letters, too.
char PrintedLetter(std::int32_t code, char english);
}
