/*
 * Checks the letter shown for a key: the layout's own in upper case, or the given one if that is
 * unknown or Cyrillic.
 */
#include "engine/input/PrintedLetter.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(PrintedLetter, IsWhatThePlayersKeyboardHasThere)
{
    EXPECT_EQ(PrintedLetter('z', 'W'), 'Z');   // French
    EXPECT_EQ(PrintedLetter('y', 'Z'), 'Y');   // German
    EXPECT_EQ(PrintedLetter(',', 'W'), ',');   // Dvorak
    EXPECT_EQ(PrintedLetter(0x446, 'W'), 'W'); // Russian
    EXPECT_EQ(PrintedLetter(0, 'W'), 'W');     // unknown
    EXPECT_EQ(WithPrintedLetters("{W} {0} {S"), "W {0} {S");
}
}
