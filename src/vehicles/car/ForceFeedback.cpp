/*
 * Turns the forceFeedback value of the object's CarDynamics into `force` on every update: limited,
 * scaled and, if wanted, inverted.
 */
#include "ForceFeedback.h"

#include "CarDynamics.h"
#include "engine/data/Log.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ForceFeedback> registered;
}

void ForceFeedback::Describe(Fields<ForceFeedback>& fields)
{
    fields.Add("factor", &ForceFeedback::factor)
        .Add("multiplier", &ForceFeedback::multiplier)
        .Add("smoothingFactor", &ForceFeedback::smoothingFactor)
        .Add("clampValue", &ForceFeedback::clampValue)
        .Add("invertForceFeedback", &ForceFeedback::invertForceFeedback);
}

void ForceFeedback::OnStart()
{
    cardynamics = Get<CarDynamics>();
    Initialise();
}

void ForceFeedback::Initialise()
{
    // A repeated call only logs a warning; the flag stays set.
    if (forceFeedbackEnabled)
        Log().Warning("KeltoCar: Force feedback attempted to initialise but was aleady running!");
    forceFeedbackEnabled = true;
}

void ForceFeedback::ShutDown()
{
    if (!forceFeedbackEnabled)
        Log().Warning("KeltoCar:  Force feedback attempted to shutdown but wasn't running!");
}

void ForceFeedback::OnUpdate()
{
    const float most = float(clampValue);
    // clampValue mustn't be negative, or the clamp's limits would cross. The cast drops the
    // fraction after scaling: with a limit of 20 and a multiplier of 2, 50 becomes 40 and 1.7
    // becomes 3.
    const int pull = int(std::clamp(cardynamics->forceFeedback, -most, most) * multiplier);
    force = factor * pull * (invertForceFeedback ? -1 : 1);
}
}
