/*
 * Joins and splits paths by their text alone, without looking at the disk.
 */
#include "Path.h"

#include <filesystem>

namespace engine
{
std::string JoinPath(std::string_view folder, std::string_view path) { return (std::filesystem::path(folder) / path).string(); }

std::string ParentFolder(std::string_view path) { return std::filesystem::path(path).parent_path().string(); }

std::optional<std::string> PathInside(std::string_view folder, std::string_view name)
{
    // Drops a leading "/" and resolves inner dots, so that any remaining way out stands at the
    // front: "a/../../b" becomes "../b" and is refused.
    const std::filesystem::path below = std::filesystem::path(name).relative_path().lexically_normal();
    const bool leaves = below.empty() || below == "." || *below.begin() == "..";
    if (leaves || name.find('\0') != std::string_view::npos)
        return std::nullopt;
    return JoinPath(folder, below.string());
}
}
