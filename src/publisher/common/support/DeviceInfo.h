#pragma once

#include <string>

namespace TXSDK::Utils::Device
{
/// What is known of the machine, as texts for testers.
struct DeviceInfoData
{
    DeviceInfoData(); ///< from the system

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
    float ScreenDiagonal = 0; ///< nobody measures it
    std::string DeviceOS;
    std::string DeviceOSShort;
    std::string DeviceOSFamily;

    std::string ToString() const;
};

class DeviceInfo
{
public:
    static DeviceInfoData& GetDeviceInfoData();
    /// Strong enough for the SDK's heavier screens.
    static bool IsGoodDevice(bool showDescription);
    /// Pixels, for the SDK's own windows.
    static int GetFontSizeForGUI();

    static void ShowDeviceInfo(bool allInOneDebug);
    static void ShowDeviceShortInfo();
    static void ShowDeviceFullInfo() { Log(GetDeviceInfoData().ToString()); }
    static void Log(const std::string& text);
};
}
