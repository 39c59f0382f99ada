/*
 * Checks the last frame time and the running average.
 */
#include "devtools/small/FrameTimes.h"

#include <gtest/gtest.h>

namespace Testing::Small
{
TEST(SmallTools, TheFrameTimesAreThoseOfTheLastThirty)
{
    FrameTimes times;
    EXPECT_EQ(times.Last(), 0);
    times.Add(3);
    // Unfilled places count as zero: 3 / 30 = 0.1.
    EXPECT_FLOAT_EQ(times.Average(), 0.1f);
    for (int i = 0; i < 30; ++i)
        times.Add(float(i));
    EXPECT_EQ(times.Last(), 29);
    EXPECT_FLOAT_EQ(times.Average(), 14.5f);
}
}
