#pragma once

#include "engine/object/EnumNames.h"
#include "engine/object/Handle.h"

#include <optional>

namespace engine
{
class SceneObject;
}

namespace Trevalo
{
/// How yaw and pitch are measured.
enum class CameraMode
{
    WorldRelative = 0,  ///< the pitch from the horizon
    TargetRelative = 1, ///< both in the target's own axes, so that the camera rolls with it
};
inline void Describe(engine::Names<CameraMode>& names) { names.Add<CameraMode::WorldRelative, CameraMode::TargetRelative>(); }

/// Where the outside camera looks from, and its limits.
struct CameraView
{
    engine::Handle<engine::SceneObject> target; ///< the point to aim at; without one the camera doesn't move
    CameraMode cameraMode = CameraMode::WorldRelative;
    float yawAngle = 0;   ///< degrees from behind the target
    float pitchAngle = 0; ///< degrees; 90 looks straight down
    float distance = 10;  ///< metres
    float pitchAngleMin = -2, pitchAngleMax = 90;
    float distanceMin = 5, distanceMax = 100;
    float distanceDamping = 5; ///< how quickly the distance changes, per second
};

/// Overrides for a CameraView. Less urgent wishes decide the fields that are left empty.
struct CameraWish
{
    engine::Handle<engine::SceneObject> target;
    std::optional<CameraMode> cameraMode;
    std::optional<float> yawAngle, pitchAngle, distance, pitchAngleMin, pitchAngleMax, distanceMin, distanceMax, distanceDamping;
};

/// Sources of wishes, in order of increasing priority.
enum class CameraUrgency
{
    Vehicle,   ///< the vehicle's distance limits
    Choice,    ///< the view chosen by the player or by the vehicle's settings
    Backing,   ///< shows where the vehicle is backing to
    Leap,      ///< the camera rolls with the vehicle
    Rise,      ///< above what leaves no room behind the vehicle
    Zone,      ///< under a roof
    Attention, ///< shows something other than the road
    Obstacle,  ///< in front of a wall
    All,
};
}
