/*
 * Describes the Linux machine from uname and from text files under /proc, /sys and /etc.
 * OfThisMachine reads the fixed facts once, while isOnline and openInBrowser are stored as
 * functions and do their work at each call. OpenAddress checks an address before it hands it to
 * Machine(), which needs the system service to be set.
 */
#include "SystemInfo.h"

#include "Digest.h"
#include "Language.h"
#include "Number.h"
#include "Services.h"
#include "Text.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <thread>

#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine
{
namespace
{
/// Reads a system file, whose size isn't known in advance.
std::string Contents(const char* path)
{
    std::ostringstream text;
    // A file that can't be opened adds nothing, so the result is empty and the values taken from
    // it fall back to empty or 0.
    text << std::ifstream(path).rdbuf();
    return text.str();
}

/// The value from the line that starts with the name and the separator; empty if there is none.
std::string Entry(const std::string& lines, std::string_view name, char separator)
{
    // The first match wins, so /proc/cpuinfo gives the values of its first processor. Trimming the
    // name is needed there because tabs stand before the colon. Quotes are removed for os-release,
    // where values may be quoted.
    for (std::string_view line : Split(lines, '\n'))
        if (const std::size_t at = line.find(separator); at != std::string_view::npos && Trim(line.substr(0, at)) == name)
            return ReplaceAll(Trim(line.substr(at + 1)), "\"", "");
    return "";
}

/// Whether the routing tables have a default route: a line for the address 0.
bool HasDefaultRoute()
{
    const std::string routes = Contents("/proc/net/route") + Contents("/proc/net/ipv6_route");
    for (const std::string_view line : Split(routes, '\n'))
    {
        const std::vector<std::string_view> words = SplitWords(line);
        // In the IPv4 table, the second column is the destination.
        if (words.size() > 1 && words[1] == "00000000")
            return true;
        // In the IPv6 table, the first column is the destination, the second its prefix length in
        // hex and the tenth the device. A default entry on the loopback device doesn't lead
        // anywhere and isn't counted.
        if (words.size() > 9 && words[0].find_first_not_of('0') == std::string_view::npos && words[1] == "00" && words[9] != "lo")
            return true;
    }
    return false;
}

bool OpenWithDesktop(const std::string& address)
{
    // setsid forks xdg-open and ends immediately, so that the game doesn't wait for the browser.
    std::string words[] = {"setsid", "--fork", "xdg-open", address};
    char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
    pid_t process = 0;
    int result = 1;
    // Success means that setsid could start and ended with 0. Whether xdg-open then finds a
    // browser isn't known here.
    return posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments, environ) == 0 && waitpid(process, &result, 0) == process &&
           result == 0;
}
}

SystemInfo SystemInfo::OfThisMachine(const std::string& applicationId)
{
    utsname kernel{};
    uname(&kernel);
    const std::string processors = Contents("/proc/cpuinfo");
    const std::string memory = Entry(Contents("/proc/meminfo"), "MemTotal", ':'); // "24576000 kB"
    const std::string system = Entry(Contents("/etc/os-release"), "PRETTY_NAME", '=');

    SystemInfo info;
    info.applicationId = applicationId;
    info.language = SystemLanguage();
    info.deviceName = kernel.nodename;
    info.deviceModel = Trim(Contents("/sys/devices/virtual/dmi/id/product_name"));
    info.deviceId = Md5(applicationId + Contents("/etc/machine-id"));
    info.operatingSystem = std::string("Linux ") + kernel.release + (system.empty() ? "" : " " + system);
    info.processor = Entry(processors, "model name", ':');
    info.processorMhz = int(ParseFloat(Entry(processors, "cpu MHz", ':')).value_or(0));
    // hardware_concurrency returns 0 if it can't tell.
    info.processorCores = std::max(1, int(std::thread::hardware_concurrency()));
    // "24576000 kB" is cut at the space, and 24576000 / 1024 gives 24000. An empty entry ends up
    // as 0.
    info.memoryMb = int(ParseLong(memory.substr(0, memory.find(' '))).value_or(0) / 1024);
    info.isOnline = HasDefaultRoute;
    info.openInBrowser = OpenWithDesktop;
    return info;
}

SystemInfo& Machine() { return *Services::Current().system; }

bool OpenAddress(const std::string& address)
{
    const std::string start = Lower(std::string_view(address).substr(0, 8));
    const bool isWeb = start.starts_with("http://") || start == "https://";
    // Refuses control characters, such as line breaks, anywhere in the address.
    const bool isClean = std::none_of(address.begin(), address.end(), [](unsigned char c) { return c < ' '; });
    return isWeb && isClean && Machine().openInBrowser(address);
}
}
