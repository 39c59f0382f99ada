/*
 * Checks that EarnedReward pays for new stars alone, and that rounding leaves 9 of 10 coins for
 * three stars.
 */
#include "services/AddCurrencyRewardAtEndOfGame.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(EarnedReward, IsAQuarterForEachNewStarAndOneForAll)
{
    struct Case
    {
        int reward, before, stars, earned;
    };
    // Falling from 3 stars to 1 earns 0, not less.
    for (const Case& c : {Case{100, 0, 3, 100}, Case{100, 0, 1, 25}, Case{100, 2, 3, 50}, Case{100, 1, 2, 25}, Case{10, 0, 1, 2},
                          Case{10, 0, 3, 9}, Case{40, 1, 3, 30}, Case{40, 3, 3, 0}, Case{40, 3, 1, 0}})
        EXPECT_EQ(EarnedReward(c.reward, c.before, c.stars), c.earned) << c.reward << ": " << c.before << " to " << c.stars;
}
}
