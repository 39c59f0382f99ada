#pragma once

#include "PlatformHubrex.h"

/// The SDK's platform layer for systems without services of their own: settings come from the packed property list, and dialogs are drawn
/// with engine::Gui.
class EditorHubrex : public PlatformHubrex
{
public:
    void Initialize() override;

    void ShowPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons) override;
    void ShowPrompt(const std::string& title, const std::string& message, const std::vector<std::string>& placeholders, bool) override;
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

    bool alertActive = false; ///< is shown first if both are active
    bool promptActive = false;
    int alertFrame = 0; ///< frame in which the alert was opened
    std::string title;
    std::string message;
    std::vector<std::string> buttons;
    std::size_t chosen = 0;                ///< index of the yellow button, which Enter presses
    std::vector<std::string> placeholders; ///< contents of the text fields
};
