#pragma once

#include <functional>
#include <string>

namespace engine
{
/// What the game may know of the machine, the player's settings and itself.
struct SystemInfo
{
    std::string applicationId;        ///< "first.second.rest"
    std::string language = "English"; ///< the player's, by its English name
    std::string platform = "Linux";

    std::string deviceName;
    std::string deviceKind = "Desktop";
    std::string deviceModel;
    std::string deviceId;      ///< the same at every start, and another one for every program
    std::string advertisingId; ///< empty: there is none
    std::string operatingSystem;
    std::string operatingSystemFamily = "Linux";

    std::string processor;
    int processorMhz = 0;
    int processorCores = 1;
    int memoryMb = 0; ///< 0: unknown, as below

    /// Set once the window is open.
    int graphicsMemoryMb = 0;
    std::string graphicsName;
    std::string graphicsVendor;
    std::string graphicsInterface; ///< the kind, such as "OpenGL"
    std::string graphicsVersion;
    bool hasShadows = true;

    std::function<bool()> isOnline = [] { return false; };
    /// Hands a web address to the player's browser. Use OpenAddress().
    std::function<bool(const std::string& address)> openInBrowser = [](const std::string&) { return false; };

    static SystemInfo OfThisMachine(const std::string& applicationId);
};

SystemInfo& Machine();

/// Opens a web page outside the game. Anything but http and https is refused.
bool OpenAddress(const std::string& address);
}
