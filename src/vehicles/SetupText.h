#pragma once

#include <string>
#include <string_view>

namespace Trevalo
{
/// The text of a vehicle's setup: lines of key=value below [section] headers. "#" begins a comment.
class SetupText
{
public:
    std::string text;

    bool HasSection(std::string_view section) const { return FindSection(section) != std::string::npos; }
    /// The text after the "=", untrimmed; empty if there is none. If the section lacks the key, a later section that has it is used. A line
    /// without "=" is returned whole, from two characters before the key.
    std::string LoadValue(std::string_view key, std::string_view section) const;
    /// Replaces the value. A missing key is added at the section's end, a missing section at the text's end. Comments stay.
    void SaveValue(std::string_view key, std::string_view value, std::string_view section);

private:
    std::size_t FindSection(std::string_view section) const { return text.find("[" + std::string(section) + "]"); }
};
}
