#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// The rig that follows the player's vehicle. So far: the mode that a level may ask for.
class CarCameras : public engine::Component
{
public:
    /// How yaw and pitch are measured.
    enum class CameraMode
    {
        WorldRelative = 0,
        TargetRelative = 1,
    };

    CameraMode cameraMode = CameraMode::WorldRelative;
};

inline void Describe(engine::Names<CarCameras::CameraMode>& names)
{
    names.Add("WorldRelative", CarCameras::CameraMode::WorldRelative).Add("TargetRelative", CarCameras::CameraMode::TargetRelative);
}
}
