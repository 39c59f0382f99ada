#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
/// A length of time in units of 100 ns.
struct TimeSpan
{
    std::int64_t ticks = 0;

    static constexpr std::int64_t perSecond = 10'000'000;
    static constexpr TimeSpan FromSeconds(double seconds) { return {std::int64_t(seconds * double(perSecond))}; }
    static constexpr TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static constexpr TimeSpan FromDays(double days) { return FromHours(days * 24); }

    constexpr double Seconds() const { return double(ticks) / double(perSecond); }
    constexpr double Hours() const { return Seconds() / 3600; }
    constexpr double Days() const { return Hours() / 24; }

    constexpr auto operator<=>(const TimeSpan&) const = default;
};

/// A date and time, local or UTC: the caller has to know which. Counts 100 ns since the start of year 1; the smallest date is DateTime{}.
struct DateTime
{
    std::int64_t ticks = 0;

    /// Read from Services' clock.
    static DateTime Now();
    static DateTime UtcNow();
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    /// ISO 8601 and its relatives: "2024-05-31", "2024/05/31 18:07", "2024-05-31T18:07:09.5Z"; also "05/31/2024 18:07".
    /// A time with a zone becomes local time.
    static std::optional<DateTime> Parse(std::string_view text);

    DateTime ToLocal() const;              ///< from UTC
    int Hour() const;                      ///< 0 to 23
    std::int64_t UnixMilliseconds() const; ///< of a UTC time, since 1970

    /// yyyy, MM, dd, HH, mm, ss and fff stand for the date's parts: "yyyy-MM-dd_HH-mm-ss".
    std::string Text(std::string_view pattern) const;
    /// "2024-05-31 18:07:09", which Parse reads.
    std::string Text() const;

    constexpr DateTime operator+(TimeSpan span) const { return {ticks + span.ticks}; }
    constexpr DateTime operator-(TimeSpan span) const { return {ticks - span.ticks}; }
    constexpr TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
    constexpr auto operator<=>(const DateTime&) const = default;
};
}
