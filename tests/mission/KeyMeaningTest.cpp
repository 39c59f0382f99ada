/*
 * Checks which meaning the back key and the menu key have in a given situation. A table sets a
 * KeySituation beside both expected meanings, and one loop asks MeaningOfBackKey and
 * MeaningOfMenuKey for them; no world is needed, as the situation is all that they are given.
 */
#include "mission/KeyMeaning.h"

#include <gtest/gtest.h>

using namespace Trevalo;
using enum KeyMeaning;

TEST(KeyMeaning, DependsOnWhatThePlayerHasBeforeHim)
{
    struct Case
    {
        const char* what;
        // Fields that a case doesn't name keep their defaults, so a row shows just what differs
        // from the plain situation.
        KeySituation now;
        KeyMeaning back, menu;
    };
    // Several rows set flags that compete, which pins down their order. With canClosePopup the
    // back key closes the popup while playing, but does nothing when an offer is open too. While a
    // story is told it means GoOn, unless the pause menu is in front; then it is TogglePauseMenu.
    for (const Case& c : std::initializer_list<Case>{
             {"first page of the main menu", {.isMainMenu = true, .windows = 1}, Nothing, OpenSettings},
             {"a later page", {.isMainMenu = true, .windows = 2}, GoBack, OpenSettings},
             {"garage", {.windows = 1}, Nothing, Nothing},
             {"driving", {.game = GameState::Playing}, TogglePauseMenu, OpenPauseMenu},
             {"pause menu", {.game = GameState::Playing, .windows = 1, .isPauseMenuInFront = true}, TogglePauseMenu, OpenPauseMenu},
             {"pause menu over a story",
              {.game = GameState::LoadingLevel, .windows = 2, .isPauseMenuInFront = true, .isBeingTold = true},
              TogglePauseMenu,
              Nothing},
             {"settings over it", {.game = GameState::Playing, .windows = 2}, GoBack, OpenPauseMenu},
             {"a popup", {.game = GameState::Playing, .canClosePopup = true}, ClosePopup, OpenPauseMenu},
             {"offer to continue", {.game = GameState::CheckingContinue, .isOfferOpen = true, .canClosePopup = true}, Nothing, Nothing},
             {"rewind", {.game = GameState::Playing, .isRewinding = true}, Nothing, Nothing},
             {"a moment before it", {.game = GameState::Playing, .isRunningBack = true}, Nothing, Nothing},
             {"video", {.game = GameState::Playing, .isVideoRunning = true, .isRewinding = true}, Nothing, Nothing},
             {"a story", {.game = GameState::WaitingForPlayer, .windows = 1, .isBeingTold = true}, GoOn, OpenPauseMenu},
             {"one in the menu", {.isMainMenu = true, .isVideoRunning = true, .windows = 2}, Nothing, Nothing},
             {"loading", {.game = GameState::LoadingLevel}, Nothing, Nothing},
             {"end screen", {.game = GameState::EndGameScreen, .windows = 1}, LeaveMission, LeaveMission},
             {"before its buttons are there", {.game = GameState::EndGameScreen, .windows = 1, .areResultsComing = true}, Nothing, Nothing},
             {"a page over it", {.game = GameState::EndGameScreen, .windows = 2}, GoBack, LeaveMission},
         })
    {
        EXPECT_EQ(MeaningOfBackKey(c.now), c.back) << c.what;
        EXPECT_EQ(MeaningOfMenuKey(c.now), c.menu) << c.what;
    }
}
