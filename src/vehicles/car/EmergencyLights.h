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

/// Start brightness of a light bar's flares, relative to each other.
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

/// The light bar that an urgent hint switches on, with a siren of its own. The driver's button plays another: Siren. Its flares fade in and
/// out one after another. The switch is static, and outlives the vehicle.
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
    /// Silences the siren for good, because the driver has heard it.
    void SilenceSiren();
    void ChangeLightsMode(EmergencyLightMode mode);
    bool ShowLights() const;

    /// Start brightness of one of `count` flares, between 0 and `most`.
    static float StartBrightness(EmergencyLightMode mode, int flare, int count, float most);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;

private:
    struct EmergencyLight
    {
        engine::Handle<engine::LensFlare> light;
        float unscaledBrightness = 0; ///< before it is dimmed by distance
        bool isFading = true;         ///< true while it gets brighter, despite its name
    };
    void InitLights();
    void InitSirens();
    void SwitchSiren(bool on);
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
    engine::Handle<ViewFromOutside> cam; ///< if empty, the scene's

    static void Describe(engine::Fields<FlareBrightnessDistance>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Handle<engine::LensFlare> flare;
    float startBrightness = 0;
};
}
