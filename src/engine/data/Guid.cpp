/*
 * Creates random GUIDs as text and converts between text and the 16 stored bytes. Text and Parse
 * share one byte order table and one rule for the dashes, so each undoes the other.
 */
#include "Guid.h"

#include <charconv>
#include <random>

namespace engine
{
namespace
{
/// Which byte each pair of digits stands for.
constexpr int order[16] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};
constexpr bool HasDashBefore(int pair) { return pair == 4 || pair == 6 || pair == 8 || pair == 10; }
}

std::string NewGuid()
{
    std::random_device device;
    std::string guid = "xxxxxxxx-xxxx-4xxx-vxxx-xxxxxxxxxxxx"; // 4: version (random); v: variant, 8 to b
    // The dashes and the version digit 4 stay as they are. For v, 8 | 0 to 3 gives 8, 9, a or b.
    for (char& c : guid)
        if (c == 'x' || c == 'v')
            c = "0123456789abcdef"[c == 'x' ? device() & 15 : 8 | (device() & 3)];
    return guid;
}

std::string Guid::Text() const
{
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (int i = 0; i < 16; ++i)
    {
        if (HasDashBefore(i))
            text += '-';
        text += digits[bytes[order[i]] >> 4];
        text += digits[bytes[order[i]] & 15];
    }
    return text;
}

std::optional<Guid> Guid::Parse(std::string_view text)
{
    if (text.size() != 36)
        return std::nullopt;
    Guid guid;
    const char* at = text.data();
    for (int i = 0; i < 16; ++i, at += 2)
    {
        // Moves past a character only where a dash is due. The length check above guarantees that
        // 32 digits and 4 dashes fit exactly.
        if (HasDashBefore(i) && *at++ != '-')
            return std::nullopt;
        // Both characters must be digits: "1g" stops after one and is refused.
        if (std::from_chars(at, at + 2, guid.bytes[order[i]], 16).ptr != at + 2)
            return std::nullopt;
    }
    return guid;
}
}
