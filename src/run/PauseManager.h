#pragma once

#include "GameplayPausingMenu.h"

namespace Trevalo
{
/// Pauses the mission while the pause menu is open, and opens it when the player turns to another program.
class PauseManager : public GameplayPausingMenu
{
public:
    PauseManager() { menuName = "PauseMenu"; }
    static void Describe(engine::Fields<PauseManager>& fields);

protected:
    void OnStart() override;
    void OnPause(bool paused) override { StartRoutine(FollowApplication(paused), "FollowApplication"); }
    void PauseGame(GameManager& game) override;
    void ResumeGame(GameManager& game) override;

private:
    void HandleLevelLoaded();
    engine::Routine FollowApplication(bool paused);
    void OpenMenuAtOnce();

    bool applicationBeingPaused = false; ///< the menu is opening because the program went into the background
};
}
