#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
struct Rect;
struct Vector2;
struct Vector3;

/// Numbers as text, always with a point as decimal mark. White space around a number and a sign are allowed.

enum class Groups
{
    Refuse,
    Allow, ///< "1,250,000"; the commas may stand anywhere between digits
};

/// None when it is no whole number or doesn't fit.
std::optional<int> ParseInt(std::string_view text, Groups groups = Groups::Refuse);
std::optional<std::int64_t> ParseLong(std::string_view text, Groups groups = Groups::Refuse);
/// Commas are taken for thousands separators and ignored: "0,5" is 5.
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
/// "True" and "False" in any case.
std::optional<bool> ParseBool(std::string_view text);

/// With at least this many digits: 7 with two is "07".
std::string LongToText(std::int64_t value, int digits);
template <std::integral T>
    requires(!std::same_as<T, bool>)
std::string ToText(T value, int digits = 1)
{
    return LongToText(value, digits);
}
/// "True" or "False".
template <std::same_as<bool> T>
std::string ToText(T value)
{
    return value ? "True" : "False";
}
/// "1,250,000".
std::string ToGroupedText(std::int64_t value);

/// The shortest text that reads back as the same number: "30", "12.5".
std::string ToText(float value);
std::string ToText(double value);
/// With this many digits after the point, halves rounded away from zero: 2.345 with two is "2.35".
std::string ToText(float value, int decimals);
std::string ToText(double value, int decimals);

/// "(1.0, -2.5, 0.0)".
std::string ToText(const Vector2& value, int decimals = 1);
std::string ToText(const Vector3& value, int decimals = 1);
/// "(x:1.00, y:2.00, width:3.00, height:4.00)".
std::string ToText(const Rect& value);

/// To the nearest whole number, halves to the even one.
int RoundToInt(float value);
}
