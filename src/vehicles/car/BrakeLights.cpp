/*
 * Fades a material's brightness parameter between startValue and startValue + 1 as the
 * controller's brake key is pressed and released.
 */
#include "BrakeLights.h"

#include "engine/math/Approach.h"
#include "engine/render/Material.h"
#include "vehicles/wheeled/CarController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BrakeLights> registered;
constexpr float fadeTime = 0.1f; ///< real seconds
}

void BrakeLights::Describe(Fields<BrakeLights>& fields)
{
    fields.Add<&BrakeLights::brakeLights, &BrakeLights::startValue, &BrakeLights::shaderIntensityParam>();
}

void BrakeLights::OnStart()
{
    // A controller assigned beforehand wins over the one on the same object.
    if (!carController)
        carController = Get<CarController>();
    if (brakeLights)
        brakeLights->SetFloat(shaderIntensityParam, startValue);
}

void BrakeLights::OnUpdate()
{
    if (!brakeLights)
        return;
    const float target = startValue + (carController && carController->brakeKey ? 1 : 0);
    if (intensityValue == target)
        return;
    // A full change of 1 takes 0.1 s: a frame of 0.02 s moves the value by at most 0.2.
    intensityValue = MoveTowards(intensityValue, target, GameTime().RealDelta() / fadeTime);
    brakeLights->SetFloat(shaderIntensityParam, intensityValue);
}
}
