#pragma once

#include <string>

namespace engine
{
/// The folders that a program may use. File.h has the functions to read and write files in them.
struct FileStore
{
    std::string persistentData;  ///< the player's own files
    std::string temporaryCache;  ///< may be emptied at any time
    std::string applicationData; ///< the folder of the executable
    std::string streamingAssets; ///< plain files that come with the program; read-only

    /// The folders of the user who runs the program. Creates those for data and cache if they are missing.
    static FileStore OfUser(const std::string& program);
};

FileStore& Files();
}
