#pragma once

#include "InputSource.h"

#include <memory>

union SDL_Event;

namespace engine
{
class Window;

/// The real keyboard, mouse, touch screen and pads. Also tells the world when the window loses the focus or is closed.
class SdlInput : public InputSource
{
public:
    explicit SdlInput(const Window& window);
    ~SdlInput() override;

protected:
    void Poll() override;

private:
    struct Devices;
    void Handle(const SDL_Event& event);
    void ReadPads();
    Vector2 FromTop(float x, float y) const;

    const Window& window;
    std::unique_ptr<Devices> devices;
};
}
