/*
 * Converts between numbers and text, mostly with std::from_chars and std::to_chars, which ignore
 * the locale. For reading, Plain tidies the text, Read converts it and demands that nothing is
 * left over, and Parse turns a failure into an empty optional. For writing, ShortText and
 * FixedDecimals do the work for floating-point numbers, and the vector and rectangle texts are put
 * together from their results.
 */
#include "Number.h"

#include "Text.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine
{
namespace
{
/// Prepares a text for std::from_chars: removes white space, a plus sign and, if allowed, thousands separators.
std::string Plain(std::string_view text, Groups groups)
{
    text = Trim(text);
    // std::from_chars refuses a leading plus sign. "+-5" keeps its plus and so fails, instead of
    // being read as -5.
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    std::string plain(text);
    // Commas go only if a digit stands before the first one: "1,250" becomes "1250", but ",5"
    // keeps its comma and is refused.
    if (groups == Groups::Allow && text.find_first_of("0123456789") < text.find(','))
        std::erase(plain, ',');
    return plain;
}

template <class T>
std::errc Read(const std::string& text, T& value)
{
    const char* end = text.data() + text.size();
    const std::from_chars_result result = std::from_chars(text.data(), end, value);
    // On failure std::from_chars leaves `value` untouched, so callers must initialise it with
    // something finite.
    const bool isWord = !std::isfinite(double(value)); // "nan", "inf"
    // The whole text must be used up: "12px" stops at the "p" and counts as invalid. An overflow
    // such as "99999999999" for an int is passed on as out of range.
    return result.ptr == end && !isWord ? result.ec : std::errc::invalid_argument;
}

template <class T>
std::optional<T> Parse(std::string_view text, Groups groups)
{
    T value{};
    return Read(Plain(text, groups), value) == std::errc() ? std::optional(value) : std::nullopt;
}

template <class T>
std::string ShortText(T value)
{
    if (std::isnan(value))
        return "NaN";
    if (std::isinf(value))
        return value < 0 ? "-Infinity" : "Infinity";
    const T size = std::abs(value);
    // Sizes from 0.00001 to just below 1e15 are written out in full, others with an exponent: 1e15
    // gives "1E+15".
    const bool plain = size == 0 || (size >= T(1e-5) && size < T(1e15));
    char buffer[64];
    const auto result = std::to_chars(buffer, std::end(buffer), value, plain ? std::chars_format::fixed : std::chars_format::scientific);
    std::string text(buffer, result.ptr);
    std::replace(text.begin(), text.end(), 'e', 'E');
    // Negative zero loses its sign.
    return text == "-0" ? "0" : text;
}

/// Rounds the shortest decimal text, so that 1.005 gives "1.01" although the binary number is a little less.
template <class T>
std::string FixedDecimals(T value, int decimals)
{
    if (!std::isfinite(value))
        return ShortText(value);
    // In fixed notation the largest double has 309 digits before the point and the smallest ones
    // have over 320 after it; both fit.
    char buffer[400];
    std::string text(buffer, std::to_chars(buffer, std::end(buffer), std::abs(value), std::chars_format::fixed).ptr);
    // Without a point in the text, this is its length, as if the point followed the last digit.
    const std::size_t point = std::min(text.find('.'), text.size());
    const std::size_t end = point + (decimals > 0 ? 1 + decimals : 0); ///< end of the digits to show
    // With no decimals the point itself has to be skipped: in "2.5" it is at 1, and the digit that
    // decides is at 2.
    const std::size_t next = decimals > 0 ? end : point + 1;           ///< the first digit that is cut off
    const bool up = next < text.size() && text[next] >= '5';
    if (point == text.size() && decimals > 0)
        text.push_back('.');
    // Cuts off surplus digits or fills up with zeros: "5" with two decimals is "5." by now and
    // becomes "5.00".
    text.resize(end, '0');
    if (up)
    {
        // Carries from the right past nines and the point. 9.995 with two decimals is cut to
        // "9.99", turns into "0.00", and `i` wraps around to npos, so a "1" goes in front:
        // "10.00". With 1.239 the carry stops at once and "1.23" becomes "1.24".
        std::size_t i = end;
        while (i-- > 0 && (text[i] == '9' || text[i] == '.'))
            if (text[i] == '9')
                text[i] = '0';
        if (i == std::string::npos)
            text.insert(text.begin(), '1');
        else
            ++text[i];
    }
    // The digits were made from the absolute value, so the sign is added last, and only if a digit
    // other than zero is left: -0.001 with two decimals is "0.00".
    return value < 0 && text.find_first_not_of("0.") != std::string::npos ? "-" + text : text;
}
}

std::optional<int> ParseInt(std::string_view text, Groups groups) { return Parse<int>(text, groups); }
std::optional<std::int64_t> ParseLong(std::string_view text, Groups groups) { return Parse<std::int64_t>(text, groups); }
std::optional<double> ParseDouble(std::string_view text) { return Parse<double>(text, Groups::Allow); }

std::optional<float> ParseFloat(std::string_view text)
{
    const std::string plain = Plain(text, Groups::Allow);
    float value = 0;
    const std::errc result = Read(plain, value);
    double wide = 1;
    // Out of range can mean too large or too small, so the text is read again as a double to tell
    // which: "1e-50" is below 1 and gives 0, "1e50" gives none.
    if (result == std::errc::result_out_of_range && Read(plain, wide) == std::errc() && std::abs(wide) < 1)
        return 0.0f; // too small for a float
    return result == std::errc() ? std::optional(value) : std::nullopt;
}

std::optional<bool> ParseBool(std::string_view text)
{
    text = Trim(text);
    if (EqualIgnoringCase(text, "true"))
        return true;
    return EqualIgnoringCase(text, "false") ? std::optional(false) : std::nullopt;
}

std::string LongToText(std::int64_t value, int digits)
{
    std::string text = std::to_string(value);
    // The minus sign doesn't count as a digit, and zeros go in after it: -7 with two digits is
    // "-07".
    const std::size_t sign = value < 0;
    if (text.size() - sign < std::size_t(std::max(digits, 0)))
        text.insert(sign, digits - (text.size() - sign), '0');
    return text;
}

std::string ToGroupedText(std::int64_t value)
{
    std::string text = std::to_string(value);
    // The limit keeps a comma from the very front and from directly behind a minus sign: -123456
    // becomes "-123,456", not "-,123,456".
    for (int i = int(text.size()) - 3; i > (value < 0); i -= 3)
        text.insert(i, 1, ',');
    return text;
}

// Floats need their own overload: widened to double, 0.1f would print as 0.10000000149011612.
std::string ToText(float value) { return ShortText(value); }
std::string ToText(double value) { return ShortText(value); }
std::string ToText(float value, int decimals) { return FixedDecimals(value, decimals); }
std::string ToText(double value, int decimals) { return FixedDecimals(value, decimals); }

std::string ToText(const Vector2& value, int decimals) { return "(" + ToText(value.x, decimals) + ", " + ToText(value.y, decimals) + ")"; }

std::string ToText(const Vector3& value, int decimals)
{
    return "(" + ToText(value.x, decimals) + ", " + ToText(value.y, decimals) + ", " + ToText(value.z, decimals) + ")";
}

std::string ToText(const Rect& value)
{
    return "(x:" + ToText(value.x, 2) + ", y:" + ToText(value.y, 2) + ", width:" + ToText(value.width, 2) +
           ", height:" + ToText(value.height, 2) + ")";
}

int RoundToInt(float value) { return int(std::lrint(value)); }
}
