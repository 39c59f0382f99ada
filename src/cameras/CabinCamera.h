#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
struct CarCameraSettings;

/// The driver's view and the cabin's mirrors. Attached to the player's vehicle during a mission.
class CabinCamera : public engine::Component
{
public:
    struct MirrorCameras
    {
        engine::Handle<engine::Camera> leftMirror, rightMirror, middleMirror; ///< each may be missing
        static void Describe(engine::Fields<MirrorCameras>& fields);
    };

    float angleX = 0; ///< direction of the driver's view, degrees; down is positive
    float angleY = 0;
    float angleSpeed = 3; ///< how quickly the view follows
    engine::Handle<engine::SceneObject> cabCam;
    MirrorCameras mirrorCameras;

    static void Describe(engine::Fields<CabinCamera>& fields);
    /// Whether the player's vehicle has a driver's view: from its cabin, or from behind its handlebar.
    static bool HasCabin();

    void PlaceCabinCamera(const CarCameraSettings& settings);
    void LookAhead(); ///< eases back to the seat's own direction

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void HandleCarLoaded();
    void HandleGameFinished();
};
}
