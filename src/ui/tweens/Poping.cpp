/*
 * Steps the object's scale up and down between about 0.8 and 1.2, using real time.
 */
#include "Poping.h"

namespace Trevalo
{
namespace
{
const engine::Registered<Poping> registered;
constexpr float smallest = 0.8f, largest = 1.2f, step = 0.02f;
}

void Poping::Describe(engine::Fields<Poping>& fields) { fields.Add<&Poping::CanPoping>(); }

void Poping::OnStart()
{
    // Also resets the scale to 1.
    if (!CanPoping)
        return SetBool(false);
    Scaler = Object().LocalScale().x;
    StartRoutine(Pulse(), "Pulse");
}

void Poping::SetBool(bool setter)
{
    CanPoping = setter;
    // Stopped before the restart, so that two pulses never change the same Scaler.
    StopRoutines("Pulse");
    Object().SetLocalScale(engine::Vector3::One());
    Scaler = 1;
    if (setter)
        StartRoutine(Pulse(), "Pulse");
}

engine::Routine Poping::Pulse()
{
    for (;; co_await engine::RealSeconds(0.01f))
    {
        const float size = Object().LocalScale().x;
        if (ScaleWay ? size >= largest : size <= smallest)
        {
            // Turning round uses up one interval without a change of size, since continue still
            // waits.
            ScaleWay = !ScaleWay;
            continue;
        }
        Scaler += ScaleWay ? step : -step;
        Object().SetLocalScale({Scaler, Scaler, 1});
    }
}
}
