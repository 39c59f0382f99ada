#pragma once

#include "Alignment.h"
#include "TouchSurface.h"
#include "engine/math/Bounds.h"

namespace Trevalo
{
class BoundsObject;

/// A value from 0 to 1 that is set by dragging a handle along a track.
class DragSlider : public TouchSurface
{
public:
    using Vector3 = engine::Vector3;

    engine::Handle<engine::SceneObject> sliderHandle;
    engine::Handle<engine::SceneObject> currentValueBar; ///< scaled by the value; may be missing
    float defaultValue = 1;
    engine::Handle<BoundsObject> slideBounds; ///< the track; defaults to the one on its own object
    Alignment alignment = Alignment::Horizontal;
    bool lerpValue = false; ///< the value eases towards the handle
    float lerpSpeed = 8;

    engine::Event<float> ValueChanged;

    static void Describe(engine::Fields<DragSlider>& fields);

    float Value() const { return sliderValue; }
    /// Sets the value and raises ValueChanged, but doesn't move the handle.
    void StoreValue(float value);
    /// Moves the handle too. The value is stored and reported as given, without clamping.
    void SetValue(float value);
    void SetValueWithoutEvent(float value);
    void HandleSliderMove(const Vector3& touchPosition);
    void SetHandlePosition(const Vector3& touchPosition);
    void CalculateValue();
    void SetBar();

protected:
    void OnStart() override;
    void OnUpdate() override;
    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch&) override { EndDrag(); }
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch&) override { EndDrag(); }
    void HandleColliderTouchCancel(ObserverTouch&) override { EndDrag(); }

private:
    void EndDrag();

    float sliderValue = 0;
    float desiredValue = 0;
    engine::Bounds tmpBounds;
    float lastRealTime = 0;
};
}
