#pragma once

#include <string>
#include <string_view>

namespace TXSDK::Utils::Device
{
/// Properties of the machine, as shown to testers.
struct DeviceInfoData
{
    DeviceInfoData(); ///< reads them from the system

    std::string DeviceName;
    std::string DeviceType;
    std::string DeviceModel;
    int ProcessorFrequencyMHz;
    int ProcessorCores;
    std::string ProcessorType;
    int SystemMemorySize;   ///< megabytes
    int GraphicsMemorySize; ///< megabytes
    std::string GraphicsDeviceName;
    std::string GraphicsDeviceVendor;
    std::string GraphicsDeviceType;
    bool ShadowSupport;
    float ScreenDiagonal = 0; ///< never measured
    std::string DeviceOS;
    std::string DeviceOSShort;
    std::string DeviceOSFamily;

    std::string ToString() const;
};

class DeviceInfo
{
public:
    static constexpr std::string_view Version = "1.4.0";

    static DeviceInfoData& GetDeviceInfoData();
    /// Whether the device is strong enough for the SDK's heavier screens.
    static bool IsGoodDevice(bool showDescription);
    /// Pixels, for the SDK's own windows.
    static int GetFontSizeForGUI();

    static void ShowDeviceInfo(bool allInOneDebug);
    static void ShowDeviceShortInfo();
    static void ShowDeviceFullInfo() { Log(GetDeviceInfoData().ToString()); }
    static void Log(const std::string& text);
};
}
