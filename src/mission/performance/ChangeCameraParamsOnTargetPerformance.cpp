/*
 * Sets the far clip distance of a camera from rules that depend on the device. The base class
 * drives it: InitFunctionalityParams turns both rule lists into text parameters, the base picks
 * the rule that fits, and SetParameters parses its distance and applies it. Writer and reader
 * share distanceParamName, so a remote rule must use that name too.
 */
#include "ChangeCameraParamsOnTargetPerformance.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/render/Camera.h"

namespace Performance
{
namespace
{
const engine::Registered<ChangeCameraParamsOnTargetPerformance> registered;
}

void ChangeCameraParamsOnTargetPerformance::CameraClassParameters::Describe(engine::Fields<CameraClassParameters>& fields)
{
    fields.Add<&CameraClassParameters::devicePerformance, &CameraClassParameters::distance>();
}

void ChangeCameraParamsOnTargetPerformance::CameraDeviceParameters::Describe(engine::Fields<CameraDeviceParameters>& fields)
{
    fields.Add<&CameraDeviceParameters::deviceType, &CameraDeviceParameters::distance>();
}

void ChangeCameraParamsOnTargetPerformance::Describe(engine::Fields<ChangeCameraParamsOnTargetPerformance>& fields)
{
    fields.Add<&ChangeCameraParamsOnTargetPerformance::cameraClassParameters,
               &ChangeCameraParamsOnTargetPerformance::cameraDeviceParameters>();
}

void ChangeCameraParamsOnTargetPerformance::OnCreate()
{
    // Must be set before the base OnCreate, which uses it to look up the remote rules and may
    // apply them at once if the device is already known.
    functionality = PerformanceFunctionality::CAMERA_SETTINGS;
    ChangeParametersOnTargetPerformanceBaseClass::OnCreate();
}

void ChangeCameraParamsOnTargetPerformance::InitFunctionalityParams(PerformanceFunctionality what)
{
    // Starts afresh, because ChangeParameters calls this each time it runs and the loops would
    // otherwise add the same rules again.
    localParameters = {.functionalityType = what};
    for (const CameraClassParameters& rule : cameraClassParameters)
        localParameters.Add(rule.devicePerformance, distanceParamName, engine::ToText(rule.distance, 2));
    for (const CameraDeviceParameters& rule : cameraDeviceParameters)
        localParameters.Add(rule.deviceType, distanceParamName, engine::ToText(rule.distance, 2));
}

bool ChangeCameraParamsOnTargetPerformance::SetParameters(const Parameters& parameters)
{
    engine::Log().Info("params is null " + engine::ToText(parameters.empty()));
    engine::Log().Info("parameters.Count " + engine::ToText(parameters.size()));
    // A missing or unreadable distance leaves the camera as it is and returns false. After a
    // device rule, the base class then tries the rule for the class.
    const auto found = parameters.find(distanceParamName);
    const std::optional<float> distance = found == parameters.end() ? std::nullopt : engine::ParseFloat(found->second);
    if (!distance)
        return false;
    engine::Log().Info("SETTING DISTANCE " + engine::ToText(*distance));
    Get<engine::Camera>()->farClip = *distance;
    DistanceSet.Raise();
    return true;
}
}
