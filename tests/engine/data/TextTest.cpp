/*
 * Checks the text helpers on UTF-8 strings: case, splitting, searching, filling in of values,
 * sorting and the way to UTF-16 and back. The cases favour letters outside ASCII and broken input,
 * where working byte by byte would give wrong results.
 */
#include "engine/data/Text.h"

#include "engine/data/Unicode.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace engine
{
TEST(Text, CaseOfEveryLetter)
{
    EXPECT_EQ(Upper("Żółw åæø 3m"), "ŻÓŁW ÅÆØ 3M");
    EXPECT_EQ(Lower("ŻÓŁW ÄÖ"), "żółw äö");
    EXPECT_TRUE(EqualIgnoringCase("HEADER", "header"));
    EXPECT_FALSE(EqualIgnoringCase("header", "headers"));
    EXPECT_EQ(FindIgnoringCase("a Łódź", "łÓdź"), 2u);
    EXPECT_FALSE(ContainsIgnoringCase("abc", "bd"));
}

TEST(Text, SplitsAndFinds)
{
    using Parts = std::vector<std::string_view>;
    EXPECT_EQ(SplitWords("  a\tbc \r\n d"), (Parts{"a", "bc", "d"}));
    EXPECT_EQ(SplitWords(" "), Parts{});
    // Unlike SplitWords, Split keeps empty parts, also the one behind the last separator.
    EXPECT_EQ(Split("a,,b,", ','), (Parts{"a", "", "b", ""}));
    EXPECT_EQ(Trim(" \t a b\n"), "a b");
    EXPECT_EQ(ReplaceAll("level1level", "level", ""), "1");
    // The match at 0 is only the beginning of "gear-ratio-10", so the search goes on to 16.
    EXPECT_EQ(FindWord("gear-ratio-10=1 gear-ratio-1=2", "gear-ratio-1"), 16u);
    EXPECT_EQ(FindWord("ABSThreshold", "ABS"), std::string_view::npos);
    // Doubled braces become single ones; a number without a value and an unclosed brace stay as
    // they are.
    EXPECT_EQ(Format("{1}/{0}? {{0}} {2} {x", {"a", "b"}), "b/a? {0} {2} {x");
}

TEST(Text, NamesSortAsPeopleExpect)
{
    std::vector<std::string> names = {"b", "B", "Level2", "a", "level1", "A", "level", "ab"};
    std::sort(names.begin(), names.end(), NameOrder());
    // Case decides only between names that are otherwise equal, and then the small letter comes
    // first.
    EXPECT_EQ(names, (std::vector<std::string>{"a", "A", "ab", "b", "B", "level", "level1", "Level2"}));
}

TEST(Text, NumbersOfAllScripts)
{
    for (const char* text : {"7a", "²", "½", "٣"})
        EXPECT_TRUE(BeginsWithNumber(text)) << text;
    for (const char* text : {"", "a7", "-7"})
        EXPECT_FALSE(BeginsWithNumber(text)) << text;
}

TEST(Unicode, ThereAndBack)
{
    const std::string text = "aż中😀";
    // The first three letters take one unit each and the emoji two, which makes 5 units or 10
    // bytes.
    EXPECT_EQ(Utf16Length(text), 5u);
    EXPECT_EQ(ToUtf16(text).size(), 10u);
    EXPECT_EQ(ToUtf16("a"), (std::vector{std::byte('a'), std::byte(0)}));
    EXPECT_EQ(FromUtf16(ToUtf16(text)), text);
}

TEST(Unicode, BrokenTextsGiveReplacements)
{
    // Each of the five bad bytes gives its own replacement.
    EXPECT_EQ(FromUtf16(ToUtf16("a\xff\xe4\xb8z\xc0\x80")), "a\uFFFD\uFFFD\uFFFDz\uFFFD\uFFFD");
    std::vector<std::byte> bytes = ToUtf16("😀");
    // Leaves one whole surrogate and half of the other, hence two replacements.
    bytes.resize(3);
    EXPECT_EQ(FromUtf16(bytes), "\uFFFD\uFFFD");
}
}
