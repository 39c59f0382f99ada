#include "run/BackButtonHandler.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(BackButtonHandler, TheMenuKeyLeadsFromTheMenuToTheSettings)
{
    TestWorld world;
    world.Get<InputSystem>();
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::MenuSceneName);
    world.Run(1);
    world.input->Hold(Key::Menu);
    world.Frame();
    world.input->Release(Key::Menu);
    world.Run(0.1f);
    EXPECT_TRUE(MenuManager::Instance().GetMenu("Settings")->IsOpenOrOpening());
}
