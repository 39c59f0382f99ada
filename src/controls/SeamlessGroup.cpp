/*
 * Passes the touches on one area to whichever grouped control lies under the finger. The
 * subclasses only differ in where they get the colliders from. currentIndex holds the pressed
 * control between events, and each change of control is a release followed by a press.
 */
#include "SeamlessGroup.h"

#include "engine/sprite/HitBox.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SeamlessButtonGroup> buttonGroup;
const Registered<SeamlessControllGroup> controllGroup;
}

void SeamlessButtonGroup::Describe(Fields<SeamlessButtonGroup>& fields)
{
    fields.Base<TouchSurface>().Add<&SeamlessButtonGroup::controlls>();
}

void SeamlessControllGroup::Describe(Fields<SeamlessControllGroup>& fields)
{
    fields.Base<TouchSurface>().Add<&SeamlessControllGroup::controlls>();
}

std::vector<Handle<ObserverCollider>> SeamlessButtonGroup::Grouped() const
{
    std::vector<Handle<ObserverCollider>> colliders;
    for (const Handle<TouchSurface>& controll : controlls)
        colliders.push_back(controll->observerCollider);
    return colliders;
}

std::vector<Handle<ObserverCollider>> SeamlessControllGroup::Grouped() const
{
    std::vector<Handle<ObserverCollider>> colliders;
    for (const Handle<Pedal>& controll : controlls)
        colliders.push_back(controll->collider);
    return colliders;
}

void SeamlessGroup::OnStart()
{
    GUIMember::OnStart();
    Initialize();
}

void SeamlessGroup::Initialize()
{
    grouped = Grouped();
    // With their own hit boxes off, the controls leave the touches to the group. The boxes still
    // provide the bounds for IndexUnder.
    for (const Handle<ObserverCollider>& collider : grouped)
        collider->Get<HitBox>()->SetEnabled(false);
}

int SeamlessGroup::IndexUnder(const ObserverTouch& touch) const
{
    for (int i = 0; i < int(grouped.size()); ++i)
    {
        const Bounds area = grouped[i]->Get<HitBox>()->WorldBounds();
        // Taking z from the box itself leaves only x and y to decide. Where boxes overlap, the
        // first in the list wins.
        if (area.Contains({touch.worldPosition.x, touch.worldPosition.y, area.center.z}))
            return i;
    }
    return -1;
}

void SeamlessGroup::HandleColliderTouchDown(ObserverTouch& touch)
{
    currentIndex = IndexUnder(touch);
    Press(touch);
}

void SeamlessGroup::HandleColliderMoving(ObserverTouch& touch)
{
    const int index = IndexUnder(touch);
    if (index == currentIndex)
        return;
    // Must come before the new index is stored, as Release lets go of currentIndex. Sliding from
    // control 0 across a gap to 1 gives 0, −1, 1: 0 is released at the gap, and 1 is pressed on
    // arrival.
    Release(touch);
    currentIndex = index;
    Press(touch);
}

void SeamlessGroup::Press(ObserverTouch& touch)
{
    if (currentIndex >= 0)
        grouped[currentIndex]->OnTouchDown(touch);
}

void SeamlessGroup::Release(ObserverTouch& touch)
{
    if (currentIndex >= 0)
        grouped[currentIndex]->OnTouchUp(touch);
}
}
