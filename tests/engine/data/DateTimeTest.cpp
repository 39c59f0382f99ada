/*
 * Checks reading, writing and arithmetic of dates. Tests that depend on the time zone or on the
 * present create TestServices, whose clock stands at midnight UTC of 2024-05-31 until it is
 * advanced and whose local time is two hours ahead.
 */
#include "engine/data/DateTime.h"

#include "engine/TestServices.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(DateTime, ReadsManyForms)
{
    const TestServices services; // two hours ahead of UTC
    const DateTime evening = DateTime::Of(2024, 2, 29, 18, 7);
    struct Case
    {
        const char* text;
        std::optional<DateTime> date;
    };
    // A text without a zone is local time, one with a zone is converted to it: 13:07 at -0300 is
    // 16:07 UTC and so 18:07 here. Days that don't exist, the hour 24 and anything left over after
    // the date give no date at all.
    for (const Case& c : {Case{"2024-02-29", DateTime::Of(2024, 2, 29)},
                          {" 2024/02/29 18:07 ", evening},
                          {"2/29/2024 18:07:00", evening},
                          {"2024-02-29T16:07:00Z", evening},
                          {"2024-02-29T19:07+03:00", evening},
                          {"2024-02-29T13:07:00.000-0300", evening},
                          {"2024-02-29 18:07:01.5", evening + TimeSpan::FromSeconds(1.5)},
                          {"2023-02-29", {}},
                          {"2024-13-01", {}},
                          {"2024-02-29 24:00", {}},
                          {"2024-02", {}},
                          {"soon", {}},
                          {"", {}},
                          {"2024-02-29x", {}},
                          {"2024-02-29 18:07 x", {}}})
        EXPECT_EQ(DateTime::Parse(c.text), c.date) << c.text;
}

TEST(DateTime, WritesItsParts)
{
    const DateTime date = DateTime::Of(2024, 5, 31, 8, 7, 9);
    EXPECT_EQ(date.Text("yyyy/MM/dd HH:mm"), "2024/05/31 08:07");
    EXPECT_EQ(date.Text("yyyy-MM-dd_HH-mm-ss"), "2024-05-31_08-07-09");
    EXPECT_EQ(DateTime::Parse(date.Text()), date);
    EXPECT_EQ(DateTime().Text(), "0001-01-01 00:00:00");
    EXPECT_EQ(date.Hour(), 8);
}

TEST(DateTime, FollowsTheClock)
{
    const TestServices services;
    EXPECT_EQ(DateTime::UtcNow(), DateTime::Of(2024, 5, 31));
    EXPECT_EQ(DateTime::Now(), DateTime::Of(2024, 5, 31, 2));
    EXPECT_EQ(DateTime::UtcNow().UnixMilliseconds(), 1717113600000);
    // Ticks are 100 ns long and count from the first day of the year 1, which is also what a
    // default DateTime holds: 739036 days of 864000000000 ticks each.
    EXPECT_EQ(DateTime::UtcNow().ticks, 638527104000000000);
    services.clock->Advance(std::chrono::minutes(90));
    EXPECT_DOUBLE_EQ((DateTime::UtcNow() - DateTime::Of(2024, 5, 31)).Hours(), 1.5);
    EXPECT_EQ(DateTime::Of(2024, 5, 31) + TimeSpan::FromDays(1), DateTime::Of(2024, 6, 1));
}
}
