#include "CabinParts.h"
#include "base/util/Util.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/LensFlare.h"
#include "engine/render/Quality.h"
#include "mission/performance/DevicePerformance.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "vehicles/car/EmergencyLights.h"

using namespace engine;
using Trevalo::ApplicationInitialization;
using Trevalo::Util;

// Components for objects that not every machine should draw. Only scene files refer to these classes.
namespace Performance
{
namespace
{
/// Base of switches that depend on the machine's class and model, as listed in their own fields or, instead, in the configuration.
class DeviceSwitch : public Component
{
public:
    PerformanceFunctionality functionalityType = PerformanceFunctionality::NONE;
    DevicePerformanceClass performanceClass = DevicePerformanceClass::Slow; ///< and slower ones
    std::vector<iOSDeviceType> devices;

    static void Describe(Fields<DeviceSwitch>& fields)
    {
        fields.Add<&DeviceSwitch::functionalityType, &DeviceSwitch::performanceClass, &DeviceSwitch::devices>();
    }

protected:
    virtual void Switch(bool isListed) = 0;

    bool followsClass = true; ///< otherwise a change of the class takes effect in the next scene

    void OnStart() override
    {
        DevicePerformance& device = DevicePerformance::Instance();
        On(device.PerformanceInitialized, [this] { CheckDestroy(); });
        if (followsClass)
            On(device.PerformanceClassChanged, [this] { CheckDestroy(); });
        if (device.IsInitialized())
            CheckDestroy();
    }
    void CheckDestroy()
    {
        const DevicePerformance& device = DevicePerformance::Instance();
        if (!specifiedFunctionality)
            InitSpecifiedDevices();
        const DisabledFunctionalityParams* remote =
            functionalityType == PerformanceFunctionality::NONE ? nullptr : device.GetRemoteSettings(functionalityType);
        if (remote && remote->DevicesDefined())
        {
            specifiedFunctionality->deviceParams = remote->deviceParams;
            if (remote->ClassDefined())
                specifiedFunctionality->classParams = remote->classParams;
        }
        Switch(specifiedFunctionality->GetParamsForCurrentDevice() || device.ClassSlowerEqual(&*specifiedFunctionality, performanceClass));
    }

private:
    void InitSpecifiedDevices()
    {
        specifiedFunctionality.emplace().functionalityType = functionalityType;
        specifiedFunctionality->classParams.push_back({performanceClass, {}});
        for (const iOSDeviceType device : devices)
            specifiedFunctionality->deviceParams.push_back({NameOf(device), {}});
    }

    std::optional<DisabledFunctionalityParams> specifiedFunctionality;
};

/// Hides its object on the listed machines. Mirrors that may be shown are left to EnableInCabView.
class DestroyOnSpecifiedDevices : public DeviceSwitch
{
protected:
    void Switch(bool isListed) override
    {
        const Handle<Trevalo::EnableInCabView> mirror = Get<Trevalo::EnableInCabView>();
        if (functionalityType == PerformanceFunctionality::MIRRORS && mirror)
            mirror->SetForceMirrorOff(isListed);
        if (isListed || functionalityType != PerformanceFunctionality::MIRRORS)
            Object().SetActive(!isListed);
    }
};

/// Hides the flares of a light bar on the listed machines.
class DestroyEmergencyLightsOnSpecifiedDevices : public DeviceSwitch
{
protected:
    void OnStart() override
    {
        flares = FindAllBelow<LensFlare>();
        DeviceSwitch::OnStart();
    }
    void Switch(bool isListed) override
    {
        for (const Handle<LensFlare>& flare : flares)
            if (flare)
                flare->Object().SetActive(!isListed);
        Trevalo::EmergencyLights::SetEmergencyQualityLightsSwitch(!isListed);
    }

private:
    std::vector<Handle<LensFlare>> flares;
};

/// Stops its object's animation on the listed machines, for good.
class DestroyAnimOnSpecifiedDevices : public DeviceSwitch
{
public:
    DestroyAnimOnSpecifiedDevices() { followsClass = false; } // what has been destroyed can't come back

protected:
    void Switch(bool isListed) override
    {
        if (!isListed)
            return;
        if (const Handle<Animator> animator = Get<Animator>())
            animator->Destroy();
        if (const Handle<ClipPlayer> clips = Get<ClipPlayer>())
            clips->Destroy();
    }
};

/// Makes its camera show only the fog's colour instead of the sky on the listed machines.
class DisableSkyboxOnDevices : public DeviceSwitch
{
public:
    static void Describe(Fields<DisableSkyboxOnDevices>& fields)
    {
        fields.Add("disabledPerformanceClass", &DisableSkyboxOnDevices::performanceClass)
            .Add("disabledDevices", &DisableSkyboxOnDevices::devices);
    }

protected:
    void OnStart() override
    {
        functionalityType = PerformanceFunctionality::SKYBOX;
        camera = Get<Camera>();
        On(camera->BeforeDraw, [this] { camera->background = Environment::Current().fogColor; }); // the colour changes with the time of day
        DeviceSwitch::OnStart();
        On(ApplicationInitialization::Refresh, [this] { CheckDestroy(); });
    }
    void Switch(bool isListed) override { camera->clear = isListed ? Camera::Clear::SolidColor : Camera::Clear::Sky; }

private:
    Handle<Camera> camera;
};

/// Shows its object only on slow machines, or only on all others.
class SetActiveBasedOnDevicePerformance : public Component
{
public:
    DevicePerformanceClass performance = DevicePerformanceClass::Slow;
    bool SetTo = false;

    static void Describe(Fields<SetActiveBasedOnDevicePerformance>& fields)
    {
        fields.Add<&SetActiveBasedOnDevicePerformance::performance, &SetActiveBasedOnDevicePerformance::SetTo>();
    }

protected:
    void OnStart() override
    {
        const auto decide = [this] { Object().SetActive(DevicePerformance::Instance().ClassSlowerEqual(performance) == SetTo); };
        On(DevicePerformance::Instance().PerformanceInitialized, decide);
        if (DevicePerformance::Instance().IsInitialized())
            decide();
    }
};

class EnableObjectForDevice : public Component
{
public:
    bool enabledInHD = false;

    static void Describe(Fields<EnableObjectForDevice>& fields) { fields.Add<&EnableObjectForDevice::enabledInHD>(); }

protected:
    void OnStart() override { Object().SetActive(Util::IsScreenHD() == enabledInHD); }
};

/// Halves the frame rate, and on request limits the view to 1200 m. No scene uses it, since it would override the player's quality setting.
class CameraQualitySettings : public Component
{
public:
    bool checkForTestSlowDevice = false;

    static void Describe(Fields<CameraQualitySettings>& fields) { fields.Add<&CameraQualitySettings::checkForTestSlowDevice>(); }

protected:
    void OnCreate() override
    {
        if (checkForTestSlowDevice)
            Get<Camera>()->farClip = 1200;
        Quality::Current().targetFrameRate = 30;
    }
};

/// The opposite: 60 frames a second.
class SetFPS : public Component
{
protected:
    void OnStart() override { Quality::Current().targetFrameRate = 60; }
};

const Registered<DestroyOnSpecifiedDevices, DestroyEmergencyLightsOnSpecifiedDevices, DestroyAnimOnSpecifiedDevices, DisableSkyboxOnDevices,
                 SetActiveBasedOnDevicePerformance, EnableObjectForDevice, CameraQualitySettings, SetFPS>
    registered;
}
}
