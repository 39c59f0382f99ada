#pragma once

#include "ControllerFollower.h"
#include "UpdateOrder.h"
#include "engine/object/Component.h"

namespace engine
{
class AudioClip;
class AudioSource;
}

namespace Trevalo
{
class Axles;
class Drivetrain;
class Wheel;

/// Makes a vehicle's sounds from what it does: engine, gears, brakes, tyres, and what it hits.
class SoundController : public engine::Component, public ControllerFollower
{
public:
    using Clip = std::shared_ptr<engine::AudioClip>;
    static constexpr int updateOrder = UpdateOrder::Follower;

    // Loops of the engine, with and without throttle.
    Clip engineThrottle;
    float engineThrottleVolume = 0.35f;
    float engineThrottlePitchFactor = 1;
    Clip engineNoThrottle;
    float engineNoThrottleVolume = 0.35f;
    float engineNoThrottlePitchFactor = 1;

    Clip startEngine; ///< the starter, as long as it turns
    float startEngineVolume = 1;
    float startEnginePitch = 1;
    Clip engineStart;                                   ///< once, when the car appears
    Clip engineStop;                                    ///< once, when its sounds end; may be absent
    engine::Handle<engine::SceneObject> enginePosition; ///< if empty, the car's origin

    Clip pressure; ///< air brakes when they open; may be absent. As loud as the starter
    Clip brakeNoise;
    float brakeNoiseVolume = 0.2f;
    Clip skid; ///< of each tyre
    float skidVolume = 1;
    float skidPitchFactor = 1;
    Clip crashHiSpeed;
    float crashHighVolume = 0.75f;
    Clip crashLowSpeed;
    float crashLowVolume = 0.7f;
    Clip scrapeNoise; ///< of the body along a wall, and of bare rims
    float scrapeNoiseVolume = 1;
    Clip shiftTrigger;
    float shiftTriggerVolume = 1;
    Clip reverseSound;
    Clip carHorn;

    static void Describe(engine::Fields<SoundController>& fields);

    /// Played by the horn's button.
    engine::Handle<engine::AudioSource> CarHornSource() const { return carHornSource; }
    /// The engine stops, and the car is silent for good.
    void Finish();
    /// For a rewind: stops crash and scraping sounds. The engine's return with the next step.
    void ClearAudio();
    void StopAll();

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override { StopAll(); }
    void OnUpdate() override;
    void OnPhysicsStep() override;
    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;
    void OnContactEnd(const engine::Contact& contact) override;

    /// Whether the engine sounds idle, whatever its revs.
    virtual bool SoundsIdle() const { return false; }

    engine::Handle<Drivetrain> drivetrain;

private:
    using Source = engine::Handle<engine::AudioSource>;

    /// Loops start at volume 0.
    Source CreateAudioSource(const Clip& clip, bool loop, bool playAtOnce, const engine::Vector3& position = {});
    void AddSoundSourcesToWheels();
    void HandlePerformanceClassChanged();
    bool IsSilent() const;
    float AverageWheelVelo() const;
    void SoundAirBrake();
    void SoundStarter();
    void SoundReverse();
    void SoundEngine();
    void SoundWheels();
    void SoundRim(const Wheel& wheel);
    void Scrape(const engine::Contact& contact, float factor, bool goesOn);

    engine::Handle<Axles> axles;
    std::vector<Source> sources; ///< all of them
    Source reverseSource;
    Source engineStartEndSource;
    Source carHornSource;
    Source engineThrottleSource;
    Source engineNoThrottleSource;
    Source brakeNoiseSource;
    Source startEngineSource;
    Source pressureSource;
    Source crashHiSpeedSource;
    Source crashLowSpeedSource;
    Source scrapeNoiseSource;
    Source shiftTriggerSource;
    std::vector<Source> skidSource; ///< one for each wheel, or none on slower machines
    bool limitedSound = false;
    bool isFinished = false;
    bool rimScraping = false; ///< a wheel's rim scraped in the last step
};
}
