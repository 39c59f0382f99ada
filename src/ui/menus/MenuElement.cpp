/*
 * Fills an element's animation and bounds references from its own object where they aren't set,
 * and tells whether there is an animation to play.
 */
#include "MenuElement.h"

#include "ui/layout/BoundsObject.h"
#include "ui/tweens/StageObjectAnimation.h"

namespace Trevalo
{
namespace
{
const engine::Registered<MenuElement> registered;
}

void MenuElement::Describe(engine::Fields<MenuElement>& fields)
{
    fields.Add<&MenuElement::stageObjectAnimation, &MenuElement::boundsObject>();
}

void MenuElement::OnCreate()
{
    // A reference that is already set wins, so an element can use another object's animation.
    if (!stageObjectAnimation)
        stageObjectAnimation = Get<StageObjectAnimation>();
    if (!boundsObject)
        boundsObject = Get<BoundsObject>();
}

bool MenuElement::IsAnimationPlayable() const { return stageObjectAnimation && stageObjectAnimation->IsDefined(); }
}
