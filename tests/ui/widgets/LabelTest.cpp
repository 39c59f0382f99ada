#include "ui/widgets/Label.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(Label, FormatsNumbersAndLeavesTheRest)
{
    using enum Label::TextFormat;
    struct Case
    {
        const char* text;
        Label::TextFormat format;
        const char* shown;
    };
    for (const Case& c : {Case{"75.5", Time, "1:15.50"},
                          {"3725.25", Time, "2:05.25"},
                          {"0", Time, "0:00.00"},
                          {"59.999", Time, "0:59.99"},
                          {"soon", Time, "soon"},
                          {"007", Int, "7"},
                          {"1000", IntCommaSeparated, "1,000"},
                          {"2.5", Float, "2.50"},
                          {"1000", Currency, "1000"}})
        EXPECT_EQ(Label::FormatText(c.text, c.format), c.shown);
}
}
