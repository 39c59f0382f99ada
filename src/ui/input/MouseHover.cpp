/*
 * Gives the button under the mouse a lighter look by swapping picture names. Each update hit-tests
 * the mouse position, goes from the collider to its button and the frame of its up state, and adds
 * "-hover" to that frame's name if the atlas has such a picture. The changed frame is remembered
 * in lit, so that its name can be restored once the mouse moves on or touches are blocked.
 */
#include "MouseHover.h"

#include "Button.h"
#include "DragObserver.h"
#include "ObserverCollider.h"
#include "engine/input/InputSource.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/Frame.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MouseHover> registered;
const std::string suffix = "-hover";
}

Handle<Frame> MouseHover::FindFace() const
{
    const Vector2 mouse = Input().MousePosition();
    const Handle<ObserverCollider> target = Get<DragObserver>()->HitTest({mouse.x, mouse.y, 0});
    const Handle<Button> button = target ? target->Get<Button>() : nullptr;
    const Handle<SceneObject> up = button ? button->buttonStates.stateUp : nullptr;
    const Handle<Frame> face = up ? up->FindBelow<Frame>() : nullptr;
    // The lit frame already bears the suffix, so it is accepted without a lookup. Otherwise
    // "play-hover" would be sought as "play-hover-hover", and the highlight would go off again in
    // the next frame.
    return face && (face == lit || face->Atlas()->IndexOf(face->PictureName() + suffix) >= 0) ? face : nullptr;
}

void MouseHover::OnUpdate()
{
    const Handle<Frame> face = DragObserver::BlockTouches() ? nullptr : FindFace();
    if (face == lit)
        return;
    if (lit)
        lit->SetPictureName(lit->PictureName().substr(0, lit->PictureName().size() - suffix.size()));
    if (face)
        face->SetPictureName(face->PictureName() + suffix);
    lit = face;
}
}
