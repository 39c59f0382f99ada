#pragma once

#include <string>
#include <string_view>

namespace HX::Utils
{
/// The folder of the player's own files.
class IOUtils
{
public:
    static constexpr std::string_view directorySeparator = "/";

    /// Ends with "/".
    static std::string DataPath();
    static bool CreateDirectory(const std::string& path);
    /// False also for a name that would lead out of the folder.
    static bool CreateDirectoryInDataPath(std::string_view relative);
};
}
