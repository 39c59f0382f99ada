/*
 * Gives the helicopter its rotors, engine sound and weapons, which take their state from the
 * HeliController above them. A rotor's trigger callbacks push the struck body at once and note the
 * strike in _hit and _hitForce; its physics step then passes these on to the controller as braking
 * and whirling. Weapons settle what they hit with a raycast at the moment of firing. A routine
 * then waits for the time of flight and applies the push.
 */
#include "HeliParts.h"

#include "HeliController.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/ParticleSystem.h"

#include <array>
#include <set>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<HeliPropeller, HeliSounds, HeliWeapons> registered;
constexpr float longestShot = 1000;
}

void Describe(Names<HeliPropeller::Type>& names) { names.Add<HeliPropeller::Type::MainRotor, HeliPropeller::Type::TailRotor>(); }

void HeliPropeller::Describe(Fields<HeliPropeller>& fields)
{
    using P = HeliPropeller;
    fields.Add<&P::RotorType, &P::HeliBlades, &P::HitParticles, &P::BladesBlur, &P::otherModel>();
}

void HeliPropeller::OnCreate()
{
    _heli = FindAbove<HeliController>();
    if (HitParticles)
        _heliParticleSystem = HitParticles->Get<ParticleSystem>();
}

void HeliPropeller::OnTriggerStay(Collider& other)
{
    const float engine = _heli->GetEngineForceValue();
    const Handle<RigidBody> struck = other.Body();
    // A collider without a body still counts as an obstacle, so the comparison with the
    // helicopter's own body is made only if there is one.
    if (other.IsTrigger() || (struck && struck == _heli->Get<RigidBody>()))
        return;
    // The same 30% at which HeliController lets the helicopter fly; a slower rotor strikes
    // nothing.
    if (engine > 0.3f)
    {
        Log().Info(">>>>>>>> HIT");
        // Stays set until OnTriggerExit, and the engine is slowed in each physics step until then.
        _hit = true;
        const Bounds there = other.WorldBounds();
        if (HitParticles)
            HitParticles->SetPosition(Min(Max(Position(), there.Min()), there.Max())); // point nearest to the hub
        if (_heliParticleSystem)
            _heliParticleSystem->Emit(1);
        if (!struck)
            _hitForce = 10;
        else if (struck->Mass() < 10)
            _hitForce = struck->Mass();
        if (struck)
            struck->AddForce((Vector3::Up() - Object().Right()) * (engine * 100));
    }
    if (engine < 0.5f && _heliParticleSystem)
        _heliParticleSystem->Stop();
}

void HeliPropeller::OnTriggerExit(Collider& other)
{
    if (other.IsTrigger())
        return;
    _hit = false;
    if (_heliParticleSystem)
        _heliParticleSystem->Stop();
}

void HeliPropeller::OnPhysicsStep()
{
    const float engine = _heli->GetEngineForceValue(), dt = GameTime().Delta();
    // Wears off by 6 a second, so a strike of 10 whirls the helicopter for about 1.7 s after the
    // last contact.
    if (_hitForce > 0)
    {
        _heli->RotateAround(_hitForce);
        _hitForce -= 6 * dt;
    }
    if (_hit)
        _heli->EngineSlowDown(0.6f);
    // At full engine, a step of 0.02 s turns the blades by 12 degrees.
    const float turn = engine * 600 * dt;
    // A main rotor turns about y and a tail rotor about z; otherModel swaps the two.
    const bool aboutY = (RotorType == Type::MainRotor) != otherModel;
    if (HeliBlades)
        HeliBlades->Turn(aboutY ? Vector3{0, turn, 0} : Vector3{0, 0, turn});
    // The alpha is 0 up to 20% engine and reaches 0.28 at full engine.
    if (const Handle<Renderer> blur = BladesBlur ? BladesBlur->Get<Renderer>() : nullptr)
        blur->perDraw.SetColor("_Color", {1, 1, 1, std::max(engine - 0.2f, 0.0f) * 0.35f}); // faint enough to see through
}

void HeliSounds::OnUpdate()
{
    const Handle<HeliController> heli = FindAbove<HeliController>();
    const Handle<AudioSource> sound = Get<AudioSource>();
    sound->volume = heli->GetEngineForceValue();
    // The pitch runs from 0.1 to 1.1, while the volume reaches 0 with the engine off.
    sound->pitch = heli->GetEngineForceValue() + 0.1f;
}

// Weapons

void HeliWeapons::Describe(Fields<HeliWeapons>& fields)
{
    using W = HeliWeapons;
    fields.Add<&W::WeaponsPivot, &W::Rockets, &W::Bullets, &W::RocketReloadTime, &W::BulletReloadTime>();
}

void HeliWeapons::OnUpdate()
{
    const float dt = GameTime().Delta();
    // Counted down before the check of the controls, so reloading goes on while they are disabled.
    _curRocketReload = std::max(_curRocketReload - dt, 0.0f);
    _curBulletReload = std::max(_curBulletReload - dt, 0.0f);
    // FireBullet and FireRocket index the first three pivots without a check of their own, so a
    // shorter list must not get past here.
    if (!FindAbove<HeliController>()->EnableControls || WeaponsPivot.size() < 3)
        return;
    const auto fires = [](const char* axis, int mouseButton) {
        // An axis has to be at full. A mouse button doesn't count while the GUI is held, so
        // pressing something there fires nothing.
        return Input().Axis(axis) == 1 || (Input().IsMouseHeld(mouseButton) && !Gui::Current().IsHeld());
    };
    // Holding the button keeps firing, at most one bullet a frame; with the default 0.1 s, 400
    // bullets last at least 40 s.
    if (fires("Fire1", 0) && Bullets > 0 && _curBulletReload <= 0)
        FireBullet();
    if (fires("Fire2", 1) && Rockets > 0 && _curRocketReload <= 0)
        FireRocket();
}

void HeliWeapons::Fire(SceneObject& weapon, float lowestPitch, float highestPitch) const
{
    if (const Handle<AudioSource> sound = weapon.Get<AudioSource>())
    {
        sound->pitch = Random().Range(lowestPitch, highestPitch);
        sound->Play();
    }
    if (const Handle<ParticleSystem> flash = weapon.FindBelow<ParticleSystem>())
        flash->Emit(1);
}

/// A shot that hits nothing uses up a bullet, too.
void HeliWeapons::FireBullet()
{
    SceneObject& gun = *WeaponsPivot[0];
    --Bullets;
    _curBulletReload = BulletReloadTime;
    Fire(gun, 0.8f, 1.2f);
    const Handle<RigidBody> own = FindAbove<RigidBody>();
    // The flight takes 0.012 s per metre, so a target 100 m away is pushed after 1.2 s, even if it
    // has moved aside by then.
    if (const auto hit =
            World::Current().Get<Physics>().Raycast({gun.Position(), gun.Forward()}, longestShot, allLayers, Triggers::Ignore, own))
        StartRoutine(BulletFlight(hit->object, hit->distance * 0.012f));
}

void HeliWeapons::FireRocket()
{
    // Starts with the right launcher at index 1. The flip comes after the choice, so the next
    // rocket leaves from index 2.
    SceneObject& launcher = *WeaponsPivot[_rightRocketSide ? 1 : 2];
    _rightRocketSide = !_rightRocketSide;
    --Rockets;
    _curRocketReload = RocketReloadTime;
    Fire(launcher, 0.9f, 1.1f);
    const Handle<RigidBody> own = FindAbove<RigidBody>();
    // Slower than a bullet: 1.8 s for 100 m. The point goes along because the blast happens there,
    // wherever the target is by then.
    if (const auto hit = World::Current().Get<Physics>().Raycast({launcher.Position(), launcher.Forward()}, longestShot, allLayers,
                                                                 Triggers::Ignore, own))
        StartRoutine(RocketFlight(hit->object, hit->point, hit->distance * 0.018f));
}

Routine HeliWeapons::BulletFlight(Handle<SceneObject> target, float time)
{
    co_await GameSeconds(time);
    // The target may have gone during the wait, so it is tested only now. The push follows the
    // helicopter's heading at impact, not at the shot.
    if (const Handle<RigidBody> body = target ? target->Get<RigidBody>() : nullptr)
        body->AddForce(FindAbove<HeliController>()->Object().Forward() * 300);
}

Routine HeliWeapons::RocketFlight(Handle<SceneObject> target, Vector3 point, float time)
{
    constexpr float reach = 10;
    co_await GameSeconds(time);
    if (const Handle<RigidBody> body = target ? target->Get<RigidBody>() : nullptr)
        body->AddForce(FindAbove<HeliController>()->Object().Forward() * 600);
    std::array<Hit, 64> near;
    // The sweep of 0.01 is next to nothing, so this collects what lies within reach of the point.
    // At most 64 hits fit; bodies beyond that feel no blast.
    const int count =
        World::Current().Get<Physics>().SphereCastAll({point, Vector3::Up()}, reach, 0.01f, allLayers, Triggers::Ignore, near);
    std::set<RigidBody*> pushed; // each body once, however many colliders it has
    // Colliders without a body are skipped, and insert reports false for a body that was already
    // pushed.
    for (int i = 0; i < count; ++i)
        if (const Handle<RigidBody>& body = near[std::size_t(i)].body; body && pushed.insert(body.Get()).second)
            body->AddExplosionForce(300, point, reach, 3);
}
}
