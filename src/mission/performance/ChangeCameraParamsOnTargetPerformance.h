/*
 * Declares a component that takes camera distances per device type and per performance class, and
 * announces each one it applies.
 */
#pragma once

#include "ChangeParametersOnTargetPerformanceBaseClass.h"

namespace Performance
{
/// Shortens the draw distance of its object's camera on slow devices.
class ChangeCameraParamsOnTargetPerformance : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct CameraClassParameters
    {
        DevicePerformanceClass devicePerformance = DevicePerformanceClass::Slow; ///< and slower ones
        float distance = 0;                                                      ///< metres
        static void Describe(engine::Fields<CameraClassParameters>& fields);
    };
    // Tried before the class rules, so a distance given here wins over the one for the device's
    // class.
    struct CameraDeviceParameters
    {
        iOSDeviceType deviceType = iOSDeviceType::Undefined;
        float distance = 0;
        static void Describe(engine::Fields<CameraDeviceParameters>& fields);
    };

    static constexpr const char* distanceParamName = "distance";

    // Raised after farClip has its new value, even if that equals the old one. Not raised when the
    // parameters hold no usable distance.
    engine::Event<> DistanceSet;

    std::vector<CameraClassParameters> cameraClassParameters;
    std::vector<CameraDeviceParameters> cameraDeviceParameters;

    static void Describe(engine::Fields<ChangeCameraParamsOnTargetPerformance>& fields);

protected:
    void OnCreate() override;
    bool SetParameters(const Parameters& parameters) override;
    void InitFunctionalityParams(PerformanceFunctionality functionality) override;
};
}
