/*
 * Turns drags, flicks and requests for an element into one target, desiredPosition, which
 * currentPosition follows a little each frame. A drag shifts the target with the finger, and its
 * end goes through EndDrag and Snap, which pick the page to rest on. OnUpdate runs Glide, which
 * closes the gap and raises FocusChange near the target, then MoveElements, which shifts the
 * parent or turns the wheel. Without rotation, page numbers are signed: with intDirection 1,
 * element 2 is number -2, as the parent must move back to show it.
 */
#include "SlideList.h"

#include "ListElement.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"
#include "ui/layout/PlacementManager.h"

#include <algorithm>
#include <cmath>

using namespace engine;

// Movement of the list. Its elements are in SlideListElements.cpp, the endless wheel in SlideListWheel.cpp.
namespace Trevalo
{
void SlideList::HandleObserverColliderBeginMove(ObserverTouch&)
{
    if (!hasEnoughElementsForMovement)
        return;
    previousRealTime = GameTime().RealNow();
    fingerVelocity = 0;
    isMoving = true;
    startingFocusedElement = CalculateCurrentElement();
    BeginMove.Raise();
}

void SlideList::HandleObserverColliderMoving(ObserverTouch& touch)
{
    if (!hasEnoughElementsForMovement)
        return;
    const float offset = Along(touch.deltaWorldPosition);
    SetDesiredPosition(desiredPosition + offset);
    const float now = GameTime().RealNow();
    // Two moves can share one time stamp. The earlier velocity then stays, as a division by zero
    // could make the release count as a flick.
    if (now > previousRealTime)
        fingerVelocity = offset / (now - previousRealTime);
    previousRealTime = now;
}

void SlideList::HandleObserverColliderEndMove(ObserverTouch& touch)
{
    if (!hasEnoughElementsForMovement)
        return;
    if (fingerVelocity == 0) // at a low frame rate, a flick may end before any move is reported
        HandleObserverColliderMoving(touch);
    EndDrag();
}

void SlideList::EndDrag()
{
    Snap();
    isMoving = false;
    isAutoAnimatingList = true;
}

void SlideList::SetDesiredPosition(float value)
{
    desiredPosition = value;
    if (softBoundsLimit <= 0 || IsRotation())
        return;
    // With an end at -350 and a limit of 1.2, any value below -350 gives -420. An end at 0 stays
    // firm, as its multiple is 0 too.
    if (value < sliderPositionMin)
        desiredPosition = sliderPositionMin * softBoundsLimit;
    else if (value > sliderPositionMax)
        desiredPosition = sliderPositionMax * softBoundsLimit;
}

bool SlideList::ClampIntoBounds()
{
    const float wanted = desiredPosition;
    // std::clamp needs its limits in order, but without snapping, a lone element of 50 on a page
    // of 175 has its minimum at 62.5 and its maximum at -62.5.
    if (!IsRotation())
        desiredPosition = std::clamp(wanted, sliderPositionMin, std::max(sliderPositionMin, sliderPositionMax));
    return desiredPosition != wanted;
}

void SlideList::Snap()
{
    if (elements.empty() || ClampIntoBounds() || snapMode == SnapMode::None)
        return;
    const bool isFlick = std::abs(fingerVelocity) > changeFingerVelocity;
    SetDesiredPosition(PositionOf(isFlick ? FlickTarget() : CalculateCurrentElement()));
}

/// One page on from where the drag began.
int SlideList::FlickTarget() const
{
    const int step = int(Sign(fingerVelocity));
    const int last = int(elements.size()) - 1;
    if (IsRotation())
    {
        const int target = startingFocusedElement - intDirection * step;
        return target < 0 || target > last ? startingFocusedElement : target;
    }
    const int side = -intDirection;
    // Multiplying by side turns the signed number into an index for the clamp, and back: with
    // intDirection 1 and five elements, a step of -1 from -2 gives index 3, then number -3.
    return std::clamp((startingFocusedElement + step) * side, 0, last) * side;
}

int SlideList::CalculateCurrentElement() const
{
    if (!IsRotation())
        return int(std::nearbyint(desiredPosition / PageSize()));
    const auto nearest = std::ranges::min_element(elementData, {}, [](const ElementData& data) { return std::abs(data.place); });
    return nearest == elementData.end() ? 0 : int(nearest - elementData.begin());
}

float SlideList::PositionOf(int number) const
{
    // On a rotation, the target is reached by taking off the element's distance from the middle:
    // at position 500, an element at place 60 needs 440.
    return IsRotation() ? currentPosition - elementData[std::abs(number)].place : PageSize() * float(number);
}

void SlideList::SetCurrentElement(int element, bool animate)
{
    if (elements.empty())
        return;
    SetDesiredPosition(PositionOf(-std::clamp(element, 0, int(elements.size()) - 1) * intDirection));
    isAutoAnimatingList = true;
    BeginMove.Raise();
    if (animate)
        return;
    currentPosition = desiredPosition;
    MoveElements();
    OnFocusChange();
}

void SlideList::SetCurrentElement(Handle<ListElement> element, bool animate)
{
    const auto found = std::ranges::find(elements, element);
    const int index = int(found - elements.begin());
    if (found != elements.end() && index != CalculateCurrentElement())
        SetCurrentElement(index, animate);
}

// The sign is dropped because SetCurrentElement takes an index. It also clamps, so a step past
// either end stays there.
void SlideList::SwitchToElementByOne(int step) { SetCurrentElement(std::abs(CalculateCurrentElement()) + (step >= 0 ? 1 : -1)); }

void SlideList::OnFocusChange()
{
    // A finger may hold the list far beyond its ends.
    if (const std::size_t index = std::abs(CalculateCurrentElement()); index < elements.size())
        FocusChange.Raise(*elements[index]);
}

void SlideList::ResetSliderPlacement()
{
    // This is where the first element belongs: 0 with snapping, otherwise the position at which it
    // touches the edge of the visible area.
    currentPosition = desiredPosition = intDirection < 0 ? sliderPositionMin : sliderPositionMax;
    Glide();
    MoveElements();
}

void SlideList::OnUpdate()
{
    if (isMoving && Input().Touches().empty()) // nobody reports a finger that leaves while the window closes
        EndDrag();
    Glide();
    MoveElements();
}

/// In real time: the list also moves while the game stands still.
void SlideList::Glide()
{
    const float now = GameTime().RealNow();
    const float distance = std::abs(currentPosition - desiredPosition);
    isAnimating = distance > 0.05f;
    if (isAnimating)
        currentPosition = Lerp(currentPosition, desiredPosition, (now - realTime) * slideSpeedBase);
    else if (!isMoving)
        currentPosition = desiredPosition;
    realTime = now;
    // The distance was taken before this step, and less than 2 units counts as arrived. Clearing
    // the flag makes the event fire once per glide.
    if (isMoving || !isAutoAnimatingList || distance >= 2)
        return;
    isAutoAnimatingList = false;
    OnFocusChange();
}

void SlideList::MoveElements()
{
    if (slideMode == SlideMode::Wheel)
        return TurnWheel();
    const Vector3 position = WithAlong({}, currentPosition);
    if (parent->LocalPosition() != position)
        parent->SetLocalPosition(position);
}
}
