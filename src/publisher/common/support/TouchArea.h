#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

namespace TXSDK::Utils::ScreenInput
{
/// Raises an event when a touch ends in a given rectangle of the screen. Without a rectangle it does nothing.
class TouchArea : public engine::Component
{
public:
    engine::Event<> AreaTouchUpEvent;

    /// In pixels from the TOP left. An empty rectangle is ignored.
    void SetAreaToMonitor(const engine::Rect& area);
    bool IsTouchInArea(engine::Vector2 position) const { return monitoredArea.Contains(GetPosition4GUI(position)); }
    /// Converts from screen pixels, which count from the bottom left.
    static engine::Vector2 GetPosition4GUI(engine::Vector2 position);

protected:
    void OnUpdate() override;

private:
    engine::Rect monitoredArea;
};
}
