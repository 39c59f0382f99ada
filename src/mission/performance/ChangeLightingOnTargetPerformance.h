/*
 * Declares the lighting types, the rules that choose one for a device or a class, and the list of
 * scene objects that the choice switches.
 */
#pragma once

#include "ChangeParametersOnTargetPerformanceBaseClass.h"

namespace Performance
{
// NONE is the default everywhere below: a rule left at it hides all the listed objects, and an
// object left at it is never shown.
enum class LightingType
{
    NONE = 0,
    STATIC = 1,
    DYNAMIC = 2,
};
void Describe(engine::Names<LightingType>& names);

/// Shows the lights that suit the device, and hides the others.
class ChangeLightingOnTargetPerformance : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct PerClassLighting
    {
        DevicePerformanceClass devicePerformanceClass = DevicePerformanceClass::Slow; ///< and slower ones
        LightingType lightingType = LightingType::NONE;
        static void Describe(engine::Fields<PerClassLighting>& fields);
    };
    // Takes precedence over the class rules when its lighting type can be applied.
    struct PerDeviceLighting
    {
        iOSDeviceType deviceType = iOSDeviceType::Undefined;
        LightingType lightingType = LightingType::NONE;
        static void Describe(engine::Fields<PerDeviceLighting>& fields);
    };
    // Ties a scene object to the lighting type it belongs to. Several entries may share a type and
    // are then shown together.
    struct LightingHelperClass
    {
        LightingType lightingType = LightingType::NONE;
        engine::Handle<engine::SceneObject> lightingObject;
        static void Describe(engine::Fields<LightingHelperClass>& fields);
    };

    std::vector<PerClassLighting> perClassParams;
    std::vector<PerDeviceLighting> perDeviceParams;
    // Objects that are not listed here are left alone.
    std::vector<LightingHelperClass> lightingObjects;

    static void Describe(engine::Fields<ChangeLightingOnTargetPerformance>& fields);

protected:
    bool SetParameters(const Parameters& parameters) override;
    void InitFunctionalityParams(PerformanceFunctionality functionality) override;
};
}
