#pragma once

#include "vehicles/PlayersVehicle.h"

#include <memory>

namespace engine
{
class AudioClip;
class AudioSource;
class LensFlare;
}

namespace Trevalo
{
class ViewFromOutside;
class Siren;

/// How the flares of a light bar stand to each other.
enum class EmergencyLightMode
{
    None = 0,
    LinearIncrease = 1,
    LinearDecrease = 2,
    SquaredIncrease = 3,
    SquaredDecrease = 4,
    Sinusoid = 5,
    Cosinusoid = 6,
    AlwaysOn = 7,
};
void Describe(engine::Names<EmergencyLightMode>& names);

/// The light bar that an urgent hint switches on, with a siren of its own. The driver's button plays another: Siren.
/// Its flares swell and fade one after another. Whether bars are on outlives them.
class EmergencyLights : public engine::Component
{
public:
    static inline bool emergencyLightsSwitch = false;
    static inline engine::Event<> SirenSwitched; ///< of any bar

    EmergencyLightMode lightsMode = EmergencyLightMode::None;
    float flashSpeed = 0; ///< brightness a second
    float maxLightBrightness = 0;
    std::shared_ptr<engine::AudioClip> sirenSound; ///< may be absent
    float sirenVolume = 0.45f;

    static engine::Handle<EmergencyLights> Instance() { return OfPlayersVehicle<EmergencyLights>(); }
    static void Describe(engine::Fields<EmergencyLights>& fields);

    /// Off on machines that are too slow for them.
    static void SetEmergencyQualityLightsSwitch(bool value);

    void SwitchEmergencyLights(bool on);
    void SwitchEmergencyLights() { SwitchEmergencyLights(!emergencyLightsSwitch); }
    bool IsSirenOn() const;
    /// For good: the driver has heard it.
    void SilenceSiren();
    void ChangeLightsMode(EmergencyLightMode mode);
    bool ShowLights() const;

    /// Of one of `count` flares, between 0 and `most`.
    static float StartBrightness(EmergencyLightMode mode, int flare, int count, float most);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;

private:
    struct EmergencyLight
    {
        engine::Handle<engine::LensFlare> light;
        float unscaledBrightness = 0; ///< as from nearby
        bool isFading = true;         ///< it grows
    };
    void InitLights();
    void InitSirens();
    void SwitchSiren();
    void Show(const EmergencyLight& light) const;

    static inline bool emergencyQualityLightsSwitch = false;
    engine::Handle<ViewFromOutside> cam;
    std::vector<EmergencyLight> lights;
    engine::Handle<engine::AudioSource> siren;
    engine::Handle<Siren> driversSiren;
    bool isSilenced = false;
};

/// Dims a flare as the camera goes away.
class FlareBrightnessDistance : public engine::Component
{
public:
    engine::Handle<ViewFromOutside> cam; ///< without one: the scene's

    static void Describe(engine::Fields<FlareBrightnessDistance>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Handle<engine::LensFlare> flare;
    float startBrightness = 0;
};
}
