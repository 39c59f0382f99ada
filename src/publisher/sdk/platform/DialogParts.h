#pragma once

#include "engine/math/Rect.h"

#include <string>

/// Draws the parts of the SDK's own dialogs, inside OnGui. Rectangles are in pixels from the top left.
namespace DialogParts
{
/// Converts fractions of the screen to pixels.
engine::Rect At(float x, float y, float width, float height);

/// Draws the dialog's background, which blocks input to everything else.
void Panel(const engine::Rect& at);
/// `size` is that of the letters, as a fraction of the screen's height.
void Title(const engine::Rect& at, const std::string& text, float size = 0.075f);
void Message(const engine::Rect& at, const std::string& text, float size = 0.038f);
/// Looks like the buttons of the menus: the primary one is yellow.
bool Button(const engine::Rect& at, const std::string& text, bool isPrimary, float size = 0.045f);
}
