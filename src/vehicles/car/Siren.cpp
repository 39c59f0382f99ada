/*
 * Plays a car's siren and flashes its signal light. Play, Stop and the light bar's event all end
 * in Flash, which starts or stops the routine that fades the material between the colours.
 */
#include "Siren.h"

#include "EmergencyLights.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Approach.h"
#include "engine/render/Material.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Siren> registered;
}

bool IsSirenOn()
{
    const Handle<Siren> siren = Siren::Instance();
    const Handle<EmergencyLights> lights = EmergencyLights::Instance();
    return (siren && siren->IsPlaying()) || (lights && lights->IsSirenOn());
}

void Siren::Describe(Fields<Siren>& fields)
{
    fields.Add<&Siren::light, &Siren::audio, &Siren::signalLightMat, &Siren::durationTotal, &Siren::durationColorChange, &Siren::colors>();
}

void Siren::OnCreate()
{
    Darken();
    // The light bar's siren lights the one on the player's vehicle; others follow their own
    // isPlaying.
    On(EmergencyLights::SirenSwitched, [this] { Flash(isPlaying || (Instance() == this && IsSirenOn())); });
}

void Siren::Play()
{
    isPlaying = true;
    Flash(true);
    if (audio)
        audio->Play();
}

void Siren::Stop()
{
    isPlaying = false;
    Flash(false);
    if (audio)
        audio->Stop();
}

void Siren::Flash(bool on)
{
    // A repeated call with the same state does nothing, so a second routine can't start beside the
    // first.
    if (std::exchange(isFlashing, on) == on)
        return;
    if (light)
        light->SetActive(on);
    if (!on)
    {
        StopRoutines("PlayLightMat");
        Darken();
    }
    else if (signalLightMat)
        StartRoutine(PlayLightMat(), "PlayLightMat");
}

void Siren::Darken()
{
    if (!signalLightMat)
        return;
    signalLightMat->SetColor(colors.front());
    signalLightMat->SetFloat("_Intensity", 0);
}

Routine Siren::PlayLightMat()
{
    signalLightMat->SetFloat("_Intensity", 0.4f);
    float progress = durationColorChange / 2;
    for (std::size_t step = 0;; ++step)
    {
        const Color& from = colors[step % colors.size()];
        const Color& to = colors[(step + 1) % colors.size()];
        for (; progress < durationTotal; progress += GameTime().Delta())
        {
            signalLightMat->SetColor(Lerp(from, to, progress / durationColorChange));
            co_await NextFrame();
        }
        // Carries the excess over: 0.51 s of 0.5 leaves 0.01 for the next colour. durationTotal
        // must be above 0, or the loop would never reach NextFrame.
        progress -= durationTotal;
    }
}
}
