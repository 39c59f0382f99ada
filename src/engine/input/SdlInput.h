#pragma once

#include "InputSource.h"
#include "SdlPads.h"

union SDL_Event;

namespace engine
{
class Window;

/// The real keyboard, mouse, touch screen and pads. Also pauses the world when the window loses the focus, quits when it is closed, and
/// toggles full screen with F11 or Alt+Enter.
class SdlInput : public InputSource
{
public:
    explicit SdlInput(Window& window);

    bool HasTouchScreen() const override;
    std::string Clipboard() const override;
    void SetClipboard(const std::string& text) override;
    void SetTyping(bool value) override;
    void SetMouseConfined(bool value) override;

protected:
    void Poll() override;

private:
    void Handle(const SDL_Event& event);
    void FindHiddenPress();
    Vector2 FromTop(float x, float y) const;

    Window& window;
    SdlPads pads;
    bool wasLetGo = false; ///< the left button has been released without SDL noticing
};
}
