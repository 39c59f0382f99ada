/*
 * Pushes that arrive are kept in order until the game reads them; the prefix of their type sets
 * `isNVPWF`, and an unknown type becomes NORMAL.
 */
#include "engine/TestWorld.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"

#include <gtest/gtest.h>

TEST(Pushes, WaitForTheGame)
{
    engine::TestWorld world;
    for (const char* type : {"NVPWF_START", "PW_BACKGROUND", "unknown"})
        Hubrex::Instance()->platformHubrex->OnReceivePushWithParams("Come back!", "", type);
    std::string told;
    for (const HXPush& push : Hubrex::HXPushes())
        told += push.when + (push.isNVPWF ? " own, " : ", ");
    EXPECT_EQ(told, "START own, BACKGROUND, NORMAL, ");
}
