#pragma once

#include <array>
#include <compare>
#include <optional>
#include <string>
#include <string_view>

/// "2.89" or "2.89.2": two to four numbers. A missing number counts as lower than 0.
struct VersionNumber
{
    std::array<int, 4> parts{0, 0, -1, -1};

    static std::optional<VersionNumber> Parse(std::string_view text);
    std::string Text() const;

    auto operator<=>(const VersionNumber&) const = default;
};
