#pragma once

#include "cameras/RelativeCameraPosition.h"

#include <vector>

namespace Trevalo
{
/// What an outside camera aims at: the vehicle, its last trailer, one of its markers, or the bus stop ahead.
enum class CameraTarget
{
    Cabin = 0,
    Trailer = 1,
    SensorCenter = 2,
    SensorFront = 3,
    SensorBack = 4,
    SensorLeft = 5,
    SensorRight = 6,
    BusStop = 7,
    SensorBonnet = 8,
};

/// From where a vehicle is seen.
struct OutsideCameraSetting
{
    RelativeCameraPosition RelativePosition = RelativeCameraPosition::Back;
    float YawAngle = 0; ///< degrees around the vehicle, 0 behind it
    float Distance = 20;
    float PitchAngle = 30; ///< degrees above the horizon
    CameraTarget Target = CameraTarget::SensorCenter;

    explicit OutsideCameraSetting(RelativeCameraPosition position = RelativeCameraPosition::Back);
    static float GenerateYawAngle(RelativeCameraPosition position);
};

struct CarCameraSettings
{
    std::vector<OutsideCameraSetting> OutsideCameraPositions; ///< at first one for each position
    float OutsideMaxDistance = 100;

    CarCameraSettings();
};

struct VehicleSteeringSettings
{
    float SteerTimeDeviation = 0.5f; ///< how far the player may change the vehicle's own sensitivity
    bool ManualReverse = true;
};

/// How one vehicle is steered and looked at. So far without the cabin's cameras and the steering layout.
struct VehicleSettingsData
{
    VehicleSteeringSettings SteeringSettings;
    CarCameraSettings CameraSettings;
};
}
