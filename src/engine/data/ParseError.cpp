/*
 * Turns a byte position in a text into a line and a column, both counted from 1, for use in
 * messages.
 */
#include "ParseError.h"

#include <algorithm>

namespace engine
{
ParseError::ParseError(std::string message, std::string_view text, std::size_t position) : message(std::move(message))
{
    const std::string_view before = text.substr(0, std::min(position, text.size()));
    line = int(std::count(before.begin(), before.end(), '\n')) + 1;
    // On the first line rfind gives npos, and adding 1 wraps it to 0. In "ab\ncd", position 4
    // gives 4 - 3 + 1 = column 2, counted in bytes.
    column = int(before.size() - (before.rfind('\n') + 1)) + 1;
}

std::string ParseError::Text() const { return "line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + message; }
}
