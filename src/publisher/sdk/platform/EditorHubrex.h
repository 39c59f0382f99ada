#pragma once

#include "PlatformHubrex.h"

/// The SDK's platform layer where no platform's own services stand behind it: settings come from the packed property list,
/// and dialogs are drawn with the simple GUI.
class EditorHubrex : public PlatformHubrex
{
public:
    void Initialize() override;

    void ShowPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons) override;
    void ShowPrompt(const std::string& title, const std::string& message, const std::vector<std::string>& placeholders) override;
    void ShowUpdatePopup() override;
    void BlockBackFromBackground() override;

protected:
    void OnGui() override;
    void InitUtilityProviders() override;
    void InitAdProviders() override;

private:
    void InitParams();
    void InitOwnProvider(const std::string& tag, const std::string& objectName);
    void DrawAlert();
    void DrawPrompt();

    bool alertActive = false; ///< comes first when both are
    bool promptActive = false;
    int alertFrame = 0; ///< in which it came
    std::string title;
    std::string message;
    std::vector<std::string> buttons;
    std::size_t chosen = 0;                ///< of the buttons: the yellow one, which Enter presses
    std::vector<std::string> placeholders; ///< what the player has typed
};
