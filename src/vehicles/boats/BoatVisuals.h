#pragma once

#include "engine/object/Component.h"
#include "mission/recording/GameStateRecorder.h"

namespace engine
{
class ParticleSystem;
}

namespace Trevalo
{
/// Moves a boat's wheels, levers and rudders with the player's input. Its spray stops during a rewind.
class BoatVisuals : public engine::Component
{
public:
    enum class Axis
    {
        X = 0,
        Y = 1,
        Z = 2,
    };
    enum class InputType
    {
        Throttle = 0,
        Brake = 1,
        BrakeNThrottle = 2,
        Steer = 3,
        AlwaysAnimate = 4,
    };
    struct Visual
    {
        engine::Handle<engine::SceneObject> visualObject;
        Axis axis = Axis::X;
        InputType inputType = InputType::Throttle;
        float rotationSpeed = 0;             ///< how quickly it eases towards its angle
        float maxAngle = 0;                  ///< degrees, at full input
        bool isClampedToMaxRotation = false; ///< false: it keeps turning while the input lasts
        bool invert = false;
        bool useDefaultRotation = false; ///< turns relative to its rotation at the start
        engine::Quaternion defaultRotation;

        static void Describe(engine::Fields<Visual>& fields);
    };

    std::vector<Visual> boatVisuals;
    std::vector<engine::Handle<engine::ParticleSystem>> particles;

    static void Describe(engine::Fields<BoatVisuals>& fields);

    static void SetRotation(float angle, const Visual& visual);
    /// The object's own axis, or the world's.
    static engine::Vector3 GetAxis(Axis axis, const engine::SceneObject& object, bool local);
    void OnStateChanged(RecorderState state);

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;
};
void Describe(engine::Names<BoatVisuals::Axis>& names);
void Describe(engine::Names<BoatVisuals::InputType>& names);
}
