/*
 * Compares the screen's size with the last known one in each update and reports a difference.
 */
#include "ScreenChangeHandler.h"

#include "engine/render/Screen.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ScreenChangeHandler> registered;
}

void ScreenChangeHandler::OnCreate()
{
    // Taking the starting size here keeps the first update from reporting a change.
    screenX = engine::Screen::Current().width;
    screenY = engine::Screen::Current().height;
}

void ScreenChangeHandler::OnUpdate()
{
    const engine::Screen& screen = engine::Screen::Current();
    if (screenX == screen.width && screenY == screen.height)
        return;
    screenX = screen.width;
    screenY = screen.height;
    OnSizeChange();
    ScreenSizeChangeForAnimation();
}
}
