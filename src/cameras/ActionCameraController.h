#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// Shows the vehicle from the roadside for some seconds, slightly slowed down, with a camera of its own.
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
    /// `gameEnded`: leaves the time scale alone, because the game's end sets it.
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
