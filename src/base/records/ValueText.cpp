/*
 * Turns single values into the text of an XML attribute and back, choosing the conversion by the
 * kind in the ValueType. Values travel through untyped pointers, so a caller has to pass a pointer
 * to exactly the type described. XmlOutput calls ValueToText, and XmlInput calls ValueFromText,
 * which stores its result through the pointer and reports bad text by returning false. The two
 * switches mirror each other: a change to the form written for a kind needs the same change on the
 * reading side.
 */
#include "ValueText.h"

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Digest.h"
#include "engine/data/Guid.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/data/Unicode.h"
#include "engine/object/KnownTypes.h"

#include <charconv>
#include <cstring>
#include <limits>

namespace DataManagement
{
using engine::DateTime;
using engine::TimeSpan;
using engine::ValueKind;
using engine::ValueType;

namespace
{
// Used in both directions: ValueToText writes it for character 0, and ValueFromText turns it back
// into 0.
constexpr std::string_view zeroCharacter = "&#x0;"; // XML can't hold the character itself

/// Accepts infinities and NaN as well, which records may contain.
template <class T>
std::optional<T> NumberFromText(std::string_view text, std::optional<T> number)
{
    // Tried only when the ordinary parse has failed. The text must match exactly what ToText
    // writes for these three.
    for (const T other : {std::numeric_limits<T>::quiet_NaN(), std::numeric_limits<T>::infinity(), -std::numeric_limits<T>::infinity()})
        if (!number && text == engine::ToText(other))
            return other;
    return number;
}

/// "-1.02:03:04.0000005": days and parts of a second only where there are any.
std::string TimeSpanToText(TimeSpan span)
{
    // The magnitude is taken in unsigned arithmetic, because negating the smallest 64-bit number
    // as a signed one would overflow.
    const std::uint64_t ticks = span.ticks < 0 ? 0 - std::uint64_t(span.ticks) : std::uint64_t(span.ticks);
    const std::uint64_t seconds = ticks / TimeSpan::perSecond;
    std::string text = span.ticks < 0 ? "-" : "";
    if (seconds >= 86400)
        text += std::to_string(seconds / 86400) + ".";
    // 93784 seconds are one day and 7384 seconds: 93784 / 3600 % 24 = 2, 93784 / 60 % 60 = 3 and
    // 93784 % 60 = 4, so "1." is followed by "02:03:04".
    text += engine::ToText(seconds / 3600 % 24, 2) + ":" + engine::ToText(seconds / 60 % 60, 2) + ":" + engine::ToText(seconds % 60, 2);
    if (const std::uint64_t rest = ticks % TimeSpan::perSecond)
        text += "." + engine::ToText(rest, 7);
    return text;
}

std::optional<TimeSpan> TimeSpanFromText(std::string_view text)
{
    const bool isNegative = text.starts_with('-');
    // The flag counts as 0 or 1 here, which drops the sign if there is one.
    const std::vector<std::string_view> parts = engine::Split(text.substr(isNegative), ':');
    if (parts.size() != 3)
        return std::nullopt;
    // Only the first part is searched, so the point in the seconds isn't taken for the one after
    // the days. "1.02" gives 1 day and 2 hours, "02" gives 0 days.
    const std::size_t point = parts[0].find('.');
    const std::optional<int> days = point == parts[0].npos ? 0 : engine::ParseInt(parts[0].substr(0, point));
    const std::optional<int> hours = engine::ParseInt(parts[0].substr(point == parts[0].npos ? 0 : point + 1));
    const std::optional<int> minutes = engine::ParseInt(parts[1]);
    const std::optional<double> seconds = engine::ParseDouble(parts[2]);
    // The upper limit on days bounds the product below. The seconds are tested in the form !(a &&
    // b) so that NaN, which fails both comparisons, is refused too.
    if (!days || !hours || !minutes || !seconds || *days < 0 || *days > 10'000'000 || *hours < 0 || *hours > 23 || *minutes < 0 ||
        *minutes > 59 || !(*seconds >= 0 && *seconds < 60))
        return std::nullopt;
    // The factor 24ll makes the whole calculation 64 bits wide; in int it would overflow after 68
    // years.
    const std::int64_t whole = ((*days * 24ll + *hours) * 60 + *minutes) * 60 * TimeSpan::perSecond;
    // Adding 0.5 rounds to the nearest tick, since most decimal fractions are slightly off as a
    // double. This works because the number isn't negative yet; the sign follows last.
    const std::int64_t ticks = whole + std::int64_t(*seconds * double(TimeSpan::perSecond) + 0.5);
    return TimeSpan{isNegative ? -ticks : ticks};
}

// Copies the value into the low bytes of a 64-bit number, which relies on little-endian order and
// a size of 1 to 8. Signed types are then shifted up and back to spread their sign: a one-byte
// 0xFF is shifted by 56 bits both ways and becomes -1.
std::string IntegerToText(const ValueType& type, const void* value)
{
    std::uint64_t bits = 0;
    std::memcpy(&bits, value, type.size);
    const int unused = int(64 - 8 * type.size);
    return type.isSigned ? std::to_string(std::int64_t(bits << unused) >> unused) : std::to_string(bits);
}

// Parses at full width, then checks that the number survives being cut to the target's size. For
// one unsigned byte, 300 comes back from the shifts as 44 and is refused. Characters left over
// after the number are refused as well, and nothing is stored on failure.
template <class T>
bool ReadInteger(std::string_view text, std::size_t size, void* to)
{
    T value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    const int unused = int(64 - 8 * size);
    if (error != std::errc() || end != text.data() + text.size() || T(std::uint64_t(value) << unused) >> unused != value)
        return false;
    std::memcpy(to, &value, size);
    return true;
}

// T comes from the parser's result, so the parser has to return the very type that is stored at
// the target. Without a value the target stays as it was.
template <class T>
bool Put(const std::optional<T>& value, void* to)
{
    if (value)
        *static_cast<T*>(to) = *value;
    return value.has_value();
}
}

std::string ValueToText(const ValueType& type, const void* value)
{
    switch (type.kind)
    {
    case ValueKind::Bool: return engine::ToText(*static_cast<const bool*>(value));
    case ValueKind::Integer: return IntegerToText(type, value);
    case ValueKind::Float: return engine::ToText(*static_cast<const float*>(value));
    case ValueKind::Double: return engine::ToText(*static_cast<const double*>(value));
    case ValueKind::Text: return *static_cast<const std::string*>(value);
    case ValueKind::Bytes: return engine::ToBase64(*static_cast<const std::vector<std::byte>*>(value));
    case ValueKind::DateTime: return static_cast<const DateTime*>(value)->Text("MM/dd/yyyy HH:mm:ss");
    case ValueKind::TimeSpan: return TimeSpanToText(*static_cast<const TimeSpan*>(value));
    case ValueKind::Guid: return static_cast<const engine::Guid*>(value)->Text();
    case ValueKind::Decimal: return static_cast<const engine::Decimal*>(value)->Text();
    // The stored pointer is dereferenced, so it must not be null; XmlOutput::Simple checks that
    // before calling.
    case ValueKind::Type: return QualifiedName(**static_cast<const ValueType* const*>(value));
    case ValueKind::Enum:
    {
        // A number without a name is written as digits, which ValueFromText accepts when no name
        // matches.
        const std::int64_t number = type.number(value);
        const std::string_view name = type.names().NameOf(number);
        return name.empty() ? std::to_string(number) : std::string(name);
    }
    default: // a character
    {
        std::string text;
        engine::AppendCharacter(text, *static_cast<const char16_t*>(value));
        return text == std::string_view("", 1) ? std::string(zeroCharacter) : text;
    }
    }
}

// The target must already be a constructed object, since strings and the like are assigned to.
// After a false result it may have changed: the Type and character cases store before they judge.
bool ValueFromText(const ValueType& type, std::string_view text, void* to)
{
    switch (type.kind)
    {
    case ValueKind::Bool: return Put(engine::ParseBool(text), to);
    case ValueKind::Integer:
        // from_chars doesn't skip leading spaces, and ReadInteger refuses trailing ones.
        text = engine::Trim(text);
        return type.isSigned ? ReadInteger<std::int64_t>(text, type.size, to) : ReadInteger<std::uint64_t>(text, type.size, to);
    case ValueKind::Float: return Put(NumberFromText(text, engine::ParseFloat(text)), to);
    case ValueKind::Double: return Put(NumberFromText(text, engine::ParseDouble(text)), to);
    case ValueKind::Text: *static_cast<std::string*>(to) = text; return true;
    case ValueKind::Bytes: return Put(engine::FromBase64(text), to);
    case ValueKind::DateTime: return Put(DateTime::Parse(text), to);
    case ValueKind::TimeSpan: return Put(TimeSpanFromText(text), to);
    case ValueKind::Guid: return Put(engine::Guid::Parse(text), to);
    case ValueKind::Decimal: return Put(engine::Decimal::Parse(text), to);
    case ValueKind::Type: *static_cast<const ValueType**>(to) = engine::FindValueType(text); return *static_cast<const ValueType**>(to);
    case ValueKind::Enum:
    {
        std::optional<std::int64_t> number = type.names().ValueOf(text);
        if (!number)
            number = engine::ParseInt(text);
        if (number)
            type.setNumber(to, *number);
        return number.has_value();
    }
    default: // a character
    {
        const char32_t character = text == zeroCharacter || text.empty() ? 0 : engine::TakeCharacter(text);
        *static_cast<char16_t*>(to) = char16_t(character);
        // One char16_t can't hold anything higher: 0x1F600 would be cut to 0xF600, so the result
        // is false.
        return character <= 0xFFFF;
    }
    }
}
}
