#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

#include <array>
#include <memory>

namespace engine
{
class AudioClip;
class AudioSource;
class MeshRenderer;
class Template;
}

namespace Trevalo::Weather
{
class ScreenDrop;

/// Storms that come and go while a mission is played: streaks of rain around the camera, their sound, and drops that run over
/// the lens or the windscreen.
class RainSystem : public engine::Component
{
public:
    float stormTime = 20;                      ///< seconds
    float nextStormDelay = 20;                 ///< seconds of calm before each storm
    float nextStormRandomDelay = 60;           ///< up to this many seconds are added at random
    std::vector<float> stormCurve{0, 1, 1, 0}; ///< strength over the storm's duration, at even intervals
    bool customStormSteering = false;          ///< the strength is set from outside, by SetStormPower

    int rainOnScreenPoolSize = 20;
    float screenDropDelay = 0.3f;
    float screenDropLifeTime = 1;
    float screenDropSlip = 0.1f; ///< how far a drop runs, per metre that the vehicle drives
    int screenDropFrames = 10;
    engine::Color screenDropColor;
    float screenDropMinScale = 0.3f, screenDropMaxScale = 1;
    float minSqrDistanceFromCenter = 2; ///< no drop falls on the lens nearer to its centre; with wipers on, times four
    std::shared_ptr<engine::AudioClip> singleDropSound;
    std::shared_ptr<engine::Template> screenDropPrefab, screenDropCamera;

    int rainOnGlassPoolSize = 20;
    float glassDropMinScale = 0.03f, glassDropMaxScale = 0.1f;
    float glassDropSlip = 0.01f;
    std::shared_ptr<engine::Template> glassDropPrefab;

    engine::Handle<engine::MeshRenderer> rain;                 ///< the streaks
    std::vector<std::shared_ptr<engine::AudioClip>> rainClips; ///< weakest first

    engine::Event<> StormEnded;

    static void Describe(engine::Fields<RainSystem>& fields);
    static engine::Handle<RainSystem> Instance();

    void SetStormPower(float value) { stormPower = value; }
    void Reset();
    /// Removes the windscreen drops under the blade.
    void Wipe(const engine::SceneObject& blade);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    using Drops = std::vector<engine::Handle<ScreenDrop>>;

    void CreatePools();
    Drops CreateDrops(const engine::Template& model, int count, engine::SceneObject& parent);
    void ManageStorm();
    void UpdateDrops(bool isOnGlass);
    void UpdateRainsSound();
    float NewCalm() const;

    Drops screenDrops, glassDrops;
    engine::Handle<engine::SceneObject> glassDropParent;
    engine::Handle<engine::SceneObject> glassDropPos; ///< the windscreen of the player's vehicle
    engine::Handle<engine::AudioSource> singleDropSource;
    std::vector<engine::Handle<engine::AudioSource>> rainAudioSources;
    float stormPower = 0;
    float currentStormTime = 0;
    std::array<float, 2> dropTime{}; ///< seconds since the last drop: on the lens, on the glass
};

/// Interpolates between values spread evenly over 0 to 1.
float CurveAt(const std::vector<float>& values, float place);
/// Volume of one of `count` layers of rain sound, the weakest first.
float RainVolume(int layer, int count, float stormPower);
}
