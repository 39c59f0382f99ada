#include "ButtonArranger.h"

#include "engine/gui/Gui.h"
#include "publisher/common/support/HXUtils.h"

#include <utility>

namespace TXSDK::Testing::Buttons
{
ButtonArranger::ButtonArranger(int buttonsInRow, float buttonHeightRatio, engine::GuiStyle buttonStyle, float startHeightRatio)
{
    SetParameters(buttonsInRow, buttonHeightRatio, std::move(buttonStyle), startHeightRatio);
}

void ButtonArranger::SetParameters(int inRow, float heightRatio, engine::GuiStyle style, float startRatio)
{
    RecalculateGrid(inRow);
    buttonHeightRatio = heightRatio;
    buttonStyle = std::move(style);
    startHeightRatio = startRatio;
}

void ButtonArranger::RecalculateGrid(int inRow)
{
    buttonsInRow = inRow;
    buttonWidthRatio = 1 / float(inRow);
}

bool ButtonArranger::FirstGUIButton(std::string_view text)
{
    lastButtonPosRatio = {0, startHeightRatio};
    return Button(text);
}

bool ButtonArranger::NextGUIButton(std::string_view text)
{
    MoveToNext();
    return Button(text);
}

engine::Rect ButtonArranger::GetNextButtonRect()
{
    MoveToNext();
    return GetCurrentButtonRect();
}

engine::Rect ButtonArranger::GetCurrentButtonRect() const
{
    return Utils::HXUtils::MakeRect(lastButtonPosRatio.x, lastButtonPosRatio.y, buttonWidthRatio, buttonHeightRatio);
}

engine::Vector2 ButtonArranger::GetNextPosRatio() const
{
    const float x = lastButtonPosRatio.x + buttonWidthRatio;
    // Rounding may leave the sum of the widths just below 1: a cell there would lie off the screen.
    if (x > 1 - buttonWidthRatio / 2)
        return {0, lastButtonPosRatio.y + buttonHeightRatio};
    return {x, lastButtonPosRatio.y};
}

void ButtonArranger::MoveToNext()
{
    lastButtonPosRatio = GetNextPosRatio();
    if (lastButtonPosRatio.y < 1)
        return;
    lastButtonPosRatio = {};
    RecalculateGrid(buttonsInRow + 1);
}

bool ButtonArranger::Button(std::string_view text) const
{
    return engine::Gui::Current().Button(GetCurrentButtonRect(), text, buttonStyle);
}
}
