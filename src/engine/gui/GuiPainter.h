#pragma once

#include "Gui.h"

namespace engine
{
/// Hands the controls to the window's overlay; without a window it does nothing.
void PaintGui(const std::vector<Gui::Command>& commands);

/// A piece of text in one look.
struct GuiTextRun
{
    std::string text;
    Color color;
    bool bold = false;
};

/// Takes <b> and <color=name> apart, line by line.
std::vector<std::vector<GuiTextRun>> SplitRichText(std::string_view text, const Color& color, bool richText);
}
