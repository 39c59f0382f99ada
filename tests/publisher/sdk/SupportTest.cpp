/*
 * Opens the support page twice, before and after a remote parameter names an address, and compares
 * what was opened: the parameter wins once it is set.
 */
#include "engine/TestWorld.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/sdk/facade/Hubrex.h"

#include <gtest/gtest.h>

TEST(Hubrex, SupportHasAPageUntilTheServerNamesAnother)
{
    engine::TestWorld world;
    Hubrex::OpenSupport();
    RemoteConfig::Instance().RemoteParameters["HX_SUPPORT_URL"] = "https://help.example/trevalo";
    Hubrex::OpenSupport();
    EXPECT_EQ(world.opened, (std::vector<std::string>{"http://127.0.0.1:1/support.html", "https://help.example/trevalo"}));
}
