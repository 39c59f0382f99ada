/*
 * Announces a new screen size through two static events, so listeners need no reference to the
 * component.
 */
#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Raises events when the size of the screen has changed.
class ScreenChangeHandler : public engine::Component
{
public:
    static inline engine::Event<> ScreenSizeChanged;
    // Raised second, when LeastScreenWidth has already resized its camera, so CorneredElement
    // places by the new view.
    static inline engine::Event<> ScreenSizeChangedForAnimation;

protected:
    virtual void OnSizeChange() { ScreenSizeChanged.Raise(); }
    virtual void ScreenSizeChangeForAnimation() { ScreenSizeChangedForAnimation.Raise(); }
    void OnCreate() override;
    void OnUpdate() override;

private:
    int screenX = 0;
    int screenY = 0;
};
}
