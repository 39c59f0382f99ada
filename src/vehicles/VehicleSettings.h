#pragma once

#include "RelativeCameraPosition.h"
#include "base/records/TransformValue.h"
#include "engine/data/Array.h"

namespace Trevalo
{
/// What an outside camera aims at.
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
void Describe(engine::Names<CameraTarget>& names);

/// Layouts of on-screen controls.
enum class SteeringSetupName
{
    Car = 0,
    Boat = 1,
    Jet = 2,
    Boat2 = 3,
    Helicopter = 4,
    Car_Handbrake = 5,
    Airplane = 6,
    Binoculars = 7,
};
void Describe(engine::Names<SteeringSetupName>& names);

struct VehicleSteeringSettings
{
    float SteerTimeDeviation = 0.5f;    ///< how far the player can change the steering speed from the vehicle's own, as a fraction
    int MaxSteeringWheelRotation = 540; ///< degrees
    SteeringSetupName SteeringSetup = SteeringSetupName::Car;
    bool ManualReverse = true;

    static void Describe(engine::Fields<VehicleSteeringSettings>& fields);
};

/// Placements in the cabin, relative to the vehicle.
struct CabCameraPlacement
{
    TransformValue CabSensorOffset;
    TransformValue MirrorPlacement;
    TransformValue MirrorPlacementMiddle;
    std::shared_ptr<TransformValue> MirrorPlacementLeft;

    CabCameraPlacement();
    static void Describe(engine::Fields<CabCameraPlacement>& fields);
};

/// How a vehicle is seen from outside.
struct OutsideCameraSetting
{
    RelativeCameraPosition RelativePosition{};
    float YawAngle = 0;   ///< degrees around the vehicle, 0 behind it
    float Distance = 0;   ///< from the camera's target
    float PitchAngle = 0; ///< degrees above the horizon
    CameraTarget Target = CameraTarget::Cabin;

    OutsideCameraSetting() : OutsideCameraSetting(RelativeCameraPosition::Back) {}
    explicit OutsideCameraSetting(RelativeCameraPosition position);
    static void Describe(engine::Fields<OutsideCameraSetting>& fields);

    /// Also takes combined positions: back and left gives 45.
    static float GenerateYawAngle(RelativeCameraPosition position);
};

struct CarCameraSettings
{
    bool UseMirrors = true;
    bool UseMiddleMirror = false;
    Trevalo::CabCameraPlacement CabCameraPlacement;
    engine::Array<OutsideCameraSetting> OutsideCameraPositions; ///< if a position occurs twice, the last one counts
    float OutsideMinDistance = 10;
    float OutsideMaxDistance = 100;

    CarCameraSettings();
    static void Describe(engine::Fields<CarCameraSettings>& fields);
};

/// How a vehicle is steered and seen.
struct VehicleSettingsData
{
    VehicleSteeringSettings SteeringSettings;
    CarCameraSettings CameraSettings;

    static void Describe(engine::Fields<VehicleSettingsData>& fields);
};
}
