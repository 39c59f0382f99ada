/*
 * Turns touches on its collider into a target of 0 or 1, which is the pedal's value at once, while
 * the picture eases towards it.
 */
#include "Pedal.h"

#include "engine/math/Approach.h"
#include "engine/sprite/SpritePlane.h"
#include "ui/input/ObserverCollider.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Pedal> registered;
}

void Pedal::Describe(Fields<Pedal>& fields) { fields.Base<InputControll>().Add<&Pedal::animationScale, &Pedal::increaseSpeed>(); }

void Pedal::OnCreate()
{
    InputControll::OnCreate();
    // Found before OnStart, because SeamlessControllGroup reads this field in its own start.
    collider = Get<ObserverCollider>();
}

void Pedal::OnStart()
{
    model = FindBelow<SpritePlane>();
    startScale = model->Scale();
    lastTime = GameTime().RealNow();
    On(collider->TouchDown, [this] { targetValue = 1; });
    On(collider->TouchUp, &Pedal::Release);
    On(collider->EndMove, &Pedal::Release);
    On(collider->TouchCancel, &Pedal::Release);
}

void Pedal::Release()
{
    targetValue = 0;
    // At once, since after OnDisable no update may follow to do it.
    SetValue(0);
}

void Pedal::OnUpdate()
{
    const float now = GameTime().RealNow();
    const bool arrives = std::abs(animationValue - targetValue) <= 0.02f;
    // At speed 2, frames of 0.1 s move it from 0 to 0.2, then 0.36; the last 0.02 is jumped.
    animationValue = arrives ? targetValue : Lerp(animationValue, targetValue, (now - lastTime) * increaseSpeed);
    model->SetScale({startScale.x, startScale.y * Lerp(1.0f, animationScale, animationValue)});
    SetValue(targetValue);
    lastTime = now;
}
}
