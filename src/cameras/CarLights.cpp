/*
 * Runs the indicators and the front glow frame by frame. OnCreate stores the flares' initial
 * brightness as the maximum, which OnUpdate then scales by the blink and by the camera's distance.
 * Both sides share one blink clock, so they flash in step, and it runs on even while neither is
 * lit.
 */
#include "CarLights.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Approach.h"
#include "engine/render/LensFlare.h"
#include "engine/render/Material.h"
#include "vehicles/wheeled/WheeledVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CarLights> registered;
constexpr Color white, yellow{1, 0.92156863f, 0.015686275f, 1};

float BrightnessOf(const CarLights::Flares& flares) { return flares.empty() ? 0 : flares.front()->brightness; }

void SetBrightness(const CarLights::Flares& flares, float value)
{
    for (const Handle<LensFlare>& flare : flares)
        flare->brightness = value;
}

/// 1 up to 5 metres from the vehicle, 0 from 60.
float Nearness()
{
    const Handle<CarCameras> camera = CameraSettingsManager::Instance().CarCamera();
    return camera ? 1 - InverseLerp(5, 60, camera->distance) : 1;
}
}

void CarLights::Describe(Fields<CarLights>& fields)
{
    fields.Add<&CarLights::materialLeft, &CarLights::materialRight, &CarLights::leftFlares, &CarLights::rightFlares,
               &CarLights::frontFlares, &CarLights::relay>();
}

void CarLights::OnCreate()
{
    car = Get<WheeledVehicle>();
    for (Side* side : {&left, &right})
    {
        // Has to be read before the first SetBrightness, which overwrites it. The first flare
        // stands for its whole group.
        side->maxFlareIntensity = BrightnessOf(side->flares);
        if (!side->material)
            continue;
        side->material->SetColor(white);
        side->material->SetFloat("_Intensity", 0);
    }
    maxFrontFlareIntensity = BrightnessOf(frontFlares);
}

void CarLights::OnUpdate()
{
    const float delta = GameTime().Delta();
    if (timeOffset > 0)
    {
        timeOffset -= delta;
        return;
    }
    // A ramp takes half a second and each end rests for 0.1, so a full blink lasts about 1.2
    // seconds.
    time += 2 * delta * timeDir;
    if (timeDir > 0 ? time >= 1 : time <= 0)
    {
        // Clamping gives an exact 0, on which the comparison below relies.
        time = timeDir > 0 ? 1 : 0;
        timeDir = -timeDir;
        timeOffset = 0.1f;
        if (time == 0)
        {
            // Read only at the dark end, so switching off in mid-blink still lets that flash
            // finish.
            left.on = car->LeftBlinkers;
            right.on = car->RightBlinkers;
            if (relay && (left.on || right.on))
                relay->Play();
        }
    }
    const float nearness = Nearness();
    Blink(left, nearness);
    Blink(right, nearness);
    // Half the initial brightness is the most the front glow settles at: 2 becomes 1 up close.
    targetFrontMod = SmoothDamp(targetFrontMod, float(car->FrontLights) * 0.5f, targetFrontVelo, 0.1f, delta);
    SetBrightness(frontFlares, nearness * maxFrontFlareIntensity * targetFrontMod);
}

void CarLights::Blink(Side& side, float nearness) const
{
    SetBrightness(side.flares, side.on ? nearness * side.maxFlareIntensity * time : 0);
    if (!side.on || !side.material)
        return;
    side.material->SetColor(Lerp(white, yellow, time));
    side.material->SetFloat("_Intensity", time);
}
}
