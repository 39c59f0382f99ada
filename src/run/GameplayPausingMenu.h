#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
class GameManager;
class MenuWindow;

/// Pauses the mission while the menu window on its object is open. When the last such menu has closed, play resumes after a countdown.
class GameplayPausingMenu : public engine::Component
{
protected:
    /// Includes menus that are hidden behind a window opened from them.
    static bool IsAnyOpen();

    void OnStart() override;
    virtual void PauseGame(GameManager& game);
    virtual void ResumeGame(GameManager& game);

    std::string menuName;                  ///< if empty, the object's name
    bool pauseStateBeforeMenuOpen = false; ///< the game was paused already, and stays so when the menu closes

private:
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleCountdownOver();
};
}
