/*
 * Outputs 1 while a touch holds the brake and 0 once it is released, cancelled or stops dragging,
 * and turns the lever to match.
 */
#include "HandBrake.h"

#include "ui/input/ObserverCollider.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<HandBrake> registered;
}

void HandBrake::Describe(Fields<HandBrake>& fields) { fields.Base<InputControll>().Add<&HandBrake::model, &HandBrake::targetRotation>(); }

void HandBrake::OnStart()
{
    // Remembers the resting angles before any touch can turn the lever, so that Set can restore
    // them.
    if (model)
        startRotation = model->LocalEulerAngles();
    const Handle<ObserverCollider> collider = Get<ObserverCollider>();
    On(collider->TouchDown, [this] { Set(true); });
    On(collider->TouchUp, [this] { Set(false); });
    On(collider->EndMove, [this] { Set(false); });
    On(collider->TouchCancel, [this] { Set(false); });
}

void HandBrake::Set(bool pulled)
{
    SetValue(pulled);
    if (model)
        model->SetLocalEulerAngles(pulled ? targetRotation : startRotation);
}
}
