/*
 * Switches the elements of a window between two layouts, depending on whether a banner or a
 * promotion is showing. Each update compares that need with hasRoom and swaps the layouts when
 * they differ.
 */
#include "RoomForBanner.h"

#include "AdManager.h"
#include "engine/object/World.h"
#include "services/ShowInMode.h"
#include "ui/menus/MenuWindow.h"

namespace Trevalo
{
namespace
{
const engine::Registered<RoomForBanner> registered;
}

void RoomForBanner::Element::Describe(engine::Fields<Element>& fields)
{
    fields.Add<&Element::element, &Element::position, &Element::scale>();
}

void RoomForBanner::Describe(engine::Fields<RoomForBanner>& fields) { fields.Add<&RoomForBanner::elements>(); }

void RoomForBanner::OnUpdate()
{
    const engine::Handle<ShowInMode> promotion = engine::World::Current().Find<ShowInMode>();
    const bool isNeeded = AdManager::IsBannerVisible() || (promotion && promotion->IsShowing);
    const bool isSeen = Get<MenuWindow>()->CurrentMenuState() != MenuState::Closed;
    // Room is made even in an open window, but it is given back only once the window is Closed.
    if (isNeeded == hasRoom || (hasRoom && isSeen)) // otherwise a double click that closes the banner would hit what moves there
        return;
    hasRoom = !hasRoom;
    for (Element& place : elements) // swapped, to keep the other layout for later
    {
        // Both are read before they are overwritten: an element at height 100 with 60 stored moves
        // to 60 and stores 100.
        const engine::Vector3 position = place.element->LocalPosition(), scale = place.element->LocalScale();
        place.element->SetLocalPosition(place.position);
        place.element->SetLocalScale(place.scale);
        place.position = position;
        place.scale = scale;
    }
}
}
