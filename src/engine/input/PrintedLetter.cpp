/*
 * Replaces key marks in a text by what the player's keyboard layout has at that position: on a
 * French keyboard, "{W}" becomes "Z".
 */
#include "PrintedLetter.h"

#include <SDL_keyboard.h>

namespace engine
{
namespace
{
bool IsLetter(char c) { return c >= 'A' && c <= 'Z'; }
}

char PrintedLetter(std::int32_t code, char english)
{
    // SDL's codes for letters are lower case.
    if (code >= 'a' && code <= 'z')
        return char(code - 'a' + 'A');
    // Other printable ASCII characters are shown as they are.
    return code > ' ' && code < 0x7f ? char(code) : english;
}

std::string WithPrintedLetters(const std::string& text)
{
    std::string shown;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == '{' && i + 2 < text.size() && IsLetter(text[i + 1]) && text[i + 2] == '}')
        {
            const char letter = text[i + 1];
            shown += PrintedLetter(SDL_GetKeyFromScancode(SDL_Scancode(SDL_SCANCODE_A + letter - 'A')), letter);
            i += 2;
        }
        else
            shown += text[i];
    return shown;
}
}
