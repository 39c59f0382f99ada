#pragma once

#include <string>
#include <string_view>

namespace Trevalo
{
/// The text of a tuning: lines of key=value below [section] headers. "#" begins a comment.
class SetupText
{
public:
    std::string text;

    bool HasSection(std::string_view section) const { return FindSection(section) != std::string::npos; }
    /// As it stands behind the "=", untrimmed; empty when there is none. A key that its section lacks is taken from a later
    /// section that has it. A line without "=" comes whole, from two characters before the key.
    std::string LoadValue(std::string_view key, std::string_view section) const;
    /// Replaces the value, or adds the key at the section's end, or the section at the text's end. Comments stay.
    void SaveValue(std::string_view key, std::string_view value, std::string_view section);

private:
    std::size_t FindSection(std::string_view section) const { return text.find("[" + std::string(section) + "]"); }
};
}
