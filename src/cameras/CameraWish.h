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
    TargetRelative = 1, ///< both in the target's own axes, so that it rolls along
};
inline void Describe(engine::Names<CameraMode>& names) { names.Add<CameraMode::WorldRelative, CameraMode::TargetRelative>(); }

/// From where the outside camera looks, and how far it may go.
struct CameraView
{
    engine::Handle<engine::SceneObject> target; ///< the aim point; without one it stands still
    CameraMode cameraMode = CameraMode::WorldRelative;
    float yawAngle = 0;   ///< degrees from behind the target
    float pitchAngle = 0; ///< degrees; 90 looks straight down
    float distance = 10;  ///< metres
    float pitchAngleMin = -2, pitchAngleMax = 90;
    float distanceMin = 5, distanceMax = 100;
    float distanceDamping = 5; ///< how fast it gets there, per second
};

/// What somebody wants of that. What he leaves open, those with less urgent wishes decide.
struct CameraWish
{
    engine::Handle<engine::SceneObject> target;
    std::optional<CameraMode> cameraMode;
    std::optional<float> yawAngle, pitchAngle, distance, pitchAngleMin, pitchAngleMax, distanceMin, distanceMax, distanceDamping;
};

/// Whose wish it is. The later ones count more.
enum class CameraUrgency
{
    Vehicle,   ///< how far the camera may go with it
    Choice,    ///< of the player, or as the vehicle's settings have it
    Backing,   ///< to see where that leads
    Leap,      ///< it rolls along
    Rise,      ///< over what leaves no room behind the vehicle
    Zone,      ///< under a roof
    Attention, ///< something else than the way
    Obstacle,  ///< in front of a wall
    All,
};
}
