#pragma once

#include "FloatingBox.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

#include <memory>

namespace engine
{
class AudioClip;
class AudioSource;
class RigidBody;
}

namespace Trevalo
{
class WaterSurface;

/// The player's input for a boat.
struct HelmInput
{
    float throttle = 0;
    float brakes = 0;
    float steer = 0; ///< −1 left to 1 right
};

/// The motor's command, −1 full astern to 1 full ahead. `limits`: its lowest and its highest.
float MotorCommand(const HelmInput& input, bool autoReverse, const engine::Vector2& limits, bool movesForward);

/// The change of heading in one step, −1 to 1, from which the lean into a curve follows; 0 for tiny changes.
float HeadingChange(float current, float last);

/// Floats and drives a boat. Works only while the hull touches the water.
class BoatController : public engine::Component, public FloatingBox
{
public:
    bool canControl = true; ///< the player can drive it
    std::shared_ptr<engine::AudioClip> engineSound;
    float mass = 3000;
    float motorForce = 10000; ///< of the propeller at full throttle
    int rudderSensivity = 45;
    float steerSensivity = 1;
    bool autoReverse = true; ///< the brake drives backwards
    float angularDrag = 0.8f;
    engine::Vector3 centerOfMass;
    float clampedMaxTorqueValue = 20000; ///< greatest torque with which it turns
    float rollSpeed = 1;                 ///< how fast it leans into a curve,
    float rollForce = 2;                 ///< and how far
    float maxZrot = 30;                  ///< degrees; beyond, nothing leans it further
    float addXrotForce = 0.1f;           ///< lifts the bow with the speed
    bool enableFictitiousForce = false;  ///< it turns without throttle too
    float fictitiousForce = 1;

    BoatController();
    static void Describe(engine::Fields<BoatController>& fields);
    static void DescribeState(engine::StateFields<BoatController>& state);
    /// The boat controller of the level.
    static engine::Handle<BoatController> Instance();

    float RudderSensivity() const { return steerSensivity * float(rudderSensivity); }
    /// Limits the motor's command, as while the boat tows.
    void LimitInput(float min, float max);
    const engine::Vector2& InputLimiter() const { return inputLimiter; }

    float Steer() const { return steer; }
    float ForwardVelo() const { return forwardVelo; } ///< metres per second
    bool IsAfloat() const { return isAfloat; }        ///< touched the water in the last step
    engine::Handle<engine::RigidBody> Rigid() const { return rigid; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnTriggerStay(engine::Collider& zone) override;

private:
    void ReadInput();
    void Propel();
    void Turn();
    void Lean();
    void Sound();

    engine::Handle<engine::RigidBody> rigid;
    engine::Handle<engine::AudioSource> engineAudioSource;
    engine::Handle<WaterSurface> waterSurface;
    engine::Vector2 inputLimiter{-1, 1};
    int waterSurfaceLayer = -1;
    bool onWaterSurface = false; ///< touched since the last step
    bool isAfloat = false;
    float motor = 0;
    float steer = 0;
    float forwardVelo = 0;
    float lastRotY = 0;
    float multiT = 0; ///< the leaning torque, smoothed
    float rpmPitch = 0;
};
}
