/*
 * Converts between decimal text and a 96-bit whole number with a count of decimals, so "12.50"
 * becomes 1250 with 2 decimals. Trailing zeros survive the round trip, so the memberwise
 * comparison tells 1.5 from 1.50.
 */
#include "Decimal.h"

#include <algorithm>

namespace engine
{
namespace
{
using Wide = unsigned __int128;
constexpr std::uint32_t negative = 0x80000000;
constexpr int mostDecimals = 28;
}

std::string Decimal::Text() const
{
    const std::size_t decimals = flags >> 16 & 0xFF;
    std::string text; // backwards
    // The second condition pads with zeros until a digit stands before the point: 5 with 2
    // decimals builds "50.0", reversed "0.05".
    for (Wide rest = Wide(high) << 64 | Wide(middle) << 32 | low; rest || text.size() <= decimals; rest /= 10)
    {
        if (decimals && text.size() == decimals)
            text += '.';
        text += char('0' + int(rest % 10));
    }
    if (flags & negative)
        text += '-';
    std::reverse(text.begin(), text.end());
    return text;
}

std::optional<Decimal> Decimal::Parse(std::string_view text)
{
    const bool isNegative = text.starts_with('-');
    if (isNegative)
        text.remove_prefix(1);
    Wide value = 0;
    int digits = 0;
    int decimals = -1; // no decimal point yet
    for (const char c : text)
    {
        if (c == '.' && decimals < 0)
            decimals = 0;
        else if (c >= '0' && c <= '9')
        {
            value = value * 10 + (c - '0');
            ++digits;
            decimals += decimals >= 0;
        }
        else
            return std::nullopt;
        // Checking after each character keeps the value below 2^96 before the next multiplication,
        // which therefore can't overflow 128 bits.
        if (value >> 96 || decimals > mostDecimals)
            return std::nullopt;
    }
    if (!digits)
        return std::nullopt;
    return Decimal{std::uint32_t(value), std::uint32_t(value >> 32), std::uint32_t(value >> 64),
                   std::uint32_t(std::max(decimals, 0)) << 16 | (isNegative ? negative : 0)};
}
}
