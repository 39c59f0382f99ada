#pragma once

#include "InputSource.h"

#include <memory>

union SDL_Event;

namespace engine
{
class Window;

/// The real keyboard, mouse, touch screen and pads. Also tells the world when the window loses the focus or is closed, and
/// fills the screen with it at F11 or Alt+Enter.
class SdlInput : public InputSource
{
public:
    explicit SdlInput(Window& window);
    ~SdlInput() override;

protected:
    void Poll() override;

private:
    struct Devices;
    void Handle(const SDL_Event& event);
    void ReadPads();
    Vector2 FromTop(float x, float y) const;

    Window& window;
    std::unique_ptr<Devices> devices;
};
}
