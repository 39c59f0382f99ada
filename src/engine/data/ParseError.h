#pragma once

#include <string>
#include <string_view>

namespace engine
{
/// Where and why a text can't be read.
struct ParseError
{
    ParseError() = default;
    ParseError(std::string message, std::string_view text, std::size_t position);

    /// "line 3, column 12: …"
    std::string Text() const;

    std::string message;
    int line = 0; ///< from 1
    int column = 0;
};
}
