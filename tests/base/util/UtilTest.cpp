/*
 * Checks line wrapping and the text form of colours by example.
 */
#include "base/util/Util.h"

#include <gtest/gtest.h>

using Trevalo::Util;

TEST(Util, WrapsAtSpaces)
{
    struct Case
    {
        const char *text, *lines;
    };
    // At width 8, "one two" takes 7 characters and fits; a word that is too long stays whole.
    for (const Case& c :
         {Case{"one two", "one two"}, {"one two three", "one two\nthree"}, {"unbreakable word", "unbreakable\nword"}, {"", ""}})
        EXPECT_EQ(Util::Wrap(c.text, 8), c.lines);
}

TEST(Util, KeepsColoursAsText)
{
    // Alpha isn't kept: 0.5 comes back as 1.
    EXPECT_EQ(Util::ColorFromString(Util::ColorToString({0.25f, 0.5f, 1, 0.5f})), (engine::Color{0.25f, 0.5f, 1, 1}));
    EXPECT_EQ(Util::ColorFromString("red"), engine::Color());
}
