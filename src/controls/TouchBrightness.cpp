/*
 * Lowers a picture's alpha to idleAlpha at the start and when a touch ends or is cancelled, and
 * raises it to 1 on touch down.
 */
#include "TouchBrightness.h"

#include "engine/sprite/SpritePlane.h"
#include "ui/input/ObserverCollider.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TouchBrightness> registered;
}

void TouchBrightness::Describe(Fields<TouchBrightness>& fields) { fields.Add<&TouchBrightness::idleAlpha>(); }

void TouchBrightness::OnStart()
{
    const Handle<SpritePlane> picture = FindBelow<SpritePlane>();
    const auto fade = [picture, this] {
        if (picture->Alpha() > 0) // hidden during a rewind
            picture->SetAlpha(idleAlpha);
    };
    // Needed once here, because no event sets the idle look before the first touch.
    fade();
    const Handle<ObserverCollider> collider = Get<ObserverCollider>();
    On(collider->TouchDown, [picture] { picture->SetAlpha(1); });
    On(collider->TouchUp, fade);
    On(collider->TouchCancel, fade);
}
}
