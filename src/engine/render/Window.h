#pragma once

#include <cstdint>
#include <string>

struct SDL_Window;

namespace engine
{
/// The program's window. Input reads its events, a View draws into it.
class Window
{
public:
    /// Throws std::runtime_error when there is no display. With `fits`, a window that is larger than the screen is maximised.
    Window(const std::string& title, int width, int height, bool fits = false);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// Shows a message box and waits until it is closed. Does nothing without a display.
    static void ShowMessage(const std::string& title, const std::string& text);

    /// In pixels.
    int Width() const;
    int Height() const;
    /// Dots per inch of its display, if there is a touch screen; else 0.
    float TouchDensity() const;
    void ToggleFullScreen();
    /// A full-screen window has the screen's size; `width` and `height` apply when it leaves full screen.
    void Resize(int width, int height, bool fillsScreen);
    /// The X11 window ID.
    std::uintptr_t Handle() const;
    SDL_Window* Sdl() const { return window; }

private:
    SDL_Window* window;
};
}
