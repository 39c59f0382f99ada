#pragma once

#include "Gui.h"

namespace engine
{
// Within a frame of GuiContext.

void PaintGui(const std::vector<Gui::Command>& commands);
/// Of a text that is wrapped at this width, with its edges.
float GuiTextHeight(std::string_view text, float width, const GuiStyle& style);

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
