#pragma once

#include "mission/KeyMeaning.h"
#include "ui/input/ButtonCommand.h"

#include <string>

namespace Trevalo
{
/// Handles Escape and the menu key, on every screen.
class BackButtonHandler : public engine::Component
{
public:
    std::string closeGamePopupTitle = "Exit Game";
    std::string closeGamePopupText = "Do you want to exit the game?";
    std::vector<std::string> closeGamePopupButtons{"YES", "NO"}; ///< the first one exits
    std::string pauseMenuName = "PauseMenu";
    std::string loadinMenuName = "Loading";
    std::string settingsMenuName = "Settings";
    std::vector<std::string> ignoredPopups{"DrivePopup", "UnlockPopup", "BackgroundMenu"}; ///< Escape doesn't close these
    std::vector<std::string> toldMenus{"StoryMenu", "MissionDescription", "Comic"};

    static engine::Handle<BackButtonHandler> Instance();
    static void Describe(engine::Fields<BackButtonHandler>& fields);

    void HandleBackButton() { Do(MeaningOfBackKey(Situation())); }
    void HandleMenuButton() { Do(MeaningOfMenuKey(Situation())); }
    /// Asks whether to leave the program.
    void OpenCloseGamePopup();

protected:
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    KeySituation Situation() const;
    void Do(KeyMeaning meaning);
    void LeaveMission();
    void TogglePauseMenu();
    void HandleHubrexPopupButtonClickEvent(const std::string& button);

    bool closeGamePopupOpened = false;
};

/// Makes its button ask whether to leave the program.
class CloseGameCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button& pressed) override;
};
}
