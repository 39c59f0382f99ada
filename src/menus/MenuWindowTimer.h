#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Button;
class MenuWindow;
class RoundProgress;

/// Gives a window a time limit, after which one of its buttons is pressed automatically.
class MenuWindowTimer : public engine::Component
{
public:
    float defaultMenuTimeLimit = 5; ///< seconds, unless the remote parameter says otherwise
    std::string remoteTimeLimitKey = "POPUP_TIME_LIMIT";
    std::string menuWindowName;
    engine::Handle<Button> menuTimeoutButton;
    engine::Handle<RoundProgress> roundProgress;

    static void Describe(engine::Fields<MenuWindowTimer>& fields);

protected:
    void OnCreate() override;
    void OnPause(bool pause) override;

private:
    void OnWindow(engine::Event<MenuWindow&>& event, void (MenuWindowTimer::*handler)());
    void HandleMenuOpen();
    void HandleMenuOpened();
    void HandleMenuClose();
    void PauseForVideo();

    bool pausedByEvent = false; ///< until the window opens again
};
}
