#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

namespace TXSDK::Utils::ScreenInput
{
/// Tells when a touch ends in one rectangle of the screen. Without a rectangle it watches nothing.
class TouchArea : public engine::Component
{
public:
    engine::Event<> AreaTouchUpEvent;

    /// Pixels from the TOP left. An empty one changes nothing.
    void SetAreaToMonitor(const engine::Rect& area);
    bool IsTouchInArea(engine::Vector2 position) const { return monitoredArea.Contains(GetPosition4GUI(position)); }
    /// From pixels of the screen, which count from the lower left.
    static engine::Vector2 GetPosition4GUI(engine::Vector2 position);

protected:
    void OnUpdate() override;

private:
    engine::Rect monitoredArea;
};
}
