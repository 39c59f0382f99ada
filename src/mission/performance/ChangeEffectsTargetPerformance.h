#pragma once

#include "ChangeParametersOnTargetPerformanceBaseClass.h"

namespace Performance
{
/// Disables other components of its object on slow devices, mainly a camera's effects.
class ChangeEffectsTargetPerformance : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct CameraClassEffects
    {
        DevicePerformanceClass devicePerformance = DevicePerformanceClass::Slow;
        std::vector<std::string> TurnOffEffects; ///< names of component classes
        static void Describe(engine::Fields<CameraClassEffects>& fields);
    };
    struct CameraDeviceEffects
    {
        iOSDeviceType deviceType = iOSDeviceType::Undefined; ///< the device's class decides what is disabled
        static void Describe(engine::Fields<CameraDeviceEffects>& fields);
    };

    static constexpr const char* cameraClassEffectsName = "camEffectsName";
    static constexpr const char* cameraDeviceEffectsName = "camDeviceName";

    std::vector<CameraClassEffects> cameraClassEffects;
    std::vector<CameraDeviceEffects> cameraDeviceEffects;
    bool forceSlowOnPhones = true; ///< disables on every device what is disabled on slow ones

    static void Describe(engine::Fields<ChangeEffectsTargetPerformance>& fields);

protected:
    void OnCreate() override;
    bool SetParameters(const Parameters& parameters) override;
    void InitFunctionalityParams(PerformanceFunctionality functionality) override;

private:
    void TurnOff(const std::string& className);

    std::vector<engine::Handle<engine::Component>> componetnList; ///< of its object, at the start
};
}
