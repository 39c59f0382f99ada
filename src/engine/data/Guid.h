#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
/// A new random GUID as text, such as "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string NewGuid();

/// A GUID as 16 bytes, as stored files contain it: the first three fields are little-endian.
struct Guid
{
    std::array<std::uint8_t, 16> bytes{};

    /// "0f8fad5b-d9cb-469f-a165-70867728950e"
    std::string Text() const;
    static std::optional<Guid> Parse(std::string_view text);

    bool operator==(const Guid&) const = default;
};
}
