/*
 * Turns the steering force computed by CarDynamics into a whole number for a device on each
 * update. OnStart looks up the CarDynamics that OnUpdate reads, so it has to run first.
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
    fields.Add<&ForceFeedback::factor, &ForceFeedback::multiplier, &ForceFeedback::smoothingFactor, &ForceFeedback::clampValue,
               &ForceFeedback::invertForceFeedback>();
}

void ForceFeedback::OnStart()
{
    cardynamics = Get<CarDynamics>();
    Initialise();
}

void ForceFeedback::Initialise()
{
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
    // The limit applies before the multiplier, and the fraction is cut off before the factor. With
    // the defaults, -35 becomes -20, then -10, and force is -10000; an input of 1.9 gives 0.
    const int pull = int(std::clamp(cardynamics->forceFeedback, -most, most) * multiplier);
    force = factor * pull * (invertForceFeedback ? -1 : 1);
}
}
