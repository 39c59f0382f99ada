/*
 * Converts between calendar dates, text and a count of ticks, 100 nanoseconds long, since the
 * start of year 1. The current time and the local offset come from the WallClock in Services.
 * Parse runs the Take helpers over one shared string_view: they remove what they recognise from
 * its front, so date, time and zone must be taken in this order, and leftover text makes the parse
 * fail.
 */
#include "DateTime.h"

#include "Number.h"
#include "Services.h"
#include "Text.h"
#include "WallClock.h"

#include <array>
#include <chrono>

namespace engine
{
namespace
{
using std::chrono::sys_days;
using Days = std::chrono::days;

constexpr std::int64_t perDay = 86400 * TimeSpan::perSecond;
constexpr sys_days firstDay = std::chrono::year(1) / 1 / 1;
// sys_days() is 1 January 1970, which makes this 719162 days in ticks.
constexpr std::int64_t startOf1970 = (sys_days() - firstDay).count() * perDay;

std::int64_t Ticks(std::chrono::nanoseconds time) { return time.count() / 100; }

WallClock& Clock() { return *Services::Current().clock; }

/// Takes a number off the start of the text; none if there isn't one.
std::optional<int> TakeNumber(std::string_view& text)
{
    // At most nine digits are taken, so the value fits an int; further digits stay in the text.
    int value = 0, count = 0;
    for (; !text.empty() && text[0] >= '0' && text[0] <= '9' && count < 9; ++count, text.remove_prefix(1))
        value = value * 10 + (text[0] - '0');
    return count > 0 ? std::optional(value) : std::nullopt;
}

bool TakeOneOf(std::string_view& text, std::string_view characters)
{
    const bool is = !text.empty() && characters.find(text[0]) != std::string_view::npos;
    // The bool counts as 1 or 0: without a match the text stays untouched.
    text.remove_prefix(is);
    return is;
}

std::optional<std::int64_t> TakeDate(std::string_view& text)
{
    // A separator at index 4 means the year comes first, as in "2024-03-05". Otherwise the order
    // is month, day, year, with slashes.
    const bool yearFirst = text.find_first_of("-/") == 4;
    std::array<int, 3> parts;
    for (int i = 0; i < 3; ++i)
    {
        const std::optional<int> part = i == 0 || TakeOneOf(text, yearFirst ? "-/" : "/") ? TakeNumber(text) : std::nullopt;
        if (!part)
            return std::nullopt;
        // Month first, the indices 0, 1, 2 go to 1, 2, 0: "3/5/2024" fills `parts` with 2024, 3,
        // 5.
        parts[yearFirst ? i : (i + 1) % 3] = *part;
    }
    const auto [year, month, day] = parts;
    const std::chrono::year_month_day date = std::chrono::year(year) / month / day;
    // chrono stores month and day in narrow types, where 257 could turn into 1 and pass ok(). The
    // plain ints are therefore checked as well.
    if (year < 1 || year > 9999 || month > 12 || day > 31 || !date.ok())
        return std::nullopt;
    return (sys_days(date) - firstDay).count() * perDay;
}

/// Hours and minutes, then perhaps seconds and their fraction.
std::optional<std::int64_t> TakeTime(std::string_view& text)
{
    const std::optional<int> hour = TakeNumber(text);
    const std::optional<int> minute = TakeOneOf(text, ":") ? TakeNumber(text) : std::nullopt;
    // Without a second colon the seconds are 0; a colon without digits after it fails.
    const std::optional<int> second = TakeOneOf(text, ":") ? TakeNumber(text) : 0;
    if (!hour || !minute || !second || *hour > 23 || *minute > 59 || *second > 59)
        return std::nullopt;
    std::int64_t ticks = (*hour * 3600 + *minute * 60 + *second) * TimeSpan::perSecond;
    // ".25" adds two tenths and five hundredths of a second. `unit` shrinks to 0 in the end, so
    // digits finer than a tick are removed but add nothing.
    if (TakeOneOf(text, ".,"))
        for (std::int64_t unit = TimeSpan::perSecond / 10; !text.empty() && text[0] >= '0' && text[0] <= '9'; unit /= 10)
        {
            ticks += (text[0] - '0') * unit;
            text.remove_prefix(1);
        }
    return ticks;
}

/// Takes a time zone off the text and returns its offset from UTC in ticks.
std::optional<std::int64_t> TakeZone(std::string_view& text)
{
    if (TakeOneOf(text, "Zz"))
        return 0;
    // Read before TakeOneOf removes the sign from the text.
    const int sign = text.starts_with('-') ? -1 : 1;
    if (!TakeOneOf(text, "+-"))
        return std::nullopt;
    std::optional<int> hours = TakeNumber(text);
    std::optional<int> minutes = TakeOneOf(text, ":") ? TakeNumber(text) : 0;
    // Without a colon all digits arrive as one number: 130 splits into 1 hour and 30 minutes.
    if (hours && *hours >= 100) // "+0130"
    {
        minutes = *hours % 100;
        *hours /= 100;
    }
    if (!hours || !minutes)
        return std::nullopt;
    return sign * (*hours * 60 + *minutes) * 60 * TimeSpan::perSecond;
}
}

DateTime DateTime::UtcNow() { return {startOf1970 + Ticks(Clock().Calendar())}; }
DateTime DateTime::Now() { return UtcNow().ToLocal(); }

DateTime DateTime::ToLocal() const
{
    const std::chrono::seconds since1970((ticks - startOf1970) / TimeSpan::perSecond);
    return {ticks + Ticks(Clock().LocalOffset(since1970))};
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second)
{
    // Nothing is range-checked here: 30 February comes out as 1 or 2 March, and hour 24 as
    // midnight of the next day.
    const sys_days date = std::chrono::year(year) / month / day;
    return {(date - firstDay).count() * perDay + (hour * 3600 + minute * 60 + second) * TimeSpan::perSecond};
}

std::optional<DateTime> DateTime::Parse(std::string_view text)
{
    text = Trim(text);
    const std::optional<std::int64_t> date = TakeDate(text);
    // A date alone means midnight.
    if (!date || text.empty())
        return date ? std::optional(DateTime{*date}) : std::nullopt;
    const std::optional<std::int64_t> time = TakeOneOf(text, "Tt ") ? TakeTime(text) : std::nullopt;
    if (!time || text.empty())
        return time ? std::optional(DateTime{*date + *time}) : std::nullopt;
    const std::optional<std::int64_t> zone = TakeZone(text);
    // Subtracting the offset gives UTC, which then becomes local: "12:00+02:00" is 10:00 UTC. A
    // time without a zone is kept as written.
    return zone && text.empty() ? std::optional(DateTime{*date + *time - *zone}.ToLocal()) : std::nullopt;
}

int DateTime::Hour() const { return int(ticks % perDay / (3600 * TimeSpan::perSecond)); }

std::int64_t DateTime::UnixMilliseconds() const { return (ticks - startOf1970) / (TimeSpan::perSecond / 1000); }

std::string DateTime::Text(std::string_view pattern) const
{
    const std::chrono::year_month_day date(firstDay + Days(ticks / perDay));
    const std::int64_t seconds = ticks % perDay / TimeSpan::perSecond;
    // Case matters: "MM" is the month, "mm" the minute. The names are replaced one after another
    // in the same text, which works because the inserted digits can't match a later name.
    const std::pair<std::string_view, std::int64_t> parts[] = {
        {"yyyy", int(date.year())},
        {"MM", unsigned(date.month())},
        {"dd", unsigned(date.day())},
        {"HH", seconds / 3600},
        {"mm", seconds / 60 % 60},
        {"ss", seconds % 60},
        {"fff", ticks % TimeSpan::perSecond / (TimeSpan::perSecond / 1000)},
    };
    std::string text(pattern);
    for (const auto& [name, value] : parts)
        text = ReplaceAll(text, name, ToText(value, int(name.size())));
    return text;
}

std::string DateTime::Text() const { return Text("yyyy-MM-dd HH:mm:ss"); }
}
