#pragma once

#include "Content.h"

#include <map>

namespace engine
{
/// Many files in one: a mark, the number of files, for each its name, place and size; then their bytes.
class PackWriter
{
public:
    void Add(const std::string& file, std::span<const std::byte> bytes);
    bool Write(const std::string& path, std::string* error = nullptr) const;

private:
    std::map<std::string, std::vector<std::byte>> files;
};

/// Stays on the disk; only what is read comes into memory.
class PackReader : public Content
{
public:
    /// None when there is no such file or it is no whole pack.
    static std::shared_ptr<const PackReader> Open(const std::string& path);
    ContentBytes Read(std::string_view file) const override;

private:
    bool ReadIndex();

    ContentBytes pack;
    std::vector<std::span<const std::byte>> places; ///< beside files
};
}
