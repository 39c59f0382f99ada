#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
/// An exact decimal number: a whole number of 96 bits, divided by a power of ten.
struct Decimal
{
    std::uint32_t low = 0;
    std::uint32_t middle = 0;
    std::uint32_t high = 0;
    std::uint32_t flags = 0; ///< the power of ten in bits 16 to 23, the sign in bit 31

    /// "-12.50"
    std::string Text() const;
    static std::optional<Decimal> Parse(std::string_view text);

    bool operator==(const Decimal&) const = default;
};
}
