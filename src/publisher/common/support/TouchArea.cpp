/*
 * Compares ended touches with one rectangle in every update and raises an event for a hit. Touches
 * count y from the bottom and the rectangle counts it from the top, so IsTouchInArea converts the
 * touch first.
 */
#include "TouchArea.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/input/InputSource.h"
#include "engine/render/Screen.h"

namespace TXSDK::Utils::ScreenInput
{
void TouchArea::SetAreaToMonitor(const engine::Rect& area)
{
    // The same rectangle again is ignored too, so repeated calls don't fill the log.
    if ((area.width == 0 && area.height == 0) || area == monitoredArea)
        return;
    monitoredArea = area;
    TXLogger::Info("SetMonitoredArea: " + engine::ToText(monitoredArea), Enums::HXLogLevel::LOW, this);
}

engine::Vector2 TouchArea::GetPosition4GUI(engine::Vector2 position)
{
    // On a screen 1080 high, y 100 becomes 980.
    return {position.x, float(engine::Screen::Current().height) - position.y};
}

void TouchArea::OnUpdate()
{
    for (const engine::Touch& touch : engine::Input().Touches()) // includes the mouse
        if (touch.phase == engine::TouchPhase::Ended && IsTouchInArea(touch.position))
        {
            TXLogger::Info("Touch up on " + Object().Name() + ". Area: " + engine::ToText(monitoredArea), Enums::HXLogLevel::LOW, this);
            // Two fingers lifted in the rectangle in the same update raise the event twice.
            AreaTouchUpEvent.Raise();
        }
}
}
