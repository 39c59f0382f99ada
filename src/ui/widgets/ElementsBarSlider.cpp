/*
 * Steps an ElementsBar while one of two buttons is held. The button events only set the direction
 * and the pressed flag; OnUpdate does the stepping and shortens the wait after each step.
 */
#include "ElementsBarSlider.h"

#include "ElementsBar.h"
#include "engine/data/Log.h"
#include "ui/input/Button.h"

#include <algorithm>
#include <limits>

namespace Trevalo
{
namespace
{
const engine::Registered<ElementsBarSlider> registered;
}

void ElementsBarSlider::Describe(engine::Fields<ElementsBarSlider>& fields)
{
    fields.Add<&ElementsBarSlider::debug, &ElementsBarSlider::buttons, &ElementsBarSlider::valueChangeIntervalMax,
               &ElementsBarSlider::valueChangeIntervalMin>();
}

void ElementsBarSlider::OnStart()
{
    bar = Get<ElementsBar>();
    if (buttons.size() < 2)
        return;
    for (int i = 0; i < 2; ++i)
    {
        On(buttons[i]->ButtonDown, [this, change = i == 0 ? 1 : -1] {
            isPressed = true;
            valueChange = change;
            ResetValueChangeInterval();
        });
        On(buttons[i]->ButtonUp, [this] { isPressed = false; });
        On(buttons[i]->ButtonCancel, [this] { isPressed = false; });
    }
}

void ElementsBarSlider::ResetValueChangeInterval()
{
    valueChangeIntervalCurrent = valueChangeIntervalMax;
    // Any time since minus infinity exceeds the interval, so the first update after a press steps
    // without waiting.
    startTime = -std::numeric_limits<float>::infinity();
}

void ElementsBarSlider::OnUpdate()
{
    if (debug)
        engine::Log().Info(std::to_string(bar->ValueInt()));
    // Real time keeps the buttons working while game time stands still.
    const float now = GameTime().RealNow();
    if (!isPressed || now - startTime <= valueChangeIntervalCurrent)
        return;
    bar->SetValueInt(bar->ValueInt() + valueChange);
    // With the default limits of 0.9 and 0.1, the waits after the first step are 0.45, 0.225,
    // 0.1125 and then 0.1 seconds. The minimum must not exceed the maximum, as std::clamp
    // requires.
    valueChangeIntervalCurrent = std::clamp(valueChangeIntervalCurrent * 0.5f, valueChangeIntervalMin, valueChangeIntervalMax);
    startTime = now;
}
}
