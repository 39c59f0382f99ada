#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Base of the cameras that stay above the player's vehicle.
class CameraFromAbove : public engine::Component
{
protected:
    void OnCreate() override;
    /// Moves the camera above the vehicle, to this height.
    void Follow(float height);

    engine::Handle<engine::SceneObject> target; ///< the vehicle; none between a restart and the next one
};

/// Camera of the map with the marked objects.
class MRCameraFollowAfterTarget : public CameraFromAbove
{
protected:
    void OnLateUpdate() override;
};
}

namespace Trevalo::Traffic_v2
{
/// Camera of the mini-map. Turns with the vehicle, and draws only some of the frames.
class GPSCameraPlayer : public CameraFromAbove
{
public:
    float mapHeigth = 1050;
    int framesToUpdate = 3;

    static void Describe(engine::Fields<GPSCameraPlayer>& fields);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    int frame = 0;
};
}
