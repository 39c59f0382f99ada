#include "ClearedStart.h"

#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Path.h"

#include <filesystem>

namespace Trevalo
{
namespace
{
std::string Mark() { return engine::JoinPath(engine::Files().persistentData, "clear-at-start"); }
}

void AskForClearedStart()
{
    std::string error;
    if (!engine::WriteFile(Mark(), "", &error))
        engine::Log().Error("The player's data can't be cleared: " + error);
}

void ClearIfAsked()
{
    namespace fs = std::filesystem;
    if (!engine::FileExists(Mark()))
        return;
    std::error_code error;
    for (const fs::directory_entry& entry : fs::directory_iterator(engine::Files().persistentData, error))
    {
        const bool isFolder = fs::is_directory(entry.symlink_status(error));
        if (isFolder || entry.path().filename().string().starts_with("preferences"))
            fs::remove_all(entry.path(), error);
        if (error)
            engine::Log().Error("Not cleared: " + entry.path().string() + ", " + error.message());
    }
    engine::DeleteFile(Mark());
}
}
