#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine
{
/// Returns `path` alone if it is absolute.
std::string JoinPath(std::string_view folder, std::string_view path);
/// Without a "/" at its end; empty when the path names no folder.
std::string ParentFolder(std::string_view path);

/// For a name that came from outside, such as a server's: the path below the folder, or none when it would lead out of it.
std::optional<std::string> PathInside(std::string_view folder, std::string_view name);
}
