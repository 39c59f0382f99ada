/*
 * Works out the folders for one program from the user's environment and the location of the
 * running executable, and creates those for data and cache.
 */
#include "FileStore.h"

#include "File.h"
#include "Path.h"

#include <cstdlib>
#include <filesystem>

namespace engine
{
namespace
{
/// The folder from an environment variable, else one below HOME. Relative paths in the variables are ignored.
std::string UserFolder(const char* variable, const char* belowHome)
{
    // Testing the first character for a slash also rejects a variable that is set but empty.
    const char* value = std::getenv(variable);
    if (value && value[0] == '/')
        return value;
    const char* home = std::getenv("HOME");
    return JoinPath(home && home[0] == '/' ? home : "/tmp", belowHome);
}
}

FileStore FileStore::OfUser(const std::string& program)
{
    std::error_code ignored;
    // The folder names come from the XDG convention. streamingAssets is filled in afterwards
    // because it builds on applicationData.
    FileStore store{.persistentData = JoinPath(UserFolder("XDG_DATA_HOME", ".local/share"), program),
                    .temporaryCache = JoinPath(UserFolder("XDG_CACHE_HOME", ".cache"), program),
                    .applicationData = std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path().string()};
    store.streamingAssets = JoinPath(store.applicationData, "streaming");
    CreateFolder(store.persistentData);
    CreateFolder(store.temporaryCache);
    return store;
}
}
