/*
 * Runs the flares and looping siren of a vehicle's light bar from one static switch, which a
 * subscription sets when an urgent hint is shown. InitLights gives each flare a start brightness
 * by its place in the row. The physics steps then move every flare up and down at the same rate,
 * so the different starts make the pattern. Show multiplies by the camera's nearness last, so the
 * stored brightness stays undimmed. SwitchSiren starts or stops the sound and then raises
 * SirenSwitched. FlareBrightnessDistance dims a single flare by the same nearness.
 */
#include "EmergencyLights.h"

#include "Siren.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/LensFlare.h"
#include "mission/GameManager.h"
#include "mission/level/LevelData.h"
#include "mission/messages/UrgentHint.h"
#include "vehicles/ViewFromOutside.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EmergencyLights> registered;
const Registered<FlareBrightnessDistance> registeredFlare;

/// If there is no light bar yet, the next one starts in this state.
const Subscription hints = UrgentHint::Shown.Add([](bool isUrgent) {
    if (const Handle<EmergencyLights> lights = EmergencyLights::Instance())
        lights->SwitchEmergencyLights(isUrgent);
    else
        EmergencyLights::emergencyLightsSwitch = isUrgent;
});

float Nearness(const Handle<ViewFromOutside>& camera) { return camera ? camera->Nearness() : 1; }

// Digits only: "12" passes, "-1" and "3b" don't. The empty text needs its own test, because all_of
// is true for it.
bool IsWholeNumber(const std::string& text)
{
    return !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}
}

void Describe(Names<EmergencyLightMode>& names)
{
    using enum EmergencyLightMode;
    names.Add<None, LinearIncrease, LinearDecrease, SquaredIncrease, SquaredDecrease, Sinusoid, Cosinusoid, AlwaysOn>();
}

void EmergencyLights::Describe(Fields<EmergencyLights>& fields)
{
    fields.Add<&EmergencyLights::lightsMode, &EmergencyLights::flashSpeed, &EmergencyLights::maxLightBrightness,
               &EmergencyLights::sirenSound, &EmergencyLights::sirenVolume>();
}

// Needs count above 0. The place never reaches 1: four flares with most = 1 give 0, 0.25, 0.5,
// 0.75 for LinearIncrease and 1, 0.25, 0, 0.25 for SquaredIncrease.
float EmergencyLights::StartBrightness(EmergencyLightMode mode, int flare, int count, float most)
{
    const float place = float(flare) / float(count);
    const float hump = 4 * place * (1 - place); // 0 at the first one, 1 in the middle
    switch (mode)
    {
    case EmergencyLightMode::LinearIncrease: return most * place;
    case EmergencyLightMode::LinearDecrease: return most * (1 - place);
    case EmergencyLightMode::SquaredIncrease: return most * (1 - hump);
    case EmergencyLightMode::SquaredDecrease: return most * hump;
    case EmergencyLightMode::Sinusoid: return flare % 2 == 1 ? most : 0;
    case EmergencyLightMode::Cosinusoid: return flare % 2 == 0 ? most : 0;
    case EmergencyLightMode::AlwaysOn: return most;
    case EmergencyLightMode::None: break;
    }
    return 0;
}

void EmergencyLights::OnStart()
{
    cam = World::Current().Find<ViewFromOutside>();
    // Comes after the camera, which Show reads, and before the sirens, because it may turn off the
    // switch that InitSirens passes on.
    InitLights();
    InitSirens();
}

void EmergencyLights::InitLights()
{
    const Handle<GameManager> game = GameManager::Instance();
    // In a level named by a number the switch is forced off, even if SwitchEmergencyLights has
    // just set it, so the flares start dark and ShowLights stays false.
    if (game && game->CurrentLevelSettings && IsWholeNumber(game->CurrentLevelSettings->LevelName))
        emergencyLightsSwitch = false;
    lights.clear();
    const std::vector<Handle<LensFlare>> flares = FindAllBelow<LensFlare>();
    for (const Handle<LensFlare>& flare : flares)
    {
        // The size of the list so far is the index of the flare about to be added.
        const float value = StartBrightness(lightsMode, int(lights.size()), int(flares.size()), maxLightBrightness);
        Show(lights.emplace_back(EmergencyLight{flare, emergencyLightsSwitch ? value : 0}));
    }
}

void EmergencyLights::InitSirens()
{
    if (!sirenSound)
        return;
    siren = Object().Add<AudioSource>();
    siren->clip = sirenSound;
    siren->minDistance = 25;
    siren->maxDistance = 50;
    siren->dopplerLevel = 0; // the listener moves along with the siren
    siren->loop = true;
    siren->volume = sirenVolume;
    SwitchSiren(emergencyLightsSwitch);
}

void EmergencyLights::SwitchSiren(bool on)
{
    // Without a sound there is no source, and the event isn't raised either.
    if (!siren)
        return;
    if (!on || isSilenced)
        siren->Stop();
    else if (!siren->IsPlaying()) // the hint that switched it on may be shown again as the mission begins
        siren->Play();
    SirenSwitched.Raise();
}

bool EmergencyLights::IsSirenOn() const { return siren && siren->IsPlaying(); }

void EmergencyLights::SilenceSiren()
{
    isSilenced = true;
    SwitchSiren(false);
}

void EmergencyLights::Show(const EmergencyLight& light) const { light.light->brightness = light.unscaledBrightness * Nearness(cam); }

bool EmergencyLights::ShowLights() const
{
    const bool moves = lightsMode != EmergencyLightMode::None && lightsMode != EmergencyLightMode::AlwaysOn;
    return moves && emergencyLightsSwitch && emergencyQualityLightsSwitch;
}

/// If a vehicle has both sirens, only the driver's own is audible.
void EmergencyLights::OnUpdate()
{
    if (!IsSirenOn())
        return;
    if (!driversSiren)
        driversSiren = Siren::Instance();
    // Muted rather than stopped, so IsSirenOn stays true and the volume returns once the driver's
    // siren ends.
    siren->volume = driversSiren && driversSiren->IsPlaying() ? 0 : sirenVolume;
}

void EmergencyLights::OnPhysicsStep()
{
    if (!ShowLights())
        return;
    for (EmergencyLight& light : lights)
    {
        float& brightness = light.unscaledBrightness;
        // The clamp makes the brightness land exactly on a limit, which turns it round below. With
        // a maximum of 2 and a flashSpeed of 4, a rise takes half a second.
        brightness = std::clamp(brightness + flashSpeed * GameTime().Step() * (light.isFading ? 1.0f : -1.0f), 0.0f, maxLightBrightness);
        if (brightness <= 0 || brightness >= maxLightBrightness)
            light.isFading = !light.isFading;
        Show(light);
    }
}

void EmergencyLights::SwitchEmergencyLights(bool on)
{
    emergencyLightsSwitch = on;
    if (on)
        InitLights();
    else
        for (EmergencyLight& light : lights)
        {
            light.unscaledBrightness = 0;
            Show(light);
        }
    SwitchSiren(on); // also where InitLights leaves the lights off
}

void EmergencyLights::ChangeLightsMode(EmergencyLightMode mode)
{
    lightsMode = mode;
    InitLights();
}

void EmergencyLights::SetEmergencyQualityLightsSwitch(bool value)
{
    // The exchange stores the new value in any case; only a change goes on to restart the pattern.
    if (std::exchange(emergencyQualityLightsSwitch, value) == value)
        return;
    if (const Handle<EmergencyLights> bar = Instance(); bar && bar->ShowLights())
        bar->InitLights();
}

void FlareBrightnessDistance::Describe(Fields<FlareBrightnessDistance>& fields) { fields.Add<&FlareBrightnessDistance::cam>(); }

void FlareBrightnessDistance::OnStart()
{
    flare = Get<LensFlare>();
    // Kept because OnUpdate overwrites the flare's brightness: scaling that value again each frame
    // would compound the dimming.
    startBrightness = flare->brightness;
    if (!cam)
        cam = World::Current().Find<ViewFromOutside>();
    SetEnabled(bool(cam));
}

void FlareBrightnessDistance::OnUpdate() { flare->brightness = startBrightness * Nearness(cam); }
}
