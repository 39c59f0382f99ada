/*
 * Records a shown and a hidden place at creation, then slides between them on request. Show and
 * Hide set the direction and the start time and enable the component; OnUpdate moves the object
 * and disables the component on arrival.
 */
#include "GuiTranslateObject.h"

#include "engine/math/Approach.h"

using engine::Vector3;

namespace Trevalo
{
namespace
{
const engine::Registered<GuiTranslateObject> registered;
// Closer than this, the object jumps onto the target, which ends the slide.
constexpr float arrived = 0.03f;
}

void GuiTranslateObject::Describe(engine::Fields<GuiTranslateObject>& fields)
{
    fields.Add<&GuiTranslateObject::useLocalPos, &GuiTranslateObject::speed, &GuiTranslateObject::hideOrDeltaPos,
               &GuiTranslateObject::delta, &GuiTranslateObject::hideAtAwake, &GuiTranslateObject::showAnimAtAwake,
               &GuiTranslateObject::disableObjectAfterHide, &GuiTranslateObject::is3D>();
}

void GuiTranslateObject::OnCreate()
{
    awaked = true;
    showPos = Place();
    hidePos = delta ? showPos + hideOrDeltaPos : hideOrDeltaPos;
    if (!is3D)
        hidePos.z = showPos.z;
    if (hideAtAwake || showAnimAtAwake)
        Put(hidePos);
    show = !hideAtAwake;
    SetEnabled(false);
    if (showAnimAtAwake)
        Show();
}

void GuiTranslateObject::Slide(bool towardsShow)
{
    start = GameTime().RealNow();
    show = towardsShow;
    SetEnabled(true);
}

void GuiTranslateObject::OnUpdate()
{
    const Vector3 target = show ? showPos : hidePos;
    // The step is a share of the way still left. At speed 0.5 a frame covers half of it after 1
    // second and all of it after 2.
    if (Distance(target, Place()) > arrived)
        return Put(Lerp(Place(), target, std::clamp((GameTime().RealNow() - start) * speed, 0.0f, 1.0f)));
    Put(target);
    SetEnabled(false);
    if (!show && disableObjectAfterHide)
        Object().SetActive(false);
}

void GuiTranslateObject::TranslateObject(const Vector3& del)
{
    // Before OnCreate there are no places to shift; it will read the moved position itself.
    if (awaked)
    {
        showPos += del;
        hidePos += del;
    }
    Object().SetPosition(Object().Position() + Object().Rotation() * del);
}

void GuiTranslateObject::FixShowPos()
{
    Put(showPos);
    SetEnabled(false);
}
}
