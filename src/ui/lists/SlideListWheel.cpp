/*
 * Lays out a list whose elements move one by one. TurnWheel shifts the stored places by the way
 * that currentPosition went since lastPosition, lets PlaceOnWheel show or park the elements, and
 * then takes some from the fuller hidden end to the other. elements and elementData are turned
 * together, so that an index means the same in both. The stored places leave out the offset for
 * shrinking, so it doesn't add up over the frames.
 */
#include "ListElement.h"
#include "SlideList.h"
#include "engine/math/Approach.h"
#include "engine/sprite/HitBox.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float smallestScale = 0.3f;
constexpr float tolerance = 0.1f; ///< world units by which an element may lie outside and still be shown
}

/// Moves elements from one end to the other until about as many are hidden at both.
void SlideList::TurnWheel()
{
    for (std::size_t turn = 0; turn <= elements.size(); ++turn)
    {
        const int tooManyBefore = PlaceOnWheel(currentPosition - lastPosition);
        lastPosition = currentPosition;
        if (std::abs(tooManyBefore) < 3)
            return;
        // One move changes the difference by 2, so 5 takes three moves and ends at -1. The next
        // round shifts by 0, as lastPosition has caught up.
        for (int i = 0; i <= std::abs(tooManyBefore) / 2; ++i)
            tooManyBefore > 0 ? MoveFirstToEnd() : MoveLastToFront();
    }
}

/// Shows the elements in the visible area and parks the rest beside it. Returns how many more are hidden before it than after it.
int SlideList::PlaceOnWheel(float moved)
{
    const float half = Along(BoxCol().size) / 2;
    const int count = int(elements.size());
    int first = -1, last = -1;
    for (int i = 0; i < count; ++i)
    {
        ElementData& data = elementData[i];
        const float shrink = scale ? ShrinkOnWheel(i) : 1;
        // Shrinking would widen the gaps, so an element is pulled towards the middle: at size 100
        // and shrink 0.5, by 2 * 100 * 0.25 = 50.
        const float inward = scale ? -Sign(data.place + Along(parent->LocalPosition())) * 2 * data.size * (1 - shrink) * (1 - shrink) : 0;
        data.place += moved;
        const bool hasEntered = data.place + inward + shrink * data.size / 2 + tolerance >= -half;
        const bool hasNotLeft = data.place + inward - data.size / 2 - tolerance <= half;
        if (first < 0 && !hasEntered)
            PlaceElement(i, -half - data.size / 2);
        else if (hasNotLeft)
            PlaceElement(i, data.place + inward);
        else
            PlaceElement(i, half + data.size / 2);
        if (first < 0)
            first = hasEntered ? i : -1;
        else if (hasNotLeft)
            last = i;
    }
    // Of seven elements with 4 and 5 shown, four are hidden before and one after: 4 + 5 + 1 - 7 =
    // 3.
    return first < 0 ? count : first + last + 1 - count;
}

float SlideList::ShrinkOnWheel(std::size_t index)
{
    const float away = std::abs(elementData[index].place + Along(parent->LocalPosition()));
    // In a box of 200, an element 50 from the middle gets 0.75, and one at 150 gets 0.3 instead of
    // 0.25.
    const float shrink = std::clamp(1 - away / Along(BoxCol().size), smallestScale, 1.0f);
    const Vector3& initial = elementData[index].scale;
    elements[index]->Object().SetLocalScale({initial.x * shrink, initial.y * shrink, initial.z});
    return shrink;
}

void SlideList::PlaceElement(std::size_t index, float place)
{
    SceneObject& object = elements[index]->Object();
    if (Along(object.LocalPosition()) != place)
        object.SetLocalPosition(WithAlong(object.LocalPosition(), place));
}

void SlideList::MoveFirstToEnd()
{
    std::ranges::rotate(elements, elements.begin() + 1);
    std::ranges::rotate(elementData, elementData.begin() + 1);
    // Follows the element at which the drag began, so that FlickTarget still counts from it; index
    // 0 becomes the last.
    startingFocusedElement += startingFocusedElement > 0 ? -1 : int(elements.size()) - 1;
    ElementData& moved = elementData.back();
    // There is a neighbour, since TurnWheel gets here only with a difference of 3 or more, which
    // takes at least three elements.
    const ElementData& before = elementData[elementData.size() - 2];
    moved.place = before.place + before.size / 2 + moved.size / 2 + elementMargin;
}

void SlideList::MoveLastToFront()
{
    std::ranges::rotate(elements, elements.end() - 1);
    std::ranges::rotate(elementData, elementData.end() - 1);
    startingFocusedElement = (startingFocusedElement + 1) % int(elements.size());
    ElementData& moved = elementData.front();
    const ElementData& after = elementData[1];
    moved.place = after.place - after.size / 2 - moved.size / 2 - elementMargin;
}
}
