#pragma once

#include "GameManager.h"

#include <optional>

namespace Trevalo
{
/// What the back key and the menu key can do.
enum class KeyMeaning
{
    Nothing,
    ClosePopup,
    GoBack,
    GoOn, ///< as Enter does
    LeaveMission,
    OpenPauseMenu,
    TogglePauseMenu,
    OpenSettings,
};

/// What the player has before him when he presses one of them.
struct KeySituation
{
    std::optional<GameState> game; ///< none outside missions
    bool isMainMenu = false;
    bool isVideoRunning = false;
    bool isRewinding = false;
    bool isRunningBack = false; ///< time does so by itself, for a moment after a crash
    bool hasPopup = false;
    bool canClosePopup = false; ///< some popups belong to the screen, others to the game
    int windows = 0;            ///< pages that were opened one after another
    bool isPauseMenuInFront = false;
    bool isBeingTold = false;      ///< a story or the like, after which the game goes on by itself
    bool areResultsComing = false; ///< the end screen has no buttons yet
};

KeyMeaning MeaningOfBackKey(const KeySituation& now);
KeyMeaning MeaningOfMenuKey(const KeySituation& now);
}
