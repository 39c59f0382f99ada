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
    /// Throws std::runtime_error when there is no display. One that `fits` fills a screen that has less room.
    Window(const std::string& title, int width, int height, bool fits = false);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// In a small window of its own, until it is closed. Nothing without a display.
    static void ShowMessage(const std::string& title, const std::string& text);

    /// In pixels.
    int Width() const;
    int Height() const;
    /// Dots per inch of its display, if fingers can touch it; else 0.
    float TouchDensity() const;
    /// And back.
    void ToggleFullScreen();
    /// One that fills the screen has the screen's own size, and this one when it no longer does.
    void Resize(int width, int height, bool fillsScreen);
    /// The window system's number for it.
    std::uintptr_t Handle() const;
    SDL_Window* Sdl() const { return window; }

private:
    SDL_Window* window;
};
}
