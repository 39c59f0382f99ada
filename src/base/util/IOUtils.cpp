/*
 * Creates folders, either at a path as given or below the player's data folder, once PathInside
 * has accepted the relative name.
 */
#include "IOUtils.h"

#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Path.h"

namespace HX::Utils
{
std::string IOUtils::DataPath() { return engine::Files().persistentData + "/"; }

bool IOUtils::CreateDirectory(const std::string& path) { return engine::CreateFolder(path); }

bool IOUtils::CreateDirectoryInDataPath(std::string_view relative)
{
    const std::optional<std::string> path = engine::PathInside(DataPath(), relative);
    return path && CreateDirectory(*path);
}
}
