/*
 * Loads the menu and checks which of a button's two looks is active after the variants are
 * fetched, online or offline, with different values in the remote configuration.
 */
#include "menus/Variants.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "engine/scene/SceneManager.h"
#include "publisher/common/RemoteConfig.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(Variants, TheMenuShowsItsSecondLookOnlyOnTheServersWord)
{
    TestWorld world;
    world.Get<InputSystem>();
    Scenes().Load("menu");
    world.Run(0.5f);
    const Variants& button = *world.Only<Variants>();
    struct Case
    {
        bool isOnline;
        const char* dictated;
        int look;
    };
    // The rows run in one world. Offline, a "1" is ignored; online, "7" after "1" still shows look
    // 1, and "0" brings back the first.
    for (const Case& c : {Case{true, "", 0}, {false, "1", 0}, {true, "1", 1}, {true, "7", 1}, {true, "0", 0}})
    {
        RemoteConfig::Instance().RemoteParameters["SET_MENU_VARIANT"] = c.dictated;
        world.Only<VariantsManager>()->GetVariants(c.isOnline);
        for (int look = 0; look < 2; ++look)
            EXPECT_EQ(button.ButtonVariants.at(std::size_t(look))->IsActive(), look == c.look) << c.dictated;
    }
}
