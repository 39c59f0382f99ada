/*
 * Registers the names and fields of the vehicle settings and fills in their defaults. The
 * constructors set values that depend on each other, such as the angles of an outside camera,
 * which follow from its position around the vehicle. Default car settings therefore hold one
 * outside camera for each named position.
 */
#include "VehicleSettings.h"

#include "engine/object/Fields.h"

using namespace engine;

namespace Trevalo
{
void Describe(Names<CameraTarget>& names)
{
    using enum CameraTarget;
    names.Add<Cabin, Trailer, SensorCenter, SensorFront, SensorBack, SensorLeft, SensorRight, BusStop, SensorBonnet>();
}

void Describe(Names<SteeringSetupName>& names)
{
    using enum SteeringSetupName;
    names.Add<Car, Boat, Jet, Boat2, Helicopter, Car_Handbrake, Airplane, Binoculars>();
}

void VehicleSteeringSettings::Describe(Fields<VehicleSteeringSettings>& fields)
{
    fields.Add<&VehicleSteeringSettings::SteerTimeDeviation, &VehicleSteeringSettings::MaxSteeringWheelRotation,
               &VehicleSteeringSettings::SteeringSetup, &VehicleSteeringSettings::ManualReverse>();
}

// MirrorPlacementMiddle starts as a copy of MirrorPlacement, which must be initialised before it.
// MirrorPlacementLeft stays null.
CabCameraPlacement::CabCameraPlacement()
    : CabSensorOffset({0, 0.8f, 3}, {}, Vector3::One()), MirrorPlacement({1.5f, 0.5f, 2}, Quaternion::Euler(15, 180, 0), Vector3::One()),
      MirrorPlacementMiddle(MirrorPlacement)
{
}

void CabCameraPlacement::Describe(Fields<CabCameraPlacement>& fields)
{
    fields.Add<&CabCameraPlacement::CabSensorOffset, &CabCameraPlacement::MirrorPlacement, &CabCameraPlacement::MirrorPlacementMiddle,
               &CabCameraPlacement::MirrorPlacementLeft>();
}

OutsideCameraSetting::OutsideCameraSetting(RelativeCameraPosition position)
    : RelativePosition(position), Distance(20), PitchAngle(90), Target(CameraTarget::SensorCenter)
{
    // The centre has no direction around the vehicle: it keeps yaw 0 and looks straight down, at
    // pitch 90.
    if (position == RelativeCameraPosition::Center)
        return;
    YawAngle = GenerateYawAngle(position);
    PitchAngle = 30;
}

void OutsideCameraSetting::Describe(Fields<OutsideCameraSetting>& fields)
{
    fields.Add<&OutsideCameraSetting::RelativePosition, &OutsideCameraSetting::YawAngle, &OutsideCameraSetting::Distance,
               &OutsideCameraSetting::PitchAngle, &OutsideCameraSetting::Target>();
}

float OutsideCameraSetting::GenerateYawAngle(RelativeCameraPosition position)
{
    // Positions are bit flags, so a combined position answers yes for each of its sides.
    const auto has = [&](RelativeCameraPosition flag) { return (int(position) & int(flag)) != 0; };
    const bool front = has(RelativeCameraPosition::Front);
    // A side alone lies 90 degrees from the back, a rear corner 45.
    float half = has(RelativeCameraPosition::Back) ? 45 : 90;
    // From the front, left and right turn the other way, and a corner is again 45 degrees off.
    // Front and left: 90 * -0.5 = -45, and 180 - 45 = 135. Front and right gives 225.
    if (front)
        half *= -0.5f;
    float yaw = front ? 180 : 0;
    if (has(RelativeCameraPosition::Left))
        yaw += half;
    if (has(RelativeCameraPosition::Right))
        yaw -= half;
    return yaw;
}

CarCameraSettings::CarCameraSettings()
{
    for (const RelativeCameraPosition position : ValuesOf<RelativeCameraPosition>())
        OutsideCameraPositions.push_back(OutsideCameraSetting(position));
}

void CarCameraSettings::Describe(Fields<CarCameraSettings>& fields)
{
    fields
        .Add<&CarCameraSettings::UseMirrors, &CarCameraSettings::UseMiddleMirror, &CarCameraSettings::CabCameraPlacement,
             &CarCameraSettings::OutsideCameraPositions, &CarCameraSettings::OutsideMinDistance, &CarCameraSettings::OutsideMaxDistance>();
}

void VehicleSettingsData::Describe(Fields<VehicleSettingsData>& fields)
{
    fields.Add<&VehicleSettingsData::SteeringSettings, &VehicleSettingsData::CameraSettings>();
}
}
