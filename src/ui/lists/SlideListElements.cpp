/*
 * Sets up a slide list, takes in its elements and works out how far it can move. OnCreate makes
 * the parent object and the sign of the axis, which adding elements relies on; OnStart connects
 * the touches and has the blockers created once there is a camera. An added element is measured,
 * placed after the last one and entered in elements and elementData under the same index. The
 * bounds and hasEnoughElementsForMovement are then renewed, and these steer dragging and snapping.
 */
#include "ListElement.h"
#include "SlideList.h"
#include "engine/object/World.h"
#include "engine/sprite/HitBox.h"
#include "ui/input/ObserverCollider.h"
#include "ui/layout/PlacementManager.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SlideList> registered;
}

void Describe(Names<SlideList::SlideMode>& names) { names.Add<SlideList::SlideMode::Together, SlideList::SlideMode::Wheel>(); }

void Describe(Names<SlideList::SnapMode>& names) { names.Add<SlideList::SnapMode::None, SlideList::SnapMode::CurrentPage>(); }

void Describe(Names<SlideList::ElementMovementBounds>& names)
{
    using enum SlideList::ElementMovementBounds;
    names.Add<ListBounds, Rotation>();
}

void SlideList::Describe(Fields<SlideList>& fields)
{
    fields.Add<&SlideList::visibleArea, &SlideList::matchColliderToVisibleArea, &SlideList::createBlockingColliders,
               &SlideList::softBoundsLimit, &SlideList::alignment, &SlideList::direction, &SlideList::slideMode, &SlideList::snapMode,
               &SlideList::movementBounds, &SlideList::elementMargin, &SlideList::depthElementOffset, &SlideList::scale,
               &SlideList::manuallySetFirstElement, &SlideList::slideSpeedBase, &SlideList::changeFingerVelocity>();
}

Vector3 SlideList::WithAlong(Vector3 v, float value) const
{
    (alignment == Alignment::Horizontal ? v.x : v.y) = value;
    return v;
}

HitBox& SlideList::BoxCol() const { return *Get<HitBox>(); }

void SlideList::OnCreate()
{
    if (matchColliderToVisibleArea)
    {
        BoxCol().size = {visibleArea.x, visibleArea.y, 0};
        BoxCol().center = {};
    }
    parent = World::Current().NewObject("Parent");
    parent->SetParent(&Object(), Keep::LocalPose);
    // Places and positions are multiplied by this, so it must be 1 or -1. At 1, the list grows to
    // the right or to the top; a vertical alignment flips the sign of direction.
    intDirection = int(direction) * (alignment == Alignment::Vertical ? -1 : 1);
}

void SlideList::OnStart()
{
    ConnectCollider(*Get<ObserverCollider>());
    if (createBlockingColliders)
    {
        PlacementManager& placement = PlacementManager::Of(Object());
        NowOrOnce(bool(placement.Cam()), placement.CameraLoaded, [this] { CreateBlockers(); });
    }
    if (!manuallySetFirstElement)
        OnFocusChange();
}

void SlideList::SetVisibleArea(Vector2 value)
{
    if (value == visibleArea)
        return;
    visibleArea = value;
    // The blockers are measured from the hit box, so it needs its new size before they are placed.
    if (matchColliderToVisibleArea)
        BoxCol().size = {value.x, value.y, 0};
    PlaceBlockers();
    ListVisibleAreaChanged.Raise(value);
}

// Touches

void SlideList::ConnectCollider(ObserverCollider& collider)
{
    RemoveColliderEvents(collider); // the element may have been added before
    collider.cancelOnExitCollider = false;
    On(collider.BeginMove, &SlideList::HandleObserverColliderBeginMove);
    On(collider.Moving, &SlideList::HandleObserverColliderMoving);
    On(collider.EndMove, &SlideList::HandleObserverColliderEndMove);
}

void SlideList::RemoveColliderEvents(ObserverCollider& collider)
{
    collider.BeginMove.Remove(this, &SlideList::HandleObserverColliderBeginMove);
    collider.Moving.Remove(this, &SlideList::HandleObserverColliderMoving);
    collider.EndMove.Remove(this, &SlideList::HandleObserverColliderEndMove);
}

void SlideList::DisconnectElementsColliders(ListElement& element)
{
    // Inactive colliders count too, since one may have been connected while active and switched
    // off later.
    for (const Handle<ObserverCollider>& collider : element.FindAllBelow<ObserverCollider>(Including::Inactive))
        RemoveColliderEvents(*collider);
}

void SlideList::CreateBlockers()
{
    const Handle<SceneObject> holder = World::Current().NewObject("CollisionBlockers");
    holder->SetParent(&Object(), Keep::LocalPose);
    for (const char* name : {"CollisionBlocker1", "CollisionBlocker2"})
    {
        const Handle<SceneObject> blocker = World::Current().NewObject(name);
        blocker->SetParent(holder, Keep::LocalPose);
        blocker->SetLayer(Object().Layer());
        blockingColliders.push_back(blocker->Add<HitBox>());
        // This collider isn't connected to the list, so a touch that it takes starts no drag.
        blocker->Add<ObserverCollider>();
    }
    PlaceBlockers();
}

/// The blockers reach from the ends of the list to the edges of the screen.
void SlideList::PlaceBlockers()
{
    if (blockingColliders.empty())
        return;
    const float screen = Along(PlacementManager::Of(Object()).ScreenWorldSize()) / 2;
    const Vector3 listScale = Object().LocalScale();
    const Vector3 center{BoxCol().center.x / listScale.x, BoxCol().center.y / listScale.y, 0};
    const Vector3 size{BoxCol().size.x / listScale.x, BoxCol().size.y / listScale.y, 0};
    const float middle = Along(Object().LocalPosition()) + Along(center);
    for (const float side : {1.0f, -1.0f})
    {
        HitBox& blocker = *blockingColliders[side > 0 ? 0 : 1];
        // Half a screen of 200 and a list of 175 centred at 20 leave 92.5 on the positive side and
        // 132.5 on the other. Where the list reaches past the edge, the length is 0.
        const float length = std::max(0.0f, screen - side * middle - Along(size) / 2);
        blocker.size = WithAlong(size, length);
        Vector3 position = WithAlong(center, Along(center) + side * (Along(size) + length) / 2);
        position.z = -0.9f;
        blocker.Object().SetLocalPosition(position);
    }
}

// Elements

void SlideList::AddElementRange(const std::vector<Handle<ListElement>>& elementsToAdd)
{
    for (const Handle<ListElement>& element : elementsToAdd)
        AddElementWithoutUpdating(*element);
    ListCreated.Raise();
    if (manuallySetFirstElement)
        return;
    ResetSliderPlacement();
    OnFocusChange();
}

// Each call brings the list back to its start, even with manuallySetFirstElement, and ListCreated
// isn't raised.
void SlideList::AddElement(Handle<ListElement> element)
{
    AddElementWithoutUpdating(*element);
    ResetSliderPlacement();
}

// The order matters: PlaceForNext must see the list without the new element, UpdateBounds must see
// it with the element, and HasEnoughElements reads the local position that was set just before.
void SlideList::AddElementWithoutUpdating(ListElement& element)
{
    element.slideList = this;
    element.Object().SetParent(parent);
    const float size = Along(element.Size());
    const float place = PlaceForNext(size);
    // The scale is kept as it was on adding, because a wheel derives the shrunken scale from it
    // again and again.
    elementData.push_back({place, size, element.Object().LocalScale()});
    elements.push_back(&element);
    UpdateBounds();
    element.Object().SetLocalPosition(WithAlong({0, 0, depthElementOffset}, place));
    hasEnoughElementsForMovement = HasEnoughElements();
    element.Object().SetLayerBelow(Object().Layer());
    for (const Handle<ObserverCollider>& collider : element.FindAllBelow<ObserverCollider>())
        ConnectCollider(*collider);
    ElementAdded.Raise(element);
}

float SlideList::PlaceForNext(float size) const
{
    if (!IsRotation())
        return PageSize() * float(elements.size()) * float(intDirection);
    if (elementData.empty())
        return 0;
    const ElementData& last = elementData.back();
    // Half of both sizes and the margin lie between two centres: after an element of 100 at place
    // 0, with a margin of 1, one of 50 lands at 76, or at -76 with intDirection -1.
    return last.place + (last.size / 2 + elementMargin + size / 2) * float(intDirection);
}

void SlideList::UpdateBounds()
{
    const float place = elementData.back().place;
    // Moving the parent by -place brings an element to the middle. With four pages of 175 and
    // intDirection 1, the last place is 525, so the range is -525 to 0.
    if (snapMode == SnapMode::CurrentPage)
    {
        sliderPositionMax = intDirection < 0 ? -place : 0;
        sliderPositionMin = intDirection < 0 ? 0 : -place;
        return;
    }
    // The list stops where the edge of an outer element reaches that of the visible area.
    const float side = float(intDirection);
    // With intDirection 1, a page of 175, elements of 50 and the last one at 350, first is -62.5
    // and last is -287.5.
    const float first = -side * PageSize() / 2 + elementData.front().size * side / 2;
    const float last = -place + side * PageSize() / 2 - elementData.back().size * side / 2;
    sliderPositionMin = intDirection < 0 ? first : last;
    sliderPositionMax = intDirection < 0 ? last : first;
}

bool SlideList::HasEnoughElements() const
{
    if (snapMode == SnapMode::CurrentPage)
        return elements.size() > 1;
    if (!IsRotation())
        return false;
    const float between = std::abs(Along(elements.front()->Object().LocalPosition()) - Along(elements.back()->Object().LocalPosition()));
    // Both outer sizes count in full: on a page of 175, two elements of 50 with a margin of 1 give
    // 151, which is too little, and three give 202.
    return between + Along(elements.front()->Size()) + Along(elements.back()->Size()) > PageSize();
}

void SlideList::ClearList()
{
    currentPosition = desiredPosition = 0;
    elements.clear();
    elementData.clear();
    // With no elements left, this still puts the parent back to 0 or, on a wheel, resets
    // lastPosition.
    MoveElements();
    ListCleared.Raise();
}
}
