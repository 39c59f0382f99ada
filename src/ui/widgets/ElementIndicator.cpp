/*
 * Keeps a row of dots and two arrows in step with a SlideList. The list's events drive it: an
 * added element appends a dot and lays the row out again, a focus change moves the lit dot and
 * hides the arrow at an end, and clearing destroys the dots. Taps go the other way, from dot or
 * arrow to the list. Dots and elements are matched by index, so `indicators` must keep the list's
 * order.
 */
#include "ElementIndicator.h"

#include "SwitchButton.h"
#include "base/util/Util.h"
#include "engine/math/Approach.h"
#include "engine/sprite/HitBox.h"
#include "ui/lists/ListElement.h"
#include "ui/lists/SlideList.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<ElementIndicator> registered;

template <class T>
void Show(const engine::Handle<T>& thing, bool visible)
{
    if (thing)
        thing->Object().SetActive(visible);
}
}

void ElementIndicator::Describe(engine::Fields<ElementIndicator>& fields)
{
    fields.Add<&ElementIndicator::slideList, &ElementIndicator::indicatorModel, &ElementIndicator::buttonNext,
               &ElementIndicator::buttonPrevius, &ElementIndicator::separation, &ElementIndicator::buttonsSeparation>();
}

void ElementIndicator::OnCreate()
{
    On(slideList->ElementAdded, [this] { HandleElementAdded(); });
    On(slideList->FocusChange, [this](ListElement& element) { HandleFocusChange(element); });
    On(slideList->ListCleared, [this] { HandleListCleared(); });
    if (buttonNext)
        On(buttonNext->ButtonUp, [this] { slideList->SwitchToElementByOne(1); });
    if (buttonPrevius)
        On(buttonPrevius->ButtonUp, [this] { slideList->SwitchToElementByOne(-1); });
}

void ElementIndicator::HandleElementAdded()
{
    // Without a model this appends an empty handle, so that the count still tells how many
    // elements there are and the arrows work without dots.
    indicators.push_back(CreateIndicator());
    if (indicatorModel)
        PlaceIndicators();
    // A single element leaves nothing to switch to, so its dot and the arrows are hidden.
    const bool areUseful = indicators.size() > 1;
    for (const engine::Handle<SwitchButton>& dot : indicators)
        Show(dot, areUseful);
    Show(buttonNext, areUseful);
    Show(buttonPrevius, areUseful);
    // This must come after both arrows are shown, because it hides the one that would lead past an
    // end. For a rotating list it returns early and both stay.
    HandleFocusChange(*slideList->Elements().at(std::abs(slideList->CalculateCurrentElement())));
}

engine::Handle<SwitchButton> ElementIndicator::CreateIndicator()
{
    if (!indicatorModel)
        return {};
    const engine::Handle<engine::SceneObject> copy = indicatorModel->Object().Copy({.parent = &Object(), .active = true});
    copy->SetLayerBelow(Object().Layer());
    indicatorSize = copy->Get<engine::HitBox>()->WorldBounds().Size().x;
    const engine::Handle<SwitchButton> dot = copy->Get<SwitchButton>();
    // The new dot isn't in `indicators` yet, so the size is the index it is about to get.
    On(dot->ButtonUp, [this, index = int(indicators.size())] { slideList->SetCurrentElement(index); });
    On(dot->StateChange, [this](bool state, SwitchButton& changed) {
        if (!state && currentIndicator == &changed)
            changed.SetStateWithoutEvent(true); // a tap can't switch the current dot off
    });
    return dot;
}

void ElementIndicator::PlaceIndicators()
{
    // The row is laid out around the centre again for each new dot. Three dots of size 1 with
    // separation 0.5 give a step of 1.5 and a base of -2.25, so they stand at -1.75, -0.25 and
    // 1.25.
    const float step = indicatorSize + separation;
    const float base = -float(indicators.size()) * 0.5f * step;
    for (int i = 0; i < int(indicators.size()); ++i)
        indicators[i]->Object().SetLocalPosition({base + indicatorSize * 0.5f + step * float(i), 0, 0});
    PlaceArrow(buttonNext, -base);
    PlaceArrow(buttonPrevius, base);
}

void ElementIndicator::PlaceArrow(const engine::Handle<Button>& arrow, float edge) const
{
    if (!arrow)
        return;
    engine::SceneObject& object = arrow->Object();
    const bool wasActive = object.IsActiveSelf();
    object.SetActive(true); // an inactive object has no size
    // Half the arrow's width keeps its near side `buttonsSeparation` away from the edge. For edges
    // 2.25 and -2.25, a half width of 0.5 and a separation of 1, the arrows stand at 3.75 and
    // -3.75.
    const float away = Util::CalculateObjectBounds(object).extents.x + buttonsSeparation;
    object.SetLocalPosition({edge + away * engine::Sign(edge), 0, 0});
    object.SetActive(wasActive);
}

void ElementIndicator::HandleFocusChange(ListElement& element)
{
    if (slideList->movementBounds == SlideList::ElementMovementBounds::Rotation)
        return;
    const auto& elements = slideList->Elements();
    // An element that isn't found yields the list's size. The check below drops that when there is
    // no such dot, as well as an element whose dot hasn't been added yet.
    const auto index = std::size_t(std::ranges::find(elements, engine::Handle<ListElement>(&element)) - elements.begin());
    if (index >= indicators.size())
        return;
    if (currentIndicator)
        currentIndicator->SetStateWithoutEvent(false);
    currentIndicator = indicators[index];
    if (currentIndicator)
        currentIndicator->SetStateWithoutEvent(true);
    Show(buttonPrevius, index > 0);
    Show(buttonNext, index + 1 < indicators.size());
}

void ElementIndicator::HandleListCleared()
{
    for (const engine::Handle<SwitchButton>& dot : indicators)
        if (dot)
            dot->Object().Destroy();
    indicators.clear();
    currentIndicator = {};
}
}
