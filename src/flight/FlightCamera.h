#pragma once

#include "cameras/CarCameras.h"

namespace Trevalo
{
/// Trails an aircraft: pitches and turns with it, without its roll, and moves up and down with the stick. Comes with the
/// aircraft, and takes the place of the camera that follows other vehicles.
class FlightCamera : public CarCameras
{
public:
    float changePitchHeight = 5;   ///< metres of altitude below which the camera uses `offsetYonLand`
    float offsetYonLand = 5;       ///< metres above the aircraft, near the ground
    float moveCameraUpDown = 0.3f; ///< and in flight

    static void Describe(engine::Fields<FlightCamera>& fields);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    void OnLateUpdate() override;

private:
    engine::Quaternion TargetRotation() const;
    void SetOffsetCam(float dt);

    engine::Handle<CarCameras> replaced;
    engine::Quaternion rotation_flight;
    engine::Vector3 offsetCamera;
    float currentDistance_flight = 0;
};
}
