#include "SeamlessGroup.h"

#include "engine/sprite/HitBox.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"
#include "ui/layout/CorneredElement.h"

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
    fields.Base<TouchSurface>().Add("controlls", &SeamlessButtonGroup::controlls);
}

void SeamlessControllGroup::Describe(Fields<SeamlessControllGroup>& fields)
{
    fields.Base<TouchSurface>().Add("controlls", &SeamlessControllGroup::controlls);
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
    if (const Handle<CorneredElement> cornered = FindAbove<CorneredElement>())
        On(cornered->ElementPlaced, &SeamlessGroup::Initialize);
}

void SeamlessGroup::Initialize()
{
    grouped = Grouped();
    buttonAreas.clear();
    for (const Handle<ObserverCollider>& collider : grouped)
    {
        const Handle<HitBox> box = collider->Get<HitBox>();
        const Bounds area = box->WorldBounds();
        buttonAreas.push_back({area.Min().x, area.Min().y, area.Size().x, area.Size().y});
        box->SetEnabled(false);
    }
}

int SeamlessGroup::IndexUnder(const ObserverTouch& touch) const
{
    for (int i = 0; i < int(buttonAreas.size()); ++i)
        if (buttonAreas[i].Contains(touch.worldPosition))
            return i;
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
