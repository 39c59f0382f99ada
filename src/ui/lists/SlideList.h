#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"
#include "ui/input/Alignment.h"

namespace engine
{
class HitBox;
}

namespace Trevalo
{
class ListElement;
class ObserverCollider;
class ObserverTouch;

/// A row or column of elements that can be dragged. When released, it snaps to the nearest element. Elements are attached to its child
/// "Parent", but still belong to their creator. The object needs a hit box and an ObserverCollider.
class SlideList : public engine::Component
{
public:
    enum class SlideMode
    {
        Together = 0, ///< all elements move with their parent
        Wheel = 1,    ///< each element moves by itself; one that leaves at one end re-enters at the other
    };
    enum class SnapMode
    {
        None = 0,
        CurrentPage = 1,
    };
    enum class ElementMovementBounds
    {
        ListBounds = 0, ///< each element has a page, and the list ends at the outer ones
        Rotation = 1,   ///< elements lie side by side, without an end
    };

    bool matchColliderToVisibleArea = true;
    bool createBlockingColliders = true; ///< elements outside the visible area can't be pressed
    float softBoundsLimit = 0;           ///< how far a drag can go beyond the ends, as a multiple of their positions; 0: no limit
    Alignment alignment = Alignment::Horizontal;
    Direction direction = Direction::Increasing;
    SlideMode slideMode = SlideMode::Together;
    SnapMode snapMode = SnapMode::CurrentPage;
    ElementMovementBounds movementBounds = ElementMovementBounds::ListBounds;
    float elementMargin = 1;
    float depthElementOffset = -0.2f;
    bool scale = false; ///< a wheel's elements shrink towards its ends
    bool manuallySetFirstElement = false;
    float slideSpeedBase = 12;       ///< fraction of the remaining distance covered per second
    float changeFingerVelocity = 30; ///< world units per second; a faster flick turns the page

    engine::Event<> BeginMove;
    engine::Event<ListElement&> FocusChange; ///< the list has come to rest, or nearly
    engine::Event<ListElement&> ElementAdded;
    engine::Event<> ListCleared;
    engine::Event<engine::Vector2> ListVisibleAreaChanged;
    engine::Event<> ListCreated;

    static void Describe(engine::Fields<SlideList>& fields);

    engine::Vector2 VisibleArea() const { return visibleArea; }
    void SetVisibleArea(engine::Vector2 value);
    engine::HitBox& BoxCol() const;
    const std::vector<engine::Handle<ListElement>>& Elements() const { return elements; }
    bool IsAnimating() const { return isAnimating; }

    void AddElementRange(const std::vector<engine::Handle<ListElement>>& elementsToAdd);
    void AddElement(engine::Handle<ListElement> element);
    /// The elements' objects stay in the scene.
    void ClearList();

    void SetCurrentElement(int element, bool animate = true);
    void SetCurrentElement(engine::Handle<ListElement> element, bool animate);
    void SwitchToElementByOne(int direction);
    /// Index of the current element, negated in a list that grows to the right or to the top.
    int CalculateCurrentElement() const;
    void OnFocusChange();

    /// Position that the list glides to, along its axis. Setting it respects the soft limit.
    float DesiredPosition() const { return desiredPosition; }
    void SetDesiredPosition(float value);

    /// For elements that are used elsewhere: their touches no longer drag the list.
    void RemoveColliderEvents(ObserverCollider& collider);
    void DisconnectElementsColliders(ListElement& element);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    virtual void HandleObserverColliderBeginMove(ObserverTouch& touch);
    virtual void HandleObserverColliderMoving(ObserverTouch& touch);
    virtual void HandleObserverColliderEndMove(ObserverTouch& touch);

private:
    /// Places and sizes are measured along the list's axis.
    struct ElementData
    {
        float place = 0; ///< relative to the parent, before scaling on a wheel
        float size = 0;
        engine::Vector3 scale;
    };

    float Along(const engine::Vector3& v) const { return alignment == Alignment::Horizontal ? v.x : v.y; }
    float Along(engine::Vector2 v) const { return alignment == Alignment::Horizontal ? v.x : v.y; }
    engine::Vector3 WithAlong(engine::Vector3 v, float value) const;
    float PageSize() const { return Along(visibleArea); }
    bool IsRotation() const { return movementBounds == ElementMovementBounds::Rotation; }

    void ConnectCollider(ObserverCollider& collider);
    void CreateBlockers();
    void PlaceBlockers();

    void AddElementWithoutUpdating(ListElement& element);
    float PlaceForNext(float size) const;
    void UpdateBounds();
    bool HasEnoughElements() const;
    void ResetSliderPlacement();

    bool ClampIntoBounds();
    void EndDrag();
    void Snap();
    float PositionOf(int number) const;
    int FlickTarget() const;

    void Glide();
    void MoveElements();
    void TurnWheel();
    int PlaceOnWheel(float moved);
    void PlaceElement(std::size_t index, float place);
    float ShrinkOnWheel(std::size_t index);
    void MoveFirstToEnd();
    void MoveLastToFront();

    engine::Vector2 visibleArea{175, 118};
    std::vector<engine::Handle<ListElement>> elements;
    std::vector<ElementData> elementData; ///< one for each element
    engine::Handle<engine::SceneObject> parent;
    std::vector<engine::Handle<engine::HitBox>> blockingColliders; ///< two, or none
    int intDirection = 1;
    float desiredPosition = 0;
    float currentPosition = 0;
    float lastPosition = 0; ///< of the wheel
    float sliderPositionMin = 0;
    float sliderPositionMax = 0;
    float fingerVelocity = 0; ///< during the last drag step
    int startingFocusedElement = 0;
    float previousRealTime = 0; ///< of the last drag step
    float realTime = 0;         ///< of the last glide
    bool hasEnoughElementsForMovement = true;
    bool isMoving = false;            ///< being dragged
    bool isAutoAnimatingList = false; ///< gliding to its target, where it raises FocusChange
    bool isAnimating = false;
};
void Describe(engine::Names<SlideList::SlideMode>& names);
void Describe(engine::Names<SlideList::SnapMode>& names);
void Describe(engine::Names<SlideList::ElementMovementBounds>& names);
}
