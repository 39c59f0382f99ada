#pragma once

#include "engine/object/Component.h"

namespace engine
{
class AudioSource;
class ParticleSystem;
class Renderer;
}

namespace Trevalo
{
class HeliController;

/// A rotor: its blades turn with the engine and blur, and what it hits is thrown aside.
class HeliPropeller : public engine::Component
{
public:
    enum class Type
    {
        MainRotor = 0,
        TailRotor = 1,
    };
    Type RotorType = Type::MainRotor;
    engine::Handle<engine::SceneObject> HeliBlades;
    engine::Handle<engine::SceneObject> HitParticles;
    engine::Handle<engine::SceneObject> BladesBlur;
    bool otherModel = false; ///< its blades turn about the other axis

    static void Describe(engine::Fields<HeliPropeller>& fields);

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::Handle<HeliController> _heli;
    engine::Handle<engine::ParticleSystem> _heliParticleSystem;
    float _hitForce = 0;
    bool _hit = false;
};
void Describe(engine::Names<HeliPropeller::Type>& names);

/// The helicopter's engine sound.
class HeliSounds : public engine::Component
{
protected:
    void OnUpdate() override;
};

/// A gun, and rockets that leave on both sides in turn.
class HeliWeapons : public engine::Component
{
public:
    std::vector<engine::Handle<engine::SceneObject>> WeaponsPivot; ///< the gun, the right and the left launcher
    int Rockets = 8;
    int Bullets = 400;
    float RocketReloadTime = 0.8f; ///< seconds
    float BulletReloadTime = 0.1f;

    static void Describe(engine::Fields<HeliWeapons>& fields);

protected:
    void OnUpdate() override;

private:
    void Fire(engine::SceneObject& weapon, float lowestPitch, float highestPitch) const;
    void FireBullet();
    void FireRocket();
    engine::Routine BulletFlight(engine::Handle<engine::SceneObject> target, float time);
    engine::Routine RocketFlight(engine::Handle<engine::SceneObject> target, engine::Vector3 point, float time);

    float _curRocketReload = 0;
    float _curBulletReload = 0;
    bool _rightRocketSide = true;
};
}
