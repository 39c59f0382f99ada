#pragma once

#include "engine/math/Color.h"
#include "vehicles/PlayersVehicle.h"

namespace engine
{
class AudioSource;
class Material;
}

namespace Trevalo
{
/// The siren that the driver's button plays. The light bar, which a hint switches on, has another: EmergencyLights.
/// A signal light changes its colour while either sounds. Any of its parts may be absent.
class Siren : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> light;
    engine::Handle<engine::AudioSource> audio;
    std::shared_ptr<engine::Material> signalLightMat;
    float durationTotal = 0.5f;        ///< seconds for each colour
    float durationColorChange = 0.15f; ///< part of that time for the fade
    std::vector<engine::Color> colors{{1, 0, 0, 1}, {0.1f, 0.2f, 1, 1}};

    static engine::Handle<Siren> Instance() { return OfPlayersVehicle<Siren>(); }
    static void Describe(engine::Fields<Siren>& fields);

    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying; }

protected:
    void OnCreate() override;

private:
    void Flash(bool on);
    engine::Routine PlayLightMat();
    void Darken();

    bool isPlaying = false;
    bool isFlashing = false;
};

/// Whether the driver's siren or that of the light bar is on.
bool IsSirenOn();
}
