/*
 * Drives a lever with simulated touches and checks the order of its state changes. A preference
 * command on the same object supplies the first state and stores the last one.
 */
#include "ui/widgets/StateControll.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "mission/PrefCommands.h"
#include "ui/TestGui.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(StateControll, StepsByTapsAndSlidesAndIsRemembered)
{
    TestGui gui;
    PluginAgents::RemotePrefsAgent::SetInt(PrefNamesInt::GearBoxState, 1);
    const engine::Handle<engine::SceneObject> object = gui.Touchable("lever", {0, 0}, {20, 60});
    const engine::Handle<StateControll> lever = object->Add<StateControll>();
    lever->maxState = 2;
    object->Add<PrefStateControlCommand>()->pref = PrefNamesInt::GearBoxState;
    object->SetActive(true);
    gui.Frame();
    EXPECT_EQ(lever->State(), 1);
    std::string states;
    lever->StateChange.Add([&](int state, int last) { states += std::to_string(last) + std::to_string(state) + " "; });
    gui.Tap({0, 20});
    gui.Tap({0, 20}); // already at its end
    gui.Tap({0, -20});
    gui.Down({0, 20}); // a slide changes one step in its direction
    gui.Move({0, 10});
    gui.Move({0, 4});
    gui.Up();
    lever->allowRotateState = true;
    gui.Tap({0, -20});
    // Each pair is the old state, then the new one. The second tap at 2 adds nothing, the slide's
    // two moves make a single step from 1 to 0, and with rotation allowed a step down from 0 wraps
    // to 2.
    EXPECT_EQ(states, "12 21 10 02 ");
    EXPECT_EQ(PluginAgents::RemotePrefsAgent::GetInt(PrefNamesInt::GearBoxState), 2);
}
}
