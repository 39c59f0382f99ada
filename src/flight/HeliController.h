#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
/// Flies a helicopter: the engine lifts it, the tail rotor turns it, and it goes where it leans.
class HeliController : public engine::Component
{
public:
    bool EnableControls = true;
    bool MouseControl = false;
    float MaxHeight = 120; ///< metres; higher it is pulled down
    float MaxSpeed = 30;
    float MaxAngle = 35; ///< degrees that the controls tilt it at most
    float MaxEngineForce = 2400;
    float Acceleration = 40; ///< newtons for each degree that it leans
    float RotationSpeed = 2;
    float TiltSpeed = 2;
    float StabilizationForce = 2;

    static engine::Handle<HeliController> Instance();
    static void Describe(engine::Fields<HeliController>& fields);
    static void DescribeState(engine::StateFields<HeliController>& state);

    /// Whirls it about, as when a rotor has hit something.
    void RotateAround(float force);
    void EngineSlowDown(float factor);
    float GetEngineForceValue() const { return CurEngineForce / MaxEngineForce; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    void OnPhysicsStep() override;

private:
    void Lift(float climb);
    void Turn(float tailRotor);
    void Tilt();
    void Move();
    void Level();

    engine::Handle<engine::RigidBody> body;
    engine::Handle<engine::SceneObject> _heliPivot; ///< follows the helicopter's position and heading, without its tilt
    engine::Vector3 _lastPos;
    float CurEngineForce = 0;
    float _curAcceleration = 0;
    float dt = 0;
    float pitch = 0; ///< −180 to 180
    float bank = 0;
    bool _takeOff = false;
};
}
