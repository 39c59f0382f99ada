/*
 * Runs storms from one number, stormPower, which sets the opacity of the streaks, the rate of new
 * drops and the volume of the sound layers. OnStart fills two fixed pools of drops, and each
 * loaded vehicle brings a new windscreen and a Reset. While the mission is played, OnUpdate takes
 * the strength from the storm curve unless it is steered from outside, then spawns drops on the
 * lens or the glass, depending on the camera. The small components at the top hide a control, wipe
 * the glass and set the strength before play begins.
 */
#include "RainSystem.h"

#include "ScreenDrop.h"
#include "cameras/CameraSettingsManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <algorithm>
#include <numbers>

using namespace engine;

namespace Trevalo::Weather
{
namespace
{
/// Shows a control only in the rain, and only for vehicles with wipers.
class ShowInRain : public Component
{
protected:
    void OnCreate() override
    {
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->VehicleLoaded, [this] {
                const Handle<WheeledVehicle> car = OfPlayersVehicle<WheeledVehicle>();
                Object().SetActive(RainSystem::Instance() && car && car->outsideWipers);
            });
        // Hidden until a vehicle is loaded; the handler above decides afresh for each one.
        Object().SetActive(false);
    }
};

/// The blade of a wiper, a unit square that is scaled to size. Removes the drops that it passes.
class WiperBlade : public Component
{
protected:
    void OnLateUpdate() override
    {
        if (const Handle<RainSystem> rain = RainSystem::Instance())
            rain->Wipe(Object());
    }
};

/// Lets it rain before the player drives off; the storm cycle alone would only start then.
class RainsAlready : public Component
{
protected:
    void OnUpdate() override
    {
        RainSystem& rain = *Get<RainSystem>();
        // Takes the curve's first value, so the default curve, which starts at 0, stays dry here.
        // Once the state is Playing, ManageStorm takes over.
        if (const Handle<GameManager> game = GameManager::Instance();
            game && game->GameState() < Gameplay::GameState::Playing && !rain.customStormSteering)
            rain.SetStormPower(CurveAt(rain.stormCurve, 0));
    }
};

const Registered<RainSystem, ShowInRain, WiperBlade, RainsAlready> registered;
}

float CurveAt(const std::vector<float>& values, float place)
{
    // No values give 0, a single one holds everywhere; interpolation needs two.
    if (values.size() < 2)
        return values.empty() ? 0 : values.front();
    const float step = Clamp01(place) * float(values.size() - 1);
    // At place 1 the step is the last index itself, so from stops one earlier to keep from + 1
    // valid. For {0, 1, 1, 0} that is from 2 with fraction 1, which gives the last value; place
    // 0.5 gives step 1.5 and strength 1.
    const std::size_t from = std::min(std::size_t(step), values.size() - 2);
    return Lerp(values[from], values[from + 1], step - float(from));
}

/// Each layer fades in and out over its own band, while the next one takes over.
float RainVolume(int layer, int count, float stormPower)
{
    const float band = 1.0f / float(count);
    // Bands overlap by a third. With two layers the first spans 0 to 0.67 and the second starts at
    // 0.5, so at strength 0.6 both sound, at about 0.62 and 0.91.
    const float place = InverseLerp(band * float(layer), band * float(layer + 1) + band / 3, stormPower);
    // The doubled sine is cut off at 1, so a layer is at full volume from a sixth to five sixths
    // of its band. At strength 1 the last layer is at 0.75 and still full.
    return place <= 0 || place >= 1 ? 0 : Clamp01(2 * std::sin(std::numbers::pi_v<float> * place));
}

void RainSystem::Describe(Fields<RainSystem>& fields)
{
    using R = RainSystem;
    fields.Add<&R::stormTime, &R::nextStormDelay, &R::nextStormRandomDelay, &R::stormCurve, &R::customStormSteering,
               &R::rainOnScreenPoolSize, &R::screenDropDelay, &R::screenDropLifeTime, &R::screenDropSlip, &R::screenDropFrames,
               &R::screenDropColor, &R::screenDropMinScale, &R::screenDropMaxScale, &R::minSqrDistanceFromCenter, &R::singleDropSound,
               &R::screenDropPrefab, &R::screenDropCamera, &R::rainOnGlassPoolSize, &R::glassDropMinScale, &R::glassDropMaxScale,
               &R::glassDropSlip, &R::glassDropPrefab, &R::rain, &R::rainClips>();
}

Handle<RainSystem> RainSystem::Instance() { return World::Current().Find<RainSystem>(); }

void RainSystem::OnStart()
{
    // The pools come first, because Reset goes through them.
    CreatePools();
    On(GameManager::Instance()->VehicleLoaded, [this] {
        glassDropPos = World::Current().Find("DropPos");
        Reset();
    });
}

RainSystem::Drops RainSystem::CreateDrops(const Template& model, int count, SceneObject& parent)
{
    Drops drops;
    for (int i = 0; i < count; ++i)
    {
        drops.push_back(model.Copy({.parent = &parent})->Get<ScreenDrop>());
        // Leaves the drop disabled, which marks it as free for UpdateDrops.
        drops.back()->Initialize(*this);
    }
    return drops;
}

void RainSystem::CreatePools()
{
    // Without both templates the lens pool stays empty and UpdateDrops finds nothing to spawn
    // there; the glass and the sound still work.
    if (screenDropPrefab && screenDropCamera)
    {
        const Handle<SceneObject> lens = screenDropCamera->Copy({.parent = &Object()});
        lens->SetPosition(Vector3::One() * -10000.0f); // far from the scenery
        screenDrops = CreateDrops(*screenDropPrefab, rainOnScreenPoolSize, *lens);
    }
    else
        Log().Error("ScreenDrop or ScreenDropCamera prefab is null");
    if (glassDropPrefab)
    {
        glassDropParent = World::Current().NewObject("GlassDropParent", &Object());
        glassDrops = CreateDrops(*glassDropPrefab, rainOnGlassPoolSize, *glassDropParent);
    }
    const auto addSource = [this](std::shared_ptr<AudioClip> clip, bool loops) {
        const Handle<AudioSource> source = Object().Add<AudioSource>();
        source->clip = std::move(clip);
        source->is3D = source->playOnCreate = false;
        source->loop = loops;
        // Loops start silent, since UpdateRainsSound sets their volume from the strength.
        source->volume = loops ? 0 : 0.5f;
        return source;
    };
    if (singleDropSound)
        singleDropSource = addSource(singleDropSound, false);
    for (const std::shared_ptr<AudioClip>& clip : rainClips)
        rainAudioSources.push_back(addSource(clip, true));
}

// Negative, because the extra calm is time still to pass before 0. A result of -40 with a
// nextStormDelay of 20 means 60 seconds until the next storm.
float RainSystem::NewCalm() const { return -Random().Range(0, nextStormRandomDelay); }

void RainSystem::Reset()
{
    stormPower = 0;
    dropTime = {};
    currentStormTime = NewCalm();
    for (const Drops* drops : {&screenDrops, &glassDrops})
        for (const Handle<ScreenDrop>& drop : *drops)
            drop->DisableDrop();
    UpdateRainsSound();
}

void RainSystem::Wipe(const SceneObject& blade)
{
    // Divided by the blade's scale because the test below is in the blade's own space. At a scale
    // of 0.02 the reach is 2.5, five times the half width of the unit square.
    const float reach = 0.05f / blade.LocalScale().x; // wider than the blade, which sweeps further than its own width in a frame
    for (const Handle<ScreenDrop>& drop : glassDrops)
    {
        const Vector3 place = blade.PointToLocal(drop->Position());
        if (!drop->IsFree() && std::abs(place.x) < reach && std::abs(place.y) < 0.5f)
            drop->DisableDrop();
    }
}

void RainSystem::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    // Comes before the check for a vehicle, so the streaks fade even without one. It shows the
    // strength set before this update's ManageStorm.
    if (rain)
        rain->perDraw.SetColor("_Color", Color{1, 1, 1, stormPower});
    if (!game || !game->Vehicle)
        return;
    if (glassDropPos && glassDropParent)
    {
        // Follows the windscreen every frame; the drops are children and ride along.
        glassDropParent->SetPose(glassDropPos->Position(), glassDropPos->Rotation());
        glassDropParent->SetLocalScale(glassDropPos->LocalScale()); // as large as the windscreen
    }
    if (game->GameState() == Gameplay::GameState::Playing && !customStormSteering)
        ManageStorm();
    if (stormPower > 0)
    {
        UpdateDrops(false);
        UpdateDrops(true);
    }
    UpdateRainsSound();
}

void RainSystem::ManageStorm()
{
    currentStormTime += GameTime().Delta();
    // Stays 0 through the calm, so the strength rests at the curve's first value. With a delay and
    // a stormTime of 20 each, a time of 30 is halfway through the storm.
    const float progress = std::max(0.0f, currentStormTime - nextStormDelay) / stormTime;
    stormPower = CurveAt(stormCurve, progress);
    if (progress < 1)
        return;
    currentStormTime = NewCalm();
    StormEnded.Raise();
    const bool isCabin = CameraSettingsManager::Instance().CurrentCamType() == CameraType::Cabin;
    // Empties the pool of the view that is not in use; drops in the current view live out their
    // time.
    for (const Handle<ScreenDrop>& drop : isCabin ? screenDrops : glassDrops)
        drop->DisableDrop();
}

void RainSystem::UpdateDrops(bool isOnGlass)
{
    const Drops& drops = isOnGlass ? glassDrops : screenDrops;
    const bool isCabin = CameraSettingsManager::Instance().CurrentCamType() == CameraType::Cabin;
    if (!isOnGlass && isCabin) // the driver's view has no lens
        for (const Handle<ScreenDrop>& drop : drops)
            drop->DisableDrop();
    const auto free = std::ranges::find_if(drops, [](const Handle<ScreenDrop>& drop) { return drop->IsFree(); });
    float& time = dropTime[isOnGlass];
    time += GameTime().Delta();
    // The stronger the storm, the shorter the wait: with a delay of 0.3 it is 0.16 seconds at
    // strength 0.5 and 0.01 at strength 1. When no drop is free, none is taken from those in use.
    if (free == drops.end() || isOnGlass != isCabin || time < (1 - stormPower) * screenDropDelay + 0.01f)
        return;
    // Reset before the place is tested, so a lens drop rejected near the centre still uses up its
    // turn and fewer fall.
    time = 0;
    if (isOnGlass)
        return (*free)->Spawn({Random().Range(-1.1f, 1.1f), Random().Range(-0.7f, 0.7f), 0});
    const Vector3 place{Random().Range(-6.5f, 6.5f), Random().Range(-3, 3), 2};
    const Handle<WheeledVehicle> vehicle = OfPlayersVehicle<WheeledVehicle>();
    if (Dot(place, place) < minSqrDistanceFromCenter * (vehicle && vehicle->Wipers() ? 4.0f : 1.0f))
        return;
    (*free)->Spawn(place);
    if (!singleDropSource)
        return;
    // With x within 6.5 and y within 3 of the centre, pitch runs from 0.61 to 1.39 and volume from
    // 0.4 to 1.
    singleDropSource->pitch = 1 + 0.06f * place.x; // no two sound alike
    singleDropSource->PlayOnce(singleDropSound, 0.7f + 0.1f * place.y);
}

void RainSystem::UpdateRainsSound()
{
    for (std::size_t i = 0; i < rainAudioSources.size(); ++i)
    {
        AudioSource& source = *rainAudioSources[i];
        source.volume = RainVolume(int(i), int(rainAudioSources.size()), stormPower);
        // RainVolume returns exactly 0 outside a layer's band, so the comparison is reliable and
        // unheard loops are stopped, not just muted.
        if (source.volume == 0)
            source.Stop();
        else if (!source.IsPlaying())
            source.Play();
    }
}
}
