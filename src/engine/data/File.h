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

/// None when there is no such file or it can't be read. UTF-8; a mark at the start is left out.
std::optional<std::string> ReadText(const std::string& path);
std::optional<std::vector<std::byte>> ReadBytes(const std::string& path);

/// What can fail gives false and says why. The parents of a new folder are made too.
bool CreateFolder(const std::string& path, std::string* error = nullptr);
/// Whoever reads the file finds the old content or the new one, never a part, also after a crash.
bool WriteFile(const std::string& path, std::span<const std::byte> bytes, std::string* error = nullptr);
bool WriteFile(const std::string& path, std::string_view text, std::string* error = nullptr);
/// The same, and the old content stays as `previous`, which is replaced only once the new one is on the disk.
bool ReplaceFile(const std::string& path, std::string_view text, const std::string& previous, std::string* error = nullptr);
/// Until this program ends, no other one gets the same folder. False when another one has it.
bool ClaimFolder(const std::string& path);
/// Deleting what isn't there succeeds.
bool DeleteFile(const std::string& path, std::string* error = nullptr);
}
