#pragma once

#include "engine/math/Color.h"
#include "engine/sprite/SpritePlane.h"

#include <memory>

namespace engine
{
class Texture;

/// How a control of the immediate-mode GUI looks.
struct GuiStyle
{
    std::shared_ptr<Texture> background;   ///< a single colour, or none
    std::shared_ptr<Texture> onBackground; ///< while it is pressed; none: same as `background`
    Color textColor{1, 1, 1, 1};
    Anchor alignment = Anchor::MiddleCenter;
    int fontSize = 16;  ///< pixels
    float rounding = 4; ///< of the background's corners, pixels
    bool wordWrap = false;
    bool richText = true; ///< interprets <b> and <color=name>
};

/// The looks of all controls.
struct GuiSkin
{
    GuiStyle box;
    GuiStyle label;
    GuiStyle button;
    GuiStyle textField;

    static std::shared_ptr<GuiSkin> Default();
};
}
