#pragma once

#include <string>

namespace engine
{
/// The folders that a program may use. What reads and writes in them stands in File.h.
struct FileStore
{
    std::string persistentData;  ///< the player's own files
    std::string temporaryCache;  ///< may be emptied at any time
    std::string applicationData; ///< where the program stands
    std::string streamingAssets; ///< plain files that come with the program; read-only

    /// The ones of the user who runs the program, made if they are missing.
    static FileStore OfUser(const std::string& program);
};

FileStore& Files();
}
