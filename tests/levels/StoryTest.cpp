#include "Mission.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
bool IsOpen(const char* window) { return MenuManager::Instance().GetMenu(window)->IsOpenOrOpening(); }
}

TEST(Tutorial, StopsTheGameOnceUntilItIsClosed)
{
    Mission mission("level01", true);
    mission.Wait(0.1f);
    EXPECT_TRUE(IsOpen("Tutorial_1"));
    EXPECT_TRUE(mission.Game().IsPaused());
    MenuManager::Instance().CloseMenu("Tutorial_1");
    EXPECT_FALSE(mission.Game().IsPaused());
    mission.Start();
    mission.Wait(0.5f);
    EXPECT_FALSE(IsOpen("Tutorial_1"));
}
