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
/// Tells others who touches the trigger on its object.
class TriggerObject : public engine::Component
{
public:
    engine::Event<engine::Collider&> TriggerEnter;
    engine::Event<engine::Collider&> TriggerExit;

protected:
    void OnTriggerEnter(engine::Collider& other) override { TriggerEnter.Raise(other); }
    void OnTriggerExit(engine::Collider& other) override { TriggerExit.Raise(other); }
};

/// Turns as the vehicle's camera does, so that words can be read.
class RotateAsCamera : public engine::Component
{
protected:
    void OnUpdate() override;
};

/// Turns about its own axes.
class RotateObject : public engine::Component
{
public:
    engine::Vector3 Axis; ///< degrees in a physics step; each frame has its share

    static void Describe(engine::Fields<RotateObject>& fields);

protected:
    void OnUpdate() override { Object().Turn(Axis * (GameTime().Delta() / engine::GameClock::Step())); }
};

/// Stands upright at the world's origin from the start, wherever its parent is.
class ResetTransformAtStart : public engine::Component
{
protected:
    void OnStart() override;
};

/// Takes some of its angles from another object.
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

/// Is gone after the first frame. A camera beside it shows its picture once, so that what it sees is ready for later.
class DestroyOnLoad : public engine::Component
{
protected:
    void OnStart() override;
};

/// Is not there in some game modes.
class DisableObjectInMode : public engine::Component
{
public:
    std::vector<GameMode> gameMode;

    static void Describe(engine::Fields<DisableObjectInMode>& fields);

protected:
    void OnEnable() override;
};

/// Is there either in free play or in missions.
class ToggleObjectInSandboxMode : public engine::Component
{
public:
    bool ActiveInSandbox = false;

    static void Describe(engine::Fields<ToggleObjectInSandboxMode>& fields);

protected:
    void OnEnable() override;
};

/// Makes way for a mission.
class DestroyOnGameManagerAwake : public engine::Component
{
protected:
    void OnCreate() override;
};
}
