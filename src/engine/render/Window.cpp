/*
 * Wraps an SDL window that is bound to X11. The constructor starts SDL's video part before it
 * creates the window, and the destructor undoes both in reverse order. Size and full-screen state
 * are asked of SDL on each call, so there is no copy that could become stale.
 */
#include "Window.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include <algorithm>
#include <stdexcept>

namespace engine
{
Window::Window(const std::string& title, int width, int height, bool fits)
{
    // OGRE only draws into X11 windows, under Wayland through XWayland. So this overrides SDL_VIDEODRIVER.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "x11", SDL_HINT_OVERRIDE);
    // "0" asks the window manager to keep its compositor running while our window is open.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // Tells SDL that the program has its own main(), without which its initialisation may refuse.
    SDL_SetMainReady();
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(std::string("No window can be opened: ") + SDL_GetError());
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    constexpr int titleBar = 40; // its height, about
    // Begins as the wanted size, so without `fits`, or if the query fails, std::min() below
    // changes nothing. With 1050 usable rows, a height of 1020 counts as too large, since 1020 +
    // 40 = 1060.
    SDL_Rect room{0, 0, width, height};
    const bool isTooLarge = fits && SDL_GetDisplayUsableBounds(0, &room) == 0 && (width > room.w || height + titleBar > room.h);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, std::min(width, room.w),
                              std::min(height, room.h), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | (isTooLarge ? SDL_WINDOW_MAXIMIZED : 0));
    if (!window)
        throw std::runtime_error(std::string("No window can be opened: ") + SDL_GetError());
}

Window::~Window()
{
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::ShowMessage(const std::string& title, const std::string& text)
{
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

float Window::TouchDensity() const
{
    float dots = 0;
    const bool isKnown = SDL_GetNumTouchDevices() > 0 && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dots, nullptr, nullptr) == 0;
    return isKnown ? dots : 0;
}

int Window::Width() const
{
    int width = 0;
    SDL_GetWindowSize(window, &width, nullptr);
    return width;
}

int Window::Height() const
{
    int height = 0;
    SDL_GetWindowSize(window, nullptr, &height);
    return height;
}

void Window::ToggleFullScreen()
{
    // The flag has several bits, one of them shared with SDL's other full-screen mode, so either
    // mode counts as full.
    const bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
    SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::Resize(int width, int height, bool fillsScreen)
{
    SDL_SetWindowFullscreen(window, fillsScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    SDL_SetWindowSize(window, width, height);
}

std::uintptr_t Window::Handle() const
{
    SDL_SysWMinfo info;
    // SDL reads the version to learn the layout of the struct, so it has to be filled in before
    // the call.
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info))
        throw std::runtime_error(std::string("The window has no handle: ") + SDL_GetError());
    // `info` holds a union; its x11 member is the right one because the constructor forces that
    // driver.
    return info.info.x11.window;
}
}
