#pragma once

#include "engine/math/Rect.h"

#include <string>

/// What the SDK's own dialogs are drawn with, inside OnGui. Rectangles count pixels from the top left.
namespace DialogParts
{
/// In fractions of the screen.
engine::Rect At(float x, float y, float width, float height);

/// Nothing else can be pressed while it is there.
void Panel(const engine::Rect& at);
/// `size`: of the letters, in fractions of the screen's height.
void Title(const engine::Rect& at, const std::string& text, float size = 0.075f);
void Message(const engine::Rect& at, const std::string& text, float size = 0.038f);
/// As the buttons of the menus look: the one next step is yellow.
bool Button(const engine::Rect& at, const std::string& text, bool isPrimary, float size = 0.045f);
}
