#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);
/// In bytes; 0 when there is no such file.
std::int64_t FileSize(const std::string& path);

/// None when there is no such file or it can't be read. UTF-8; a byte order mark is left out.
std::optional<std::string> ReadText(const std::string& path);
std::optional<std::vector<std::byte>> ReadBytes(const std::string& path);

/// Functions with an `error` return false on failure and put the reason there. CreateFolder also creates missing parents.
bool CreateFolder(const std::string& path, std::string* error = nullptr);
/// Atomic: the file has either the old or the new content at any time, even after a crash.
bool WriteFile(const std::string& path, std::span<const std::byte> bytes, std::string* error = nullptr);
bool WriteFile(const std::string& path, std::string_view text, std::string* error = nullptr);
/// Like WriteFile, but keeps the old content as `previous`, which is replaced only once the new one is on the disk.
bool ReplaceFile(const std::string& path, std::string_view text, const std::string& previous, std::string* error = nullptr);
/// Locks a folder against other running programs until this one ends. False if another one has it.
bool ClaimFolder(const std::string& path);
/// Deleting what isn't there succeeds.
bool DeleteFile(const std::string& path, std::string* error = nullptr);
}
