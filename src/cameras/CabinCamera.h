#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
struct CarCameraSettings;

/// What the driver sees, and what his mirrors do. Sits in the player's vehicle while he drives.
class CabinCamera : public engine::Component
{
public:
    struct MirrorCameras
    {
        engine::Handle<engine::Camera> leftMirror, rightMirror, middleMirror; ///< each may be missing
        static void Describe(engine::Fields<MirrorCameras>& fields);
    };

    float angleX = 0; ///< where the driver looks, degrees; down is positive
    float angleY = 0;
    float angleSpeed = 3; ///< with which his head follows
    engine::Handle<engine::SceneObject> cabCam;
    MirrorCameras mirrorCameras;

    static void Describe(engine::Fields<CabinCamera>& fields);
    /// The settings of the player's vehicle seat a driver: in its cabin, or behind its handlebar.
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
