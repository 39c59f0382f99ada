#include "DeviceInfo.h"

#include "NorvelExtension.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/Text.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"

#include <algorithm>

using engine::ToText;

namespace TXSDK::Utils::Device
{
namespace
{
std::string Shorten(std::string system)
{
    system.erase(std::min(system.find('/'), system.size()));
    std::erase(system, ' ');
    return engine::ReplaceAll(system, "iPhone", "i");
}

std::string Size(const engine::Screen& screen) { return ToText(screen.width) + " x " + ToText(screen.height); }
}

DeviceInfoData::DeviceInfoData()
{
    const engine::SystemInfo& machine = engine::Machine();
    DeviceName = machine.deviceName;
    DeviceType = machine.deviceKind;
    DeviceModel = machine.deviceModel;
    ProcessorFrequencyMHz = machine.processorMhz;
    ProcessorCores = machine.processorCores;
    ProcessorType = machine.processor;
    SystemMemorySize = machine.memoryMb;
    GraphicsMemorySize = machine.graphicsMemoryMb;
    GraphicsDeviceName = machine.graphicsName;
    GraphicsDeviceVendor = machine.graphicsVendor;
    GraphicsDeviceType = machine.graphicsInterface;
    ShadowSupport = machine.hasShadows;
    DeviceOS = machine.operatingSystem;
    DeviceOSShort = Shorten(DeviceOS);
    DeviceOSFamily = machine.operatingSystemFamily;
}

std::string DeviceInfoData::ToString() const
{
    const std::string screen = Size(engine::Screen::Current());
    return "[DeviceInfoData " + std::string(DeviceInfo::Version) + "]\nDevice name: " + DeviceName + "\nDevice type: " + DeviceType +
           "\nDevice model: " + DeviceModel + "\nProcessor frequency: " + ToText(ProcessorFrequencyMHz) +
           "\nProcessor type: " + ProcessorType + "\nProcessor cores: " + ToText(ProcessorCores) +
           "\nSystem memory: " + ToText(SystemMemorySize) + "\nGraphics memory: " + ToText(GraphicsMemorySize) +
           "\nGraphics device name: " + GraphicsDeviceName + "\nGraphics device vendor: " + GraphicsDeviceVendor +
           "\nGraphics device type: " + GraphicsDeviceType + "\nShadow support: " + ToText(ShadowSupport) + "\nDevice OS: " + DeviceOS +
           "\nDevice OS short: " + DeviceOSShort + "\nDevice OS family: " + DeviceOSFamily + "\nScreen width x height: " + screen +
           "\nScreen current resolution: " + screen + "\nScreen diagonal: " + ToText(ScreenDiagonal);
}

DeviceInfoData& DeviceInfo::GetDeviceInfoData() { return engine::World::Current().Get<DeviceInfoData>(); }

void DeviceInfo::Log(const std::string& text) { TXLogger::Info("DeviceInfo : " + text); }

bool DeviceInfo::IsGoodDevice(bool showDescription)
{
    struct Need
    {
        int value;
        const char* what;
        int least;
    };
    const DeviceInfoData& data = GetDeviceInfoData();
    const std::string description = data.DeviceName + ", " + data.DeviceType + ", " + data.DeviceModel;
    for (const Need& need : {Need{data.ProcessorCores, " cores, good is: ", 4},
                             {data.SystemMemorySize, " memory, good is: ", 1500},
                             {data.GraphicsMemorySize, " graphics memory, good is: ", 200}})
        if (need.value < need.least)
        {
            if (showDescription)
                Log("Weak device, has only " + ToText(need.value) + need.what + ToText(need.least) + ". Device: " + description);
            return false;
        }
    if (showDescription)
    {
        Log("This is a good device. " + description);
        ShowDeviceShortInfo();
    }
    return true;
}

int DeviceInfo::GetFontSizeForGUI()
{
    const int longer = std::max(engine::Screen::Current().width, engine::Screen::Current().height);
    return longer < 770 ? 11 : longer / 70;
}

void DeviceInfo::ShowDeviceShortInfo()
{
    const DeviceInfoData& data = GetDeviceInfoData();
    Log("Processor cores: " + ToText(data.ProcessorCores) + ". System memory: " + ToText(data.SystemMemorySize));
}

void DeviceInfo::ShowDeviceInfo(bool allInOneDebug)
{
    const DeviceInfoData& data = GetDeviceInfoData();
    const std::string screen = Size(engine::Screen::Current());
    const std::string text = "Processor type: " + data.ProcessorType + ", cores: " + ToText(data.ProcessorCores) +
                             "\nGraphics memory size: " + ToText(data.GraphicsMemorySize) +
                             "\nShadows support: " + ToText(data.ShadowSupport) + "\nSystem memory: " + ToText(data.SystemMemorySize) +
                             "\nScreen width x height: " + screen + "\nScreen current resolution: " + screen +
                             "\nGood device: " + ToText(IsGoodDevice(false));
    if (allInOneDebug)
        return Log(text);
    for (const std::string& line : NorvelExtension::StringExtensions::Split(text, "\n"))
        Log(line);
}
}
