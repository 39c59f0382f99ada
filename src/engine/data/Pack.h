#pragma once

#include "Content.h"

#include <map>

namespace engine
{
/// Writes many files into one: a magic number, the number of files, for each its offset, size and name; then their bytes.
class PackWriter
{
public:
    void Add(const std::string& file, std::span<const std::byte> bytes);
    bool Write(const std::string& path, std::string* error = nullptr) const;

private:
    std::map<std::string, std::vector<std::byte>> files;
};

/// Maps the pack into memory, so that only what is read gets loaded.
class PackReader : public Content
{
public:
    /// Null if there is no such file or it isn't a complete pack.
    static std::shared_ptr<const PackReader> Open(const std::string& path);
    ContentBytes Read(std::string_view file) const override;

private:
    bool ReadIndex();

    ContentBytes pack;
    std::vector<std::span<const std::byte>> places; ///< the bytes of each of `files`
};
}
