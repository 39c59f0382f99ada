/*
 * Stacks a panel's rows by moving a pixel position down with each request.
 */
#include "ToolPanel.h"

#include "engine/gui/Gui.h"
#include "engine/object/Fields.h"
#include "engine/render/Screen.h"

namespace Testing::Small
{
void ToolPanel::Describe(engine::Fields<ToolPanel>& fields) { fields.Add<&ToolPanel::corner>(); }

engine::Rect ToolPanel::Row(float width, float height)
{
    const engine::Vector2 screen = engine::Screen::Current().Size();
    // On a screen of 1000 by 800, Row(0.2, 0.1) is 200 by 80 pixels.
    const engine::Rect row{corner.x * screen.x, nextRow, width * screen.x, height * screen.y};
    nextRow += row.height;
    return row;
}

void ToolPanel::OnGui()
{
    // Starts over, or rows would drift down with each call.
    nextRow = corner.y * engine::Screen::Current().Size().y;
    engine::Gui::Current().SetDepth(depth);
    Draw();
    engine::Gui::Current().SetDepth(0);
}
}
