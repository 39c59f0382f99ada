/*
 * Measures an entry for its list: OnCreate falls back to the BoundsObject on the same object if
 * none was set, and Size drops the depth of its bounds.
 */
#include "ListElement.h"

#include "SlideList.h"
#include "ui/layout/BoundsObject.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ListElement> registered;
}

void ListElement::Describe(engine::Fields<ListElement>& fields) { fields.Add<&ListElement::boundsObject>(); }

void ListElement::OnCreate()
{
    if (!boundsObject)
        boundsObject = Get<BoundsObject>();
}

engine::Vector2 ListElement::Size() const
{
    if (!boundsObject)
        return {};
    const engine::Vector3 size = boundsObject->Bounds().Size();
    return {size.x, size.y};
}
}
