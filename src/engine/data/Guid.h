#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
/// A new name that nothing else in the world has, such as "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string NewGuid();

/// Such a name as 16 bytes, as records store it: the first three fields low byte first.
struct Guid
{
    std::array<std::uint8_t, 16> bytes{};

    /// "0f8fad5b-d9cb-469f-a165-70867728950e"
    std::string Text() const;
    static std::optional<Guid> Parse(std::string_view text);

    bool operator==(const Guid&) const = default;
};
}
