#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
class GameManager;
class MenuWindow;

/// Pauses the mission while the menu window on its object is open. Play goes on behind a countdown, once no other of this kind is.
class GameplayPausingMenu : public engine::Component
{
protected:
    /// Or will be again, when what was opened from there is closed.
    static bool IsAnyOpen();

    void OnStart() override;
    virtual void PauseGame(GameManager& game);
    virtual void ResumeGame(GameManager& game);

    std::string menuName;                  ///< else its object's
    bool pauseStateBeforeMenuOpen = false; ///< somebody else had paused; it stays so when the menu closes

private:
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleCountdownOver();
};
}
