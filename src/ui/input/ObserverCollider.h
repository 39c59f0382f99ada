#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class ObserverTouch;

/// Makes the hit box on its object a target for touches, and raises events for them.
class ObserverCollider : public engine::Component
{
public:
    bool cancelOnExitCollider = true; ///< a touch that leaves it is cancelled at once
    bool isMultitouch = false;        ///< a second finger may touch it too
    bool multiColliderTouch = false;  ///< may be held together with others; a touch here cancels those on targets that may not
    void* userData = nullptr;

    using TouchEvent = engine::Event<ObserverTouch&>;
    TouchEvent TouchUp, TouchDown, TouchCancel, Click, DoubleClick, LongClick, BeginMove, Moving, EndMove, FocusOn, FocusOff;

    static void Describe(engine::Fields<ObserverCollider>& fields);

    bool HasFocus() const { return hasFocus; }
    bool HitTest() const { return IsActiveAndEnabled(); }

    virtual void OnBeginMove(ObserverTouch& touch) { BeginMove.Raise(touch); }
    virtual void OnMoving(ObserverTouch& touch) { Moving.Raise(touch); }
    virtual void OnEndMove(ObserverTouch& touch) { EndMove.Raise(touch); }
    virtual void OnTouchDown(ObserverTouch& touch) { TouchDown.Raise(touch); }
    virtual void OnTouchUp(ObserverTouch& touch) { TouchUp.Raise(touch); }
    virtual void OnTouchCancel(ObserverTouch& touch) { TouchCancel.Raise(touch); }
    virtual void OnClick(ObserverTouch& touch) { Click.Raise(touch); }
    virtual void OnLongClick(ObserverTouch& touch) { LongClick.Raise(touch); }
    virtual void OnDoubleClick(ObserverTouch& touch) { DoubleClick.Raise(touch); }
    virtual void OnFocusOn(ObserverTouch& touch);
    virtual void OnFocusOff(ObserverTouch& touch);

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    bool hasFocus = false;
};
}
