#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class ObserverCollider;
class ObserverTouch;

/// Base of components that react to touches on a collider: the one on their own object, or the first below it.
class TouchSurface : public engine::Component
{
public:
    engine::Handle<ObserverCollider> observerCollider;

    static void Describe(engine::Fields<TouchSurface>& fields);

    /// Acts as if a finger had been lifted from it.
    void Release();

    template <class T>
    engine::Handle<T> GetComponentCustom() const
    {
        return FindBelow<T>(engine::Including::Inactive);
    }

protected:
    void OnCreate() override;
    void OnStart() override;

    virtual void HandleColliderTouchDown(ObserverTouch&) {}
    virtual void HandleColliderTouchUp(ObserverTouch&) {}
    virtual void HandleColliderBeginMove(ObserverTouch&) {}
    virtual void HandleColliderMoving(ObserverTouch&) {}
    virtual void HandleColliderEndMove(ObserverTouch&) {}
    virtual void HandleColliderTouchCancel(ObserverTouch&) {}
};
}
