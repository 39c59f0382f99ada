/*
 * Checks the conversions between numbers and text in both directions. Parsing gives no value for
 * anything but a complete number in range, apart from white space around it. Writing either takes
 * the shortest text that identifies the value or a fixed number of digits. The tables list the
 * input next to the expected result, and the failing input is printed when reading goes wrong.
 */
#include "engine/data/Number.h"

#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine
{
TEST(Number, ReadsWholeNumbers)
{
    struct Case
    {
        const char* text;
        Groups groups;
        std::optional<int> value;
    };
    // Commas are accepted only with Groups::Allow, and even then not in front of the first digit.
    // The last number is one more than the largest int.
    for (const Case& c : {Case{" 12\r\n", Groups::Refuse, 12},
                          {"+7", Groups::Refuse, 7},
                          {"-07", Groups::Refuse, -7},
                          {"1,250", Groups::Allow, 1250},
                          {"1,250", Groups::Refuse, {}},
                          {",5", Groups::Allow, {}},
                          {"", Groups::Refuse, {}},
                          {"+-1", Groups::Refuse, {}},
                          {"1 2", Groups::Refuse, {}},
                          {"2.0", Groups::Refuse, {}},
                          {"2147483648", Groups::Refuse, {}}})
        EXPECT_EQ(ParseInt(c.text, c.groups), c.value) << c.text;
    EXPECT_EQ(ParseLong("-9223372036854775808"), std::numeric_limits<std::int64_t>::min());
}

TEST(Number, ReadsFloats)
{
    struct Case
    {
        const char* text;
        std::optional<float> value;
    };
    // Commas are skipped as group separators, never read as a decimal point, so "0,5" is 5. A
    // number too small becomes 0, but one too large is refused, as are the words for infinity and
    // not-a-number.
    for (const Case& c : {Case{" -1.5 ", -1.5f},
                          {"1e3", 1000.0f},
                          {"+.5", 0.5f},
                          {"0,5", 5.0f},
                          {"1,250.5", 1250.5f},
                          {"3.4028235E+38", std::numeric_limits<float>::max()},
                          {"1e-60", 0.0f},
                          {"1e60", {}},
                          {"a", {}},
                          {"1.5m", {}},
                          {"", {}},
                          {"nan", {}},
                          {"-inf", {}},
                          {"Infinity", {}}})
        EXPECT_EQ(ParseFloat(c.text), c.value) << c.text;
    EXPECT_EQ(ParseBool(" true"), true);
    EXPECT_EQ(ParseBool("False"), false);
    EXPECT_EQ(ParseBool("1"), std::nullopt);
}

TEST(Number, WritesShortestText)
{
    struct Case
    {
        float value;
        const char* text;
    };
    // Negative zero loses its sign, and very small or large values switch to an exponent of at
    // least two digits.
    for (const Case& c : {Case{30, "30"},
                          {12.5f, "12.5"},
                          {0.1f, "0.1"},
                          {-0.0f, "0"},
                          {16777216, "16777216"},
                          {1e-7f, "1E-07"},
                          {std::numeric_limits<float>::max(), "3.4028235E+38"}})
        EXPECT_EQ(ToText(c.value), c.text);
    EXPECT_EQ(ToText(0.1 + 0.2), "0.30000000000000004");
}

TEST(Number, WritesFixedForms)
{
    struct Case
    {
        float value;
        int decimals;
        const char* text;
    };
    // Halves are rounded away from zero, so -2.5 becomes -3. The float nearest to 1.005 lies
    // slightly below it and must still give 1.01. A carry may add a digit, as from 9.996 to 10.00,
    // and a result of zero has no minus sign.
    for (const Case& c : {Case{1.005f, 2, "1.01"},
                          {0.125f, 2, "0.13"},
                          {9.996f, 2, "10.00"},
                          {-0.001f, 2, "0.00"},
                          {-2.5f, 0, "-3"},
                          {3, 2, "3.00"},
                          {99.96f, 1, "100.0"},
                          {0.5f, 0, "1"},
                          {1e20f, 1, "100000002004087734272.0"}})
        EXPECT_EQ(ToText(c.value, c.decimals), c.text);
    // For a whole number the second argument is the least number of digits, not counting the sign.
    EXPECT_EQ(ToText(7, 2), "07");
    EXPECT_EQ(ToText(-7, 2), "-07");
    EXPECT_EQ(ToText(true), "True");
    EXPECT_EQ(ToGroupedText(1250000), "1,250,000");
    EXPECT_EQ(ToGroupedText(-999), "-999");
    EXPECT_EQ(ToGroupedText(-1999), "-1,999");
    EXPECT_EQ(ToText(Vector3{0, 1, -0.5f}), "(0.0, 1.0, -0.5)");
    EXPECT_EQ(ToText(Rect{1, 2, 3, 4}), "(x:1.00, y:2.00, width:3.00, height:4.00)");
}

TEST(Number, HalvesRoundToTheEvenNumber)
{
    // Unlike ToText() with a number of decimals, which turns 0.5 into 1.
    EXPECT_EQ(RoundToInt(0.5f), 0);
    EXPECT_EQ(RoundToInt(1.5f), 2);
    EXPECT_EQ(RoundToInt(-2.5f), -2);
}
}
