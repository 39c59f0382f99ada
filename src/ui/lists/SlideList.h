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

/// A row or column of elements that a finger drags along. Let go, it comes to rest with an element in its middle. Its
/// elements hang below its child "Parent"; they belong to whoever made them. Its object is touchable.
class SlideList : public engine::Component
{
public:
    enum class SlideMode
    {
        Together = 0, ///< all elements move with their parent
        Wheel = 1,    ///< each by itself; who leaves at one end comes in at the other
    };
    enum class SnapMode
    {
        None = 0,
        CurrentPage = 1,
    };
    enum class ElementMovementBounds
    {
        ListBounds = 0, ///< each element has a page, and the list ends at the outer ones
        Rotation = 1,   ///< elements stand side by side, and there is no end
    };

    bool matchColliderToVisibleArea = true;
    bool createBlockingColliders = true; ///< what has slid out of the window can't be pressed
    float softBoundsLimit = 0;           ///< how far a drag gets beyond the ends, as a multiple of their places; 0: anywhere
    Alignment alignment = Alignment::Horizontal;
    Direction direction = Direction::Increasing;
    SlideMode slideMode = SlideMode::Together;
    SnapMode snapMode = SnapMode::CurrentPage;
    ElementMovementBounds movementBounds = ElementMovementBounds::ListBounds;
    float elementMargin = 1;
    float depthElementOffset = -0.2f;
    bool scale = false; ///< a wheel's elements shrink towards its ends
    bool manuallySetFirstElement = false;
    float slideSpeedBase = 12;       ///< share of the way to go, a second
    float changeFingerVelocity = 30; ///< world units a second; who lets go faster turns the page

    engine::Event<> BeginMove;
    engine::Event<ListElement&> FocusChange; ///< it has come to rest, or nearly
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
    /// The elements stay where they are.
    void ClearList();

    void SetCurrentElement(int element, bool animate = true);
    void SetCurrentElement(engine::Handle<ListElement> element, bool animate);
    void SwitchToElementByOne(int direction);
    /// Its number, negated in a list that grows to the right or the top.
    int CalculateCurrentElement() const;
    void OnFocusChange();

    /// Where the list goes to, along its axis. Setting it keeps to the soft limit.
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
    /// Places and sizes lie along the axis.
    struct ElementData
    {
        float place = 0; ///< below the parent, before a wheel scales it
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
    std::vector<ElementData> elementData; ///< one for each
    engine::Handle<engine::SceneObject> parent;
    std::vector<engine::Handle<engine::HitBox>> blockingColliders; ///< two, or none
    int intDirection = 1;
    float desiredPosition = 0;
    float currentPosition = 0;
    float lastPosition = 0; ///< of the wheel
    float sliderPositionMin = 0;
    float sliderPositionMax = 0;
    float fingerVelocity = 0; ///< of its last step
    int startingFocusedElement = 0;
    float previousRealTime = 0; ///< of the last drag step
    float realTime = 0;         ///< of the last glide
    bool hasEnoughElementsForMovement = true;
    bool isMoving = false;            ///< a finger drags
    bool isAutoAnimatingList = false; ///< glides by itself, and tells the focus when it arrives
    bool isAnimating = false;
};
void Describe(engine::Names<SlideList::SlideMode>& names);
void Describe(engine::Names<SlideList::SnapMode>& names);
void Describe(engine::Names<SlideList::ElementMovementBounds>& names);
}
