/*
 * Turns a finger's place on a track into a value from 0 to 1. A touch moves the handle within the
 * track, and the handle's place is read back as desiredValue. Without lerpValue this is stored at
 * once; with it, OnUpdate eases sliderValue towards it in real time and switches itself off on
 * arrival. The handle is placed and read by tmpBounds, which must be fetched before either step.
 */
#include "DragSlider.h"

#include "ObserverCollider.h"
#include "ObserverTouch.h"
#include "engine/math/Approach.h"
#include "ui/layout/BoundsObject.h"

namespace Trevalo
{
namespace
{
const engine::Registered<DragSlider> registered;
constexpr float lerpBuffer = 0.0005f; ///< closer than this, the value has arrived
}

void DragSlider::Describe(engine::Fields<DragSlider>& fields)
{
    fields.Base<TouchSurface>()
        .Add<&DragSlider::sliderHandle, &DragSlider::currentValueBar, &DragSlider::defaultValue, &DragSlider::slideBounds,
             &DragSlider::alignment, &DragSlider::lerpValue, &DragSlider::lerpSpeed>();
}

void DragSlider::OnStart()
{
    TouchSurface::OnStart();
    observerCollider->cancelOnExitCollider = false; // fingers don't follow the track exactly
    if (!slideBounds)
        slideBounds = Get<BoundsObject>();
    // Needs the track, so it has to follow the fallback above.
    SetValueWithoutEvent(defaultValue);
    StoreValue(defaultValue);
    // Updates serve only the easing, and both values are equal now.
    SetEnabled(false);
}

void DragSlider::StoreValue(float value)
{
    sliderValue = value;
    ValueChanged.Raise(value);
}

void DragSlider::SetValue(float value)
{
    // This order matters: the first call places the handle and clamps, the second overwrites the
    // stored value. Given 1.5, the handle stands at the end of the track while Value returns 1.5.
    SetValueWithoutEvent(value);
    StoreValue(value);
}

void DragSlider::SetValueWithoutEvent(float value)
{
    tmpBounds = slideBounds->Bounds();
    sliderValue = desiredValue = engine::Clamp01(value);
    SetBar();
    const int axis = int(alignment);
    Vector3 position = sliderHandle->Position();
    // On a track from 2 to 6, a value of 0.25 puts the handle at 3.
    position[axis] = tmpBounds.Min()[axis] + tmpBounds.Size()[axis] * sliderValue;
    SetHandlePosition(position);
}

void DragSlider::SetHandlePosition(const Vector3& touchPosition)
{
    const int axis = int(alignment);
    Vector3 position = sliderHandle->Position();
    // Only the coordinate along the track follows the finger; the others stay as they are.
    position[axis] = std::clamp(touchPosition[axis], tmpBounds.Min()[axis], tmpBounds.Max()[axis]);
    sliderHandle->SetPosition(position);
}

void DragSlider::CalculateValue()
{
    const int axis = int(alignment);
    // The way back from place to value: 3 on a track from 2 to 6 gives 0.25. The track must have a
    // length along its axis.
    desiredValue = (sliderHandle->Position()[axis] - tmpBounds.Min()[axis]) / tmpBounds.Size()[axis];
    if (!lerpValue)
        StoreValue(desiredValue);
}

void DragSlider::SetBar()
{
    if (!currentValueBar)
        return;
    Vector3 scale = currentValueBar->LocalScale();
    scale[int(alignment)] = sliderValue;
    currentValueBar->SetLocalScale(scale);
}

void DragSlider::HandleSliderMove(const Vector3& touchPosition)
{
    SetHandlePosition(touchPosition);
    CalculateValue();
}

void DragSlider::HandleColliderTouchDown(ObserverTouch& touch)
{
    SetEnabled(lerpValue);
    // Starts the clock anew, or the first step of easing would include the time since the last
    // update.
    lastRealTime = GameTime().RealNow();
    tmpBounds = slideBounds->Bounds();
    HandleSliderMove({touch.worldPosition.x, touch.worldPosition.y, 0});
    if (!lerpValue)
        SetBar();
}

void DragSlider::HandleColliderMoving(ObserverTouch& touch)
{
    HandleSliderMove({touch.worldPosition.x, touch.worldPosition.y, 0});
    // With easing, OnUpdate moves the bar; it may have switched itself off while the finger
    // rested, so a new gap wakes it.
    if (!lerpValue)
        SetBar();
    else if (std::abs(sliderValue - desiredValue) > lerpBuffer)
        SetEnabled(true);
}

void DragSlider::EndDrag()
{
    // An eased value keeps moving after the finger has gone, until it arrives.
    if (!lerpValue)
        SetEnabled(false);
}

void DragSlider::OnUpdate()
{
    const float now = GameTime().RealNow();
    // At a speed of 8 and 0.025 seconds between updates, each step closes a fifth of the gap: from
    // 0 towards 1 it gives 0.2, then 0.36. Each step raises ValueChanged.
    StoreValue(engine::Lerp(sliderValue, desiredValue, (now - lastRealTime) * lerpSpeed));
    SetBar();
    if (std::abs(sliderValue - desiredValue) < lerpBuffer)
        SetEnabled(false);
    lastRealTime = now;
}
}
