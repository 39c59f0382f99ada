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

/// The state of the game when the player presses one of these keys.
struct KeySituation
{
    std::optional<GameState> game; ///< none outside missions
    bool isMainMenu = false;
    bool isVideoRunning = false;
    bool isRewinding = false;
    bool isRunningBack = false; ///< the short automatic rewind after a crash
    bool isOfferOpen = false;   ///< a menu offers to continue after a crash or a timeout
    bool canClosePopup = false; ///< false for popups that the player must not dismiss, such as "Loading"
    int windows = 0;            ///< number of windows opened on top of one another
    bool isPauseMenuInFront = false;
    bool isBeingTold = false;      ///< a story, comic or description is showing; the game continues after it
    bool areResultsComing = false; ///< the end screen has no buttons yet
};

KeyMeaning MeaningOfBackKey(const KeySituation& now);
KeyMeaning MeaningOfMenuKey(const KeySituation& now);
}
