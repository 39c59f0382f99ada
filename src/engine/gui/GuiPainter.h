#pragma once

#include "Gui.h"

namespace engine
{
// Call these between GuiContext's Begin and End.

void PaintGui(const std::vector<Gui::Command>& commands);
/// Height of a text that is wrapped at this width, margins included.
float GuiTextHeight(std::string_view text, float width, const GuiStyle& style);

/// A piece of text in one colour and weight.
struct GuiTextRun
{
    std::string text;
    Color color;
    bool bold = false;
};

/// Splits a text into lines, and these at their <b> and <color=name> marks.
std::vector<std::vector<GuiTextRun>> SplitRichText(std::string_view text, const Color& color, bool richText);
}
