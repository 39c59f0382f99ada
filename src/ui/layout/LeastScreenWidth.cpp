/*
 * Sets the orthographic size of the camera on creation and after each screen size change.
 */
#include "LeastScreenWidth.h"

#include "ScreenChangeHandler.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<LeastScreenWidth> registered;
}

void LeastScreenWidth::Describe(engine::Fields<LeastScreenWidth>& fields)
{
    fields.Add<&LeastScreenWidth::width, &LeastScreenWidth::height>();
}

void LeastScreenWidth::OnCreate()
{
    On(ScreenChangeHandler::ScreenSizeChanged, &LeastScreenWidth::Fit);
    Fit();
}

void LeastScreenWidth::Fit()
{
    const engine::Screen& screen = engine::Screen::Current();
    // With the defaults, 4:3 needs a height of 139.5 and gives 69.75; 16:9 needs only 104.6, so
    // 120 wins and gives 60.
    Get<engine::Camera>()->orthographicSize = std::max(height, width * float(screen.height) / float(screen.width)) / 2;
}
}
