#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// A shot of the vehicle from the roadside, a little slowed down, for some seconds. On the shot's own camera.
class ActionCameraController : public engine::Component
{
public:
    float maxActiveDuration = 5;           ///< seconds
    float minSpeedForActionCamTrigger = 0; ///< metres a second; slower vehicles get none

    engine::Event<> ActionCamTriggered; ///< for others to raise
    engine::Event<> ActionCamDisabled;

    static void Describe(engine::Fields<ActionCameraController>& fields);
    static engine::Handle<ActionCameraController> Instance();

    bool IsActive() const { return isActive; }
    void ActivateActionCam();
    /// gameEnded: somebody else looks after the speed of the time.
    void DisactivateActionCam(bool gameEnded);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void HandleLevelReload();

    engine::Handle<engine::Camera> cam;
    float activeTime = 0; ///< seconds
    bool isActive = false;
};
}
