#pragma once

#include "engine/gui/GuiSkin.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector2.h"

#include <string_view>

namespace TXSDK::Testing::Buttons
{
/// Places the buttons of a testers' screen in equal cells, row by row. Every GUI pass calls FirstGUIButton once, then NextGUIButton for
/// each further button. Sizes are fractions of the screen.
class ButtonArranger
{
public:
    ButtonArranger(int buttonsInRow, float buttonHeightRatio, engine::GuiStyle buttonStyle, float startHeightRatio);

    /// The current cell stays.
    void SetParameters(int buttonsInRow, float buttonHeightRatio, engine::GuiStyle buttonStyle, float startHeightRatio);
    void RecalculateGrid(int buttonsInRow);

    /// True when it was pressed in this pass.
    bool FirstGUIButton(std::string_view text);
    bool NextGUIButton(std::string_view text);
    /// For a control that is no button.
    engine::Rect GetNextButtonRect();
    void SkipButton() { MoveToNext(); }

    engine::Rect GetCurrentButtonRect() const;
    /// Where the next cell would begin, even if that is below the screen.
    engine::Vector2 GetNextPosRatio() const;

private:
    /// After the last row on the screen, continues at the top with one more button in each row.
    void MoveToNext();
    bool Button(std::string_view text) const;

    int buttonsInRow = 1;
    float buttonWidthRatio = 1;
    float buttonHeightRatio = 0;
    float startHeightRatio = 0;
    engine::Vector2 lastButtonPosRatio;
    engine::GuiStyle buttonStyle;
};
}
