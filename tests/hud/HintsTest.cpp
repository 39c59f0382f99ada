#include "hud/hints/HintsManager.h"

#include "levels/Mission.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(Hints, ThoseThatWaitedAreForgottenInTheNextRun)
{
    Mission mission("level19");
    const std::string& typed = Hints::HintsManager::Instance()->hintBorderText->Text();
    mission.Wait(1);
    const std::string begins = typed.substr(0, 3);
    Hints::HintsManager::Instance()->ShowHint(1); // the road speaks while the task is still typed
    mission.Game().RestartLevel();
    mission.Load();
    mission.Wait(1);
    EXPECT_EQ(typed.substr(0, 3), begins);
}

TEST(Hints, ThoseThatWaitedGoBackWithTheTime)
{
    Mission mission("level19");
    Hints::HintsManager& hints = *Hints::HintsManager::Instance();
    mission.Start();
    hints.ShowHint(1);
    GameStateRecorder::Instance()->StartRewind();
    GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular);
    hints.ShowHint(-2);
    mission.Wait(1);
    const std::string begins = hints.hintBorderText->Text().substr(0, 3);
    mission.Game().RestartLevel();
    mission.Load();
    mission.Wait(1);
    EXPECT_EQ(hints.hintBorderText->Text().substr(0, 3), begins) << "the mission's own one, at once";
}
}
