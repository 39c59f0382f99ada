#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

#include <vector>

namespace engine
{
class Camera;
class Collider;
}

namespace Trevalo
{
/// Raises events for the trigger on its object.
class TriggerObject : public engine::Component
{
public:
    engine::Event<engine::Collider&> TriggerEnter;
    engine::Event<engine::Collider&> TriggerExit;

protected:
    void OnTriggerEnter(engine::Collider& other) override { TriggerEnter.Raise(other); }
    void OnTriggerExit(engine::Collider& other) override { TriggerExit.Raise(other); }
};

/// Turns its object with the vehicle's camera, so that text on it stays readable.
class RotateAsCamera : public engine::Component
{
protected:
    void OnUpdate() override;
};

/// Spins its object about its own axes.
class RotateObject : public engine::Component
{
public:
    engine::Vector3 Axis; ///< degrees per physics step, scaled to the length of the frame

    static void Describe(engine::Fields<RotateObject>& fields);

protected:
    void OnUpdate() override { Object().Turn(Axis * (GameTime().Delta() / engine::GameClock::Step())); }
};

/// Moves its object to the world's origin at the start, unrotated, wherever its parent is.
class ResetTransformAtStart : public engine::Component
{
protected:
    void OnStart() override;
};

/// Copies the rotation about some axes from another object.
class FolowObjectRotation : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> anchor;
    bool axisX = false;
    bool axisY = false;
    bool axisZ = false;

    static void Describe(engine::Fields<FolowObjectRotation>& fields);

protected:
    void OnLateUpdate() override;
};

/// Gives a camera a square view.
class SetCameraViewPort : public engine::Component
{
public:
    engine::Handle<engine::Camera> cam;

    static void Describe(engine::Fields<SetCameraViewPort>& fields);

protected:
    void OnStart() override;
};

/// Destroys its object in the first frame. A camera on the same object renders once, which preloads everything that it sees.
class DestroyOnLoad : public engine::Component
{
protected:
    void OnStart() override;
};

/// Hides its object in some game modes.
class DisableObjectInMode : public engine::Component
{
public:
    std::vector<GameMode> gameMode;

    static void Describe(engine::Fields<DisableObjectInMode>& fields);

protected:
    void OnEnable() override;
};

/// Shows its object either only in free play or only in missions.
class ToggleObjectInSandboxMode : public engine::Component
{
public:
    bool ActiveInSandbox = false;

    static void Describe(engine::Fields<ToggleObjectInSandboxMode>& fields);

protected:
    void OnEnable() override;
};

/// Destroys its object when a game scene loads.
class DestroyOnGameManagerAwake : public engine::Component
{
protected:
    void OnCreate() override;
};
}
