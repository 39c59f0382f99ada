#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
/// The bytes of one file, kept for as long as this lives.
struct ContentBytes
{
    std::span<const std::byte> bytes;
    std::shared_ptr<const void> owner;
};

/// The files that come with the program: in a folder during development, in a pack once they are built.
class Content
{
public:
    virtual ~Content() = default;

    /// Paths with "/" and file ending, sorted.
    const std::vector<std::string>& Files() const { return files; }
    /// Only for one of Files(). Empty when it can't be read any more.
    virtual ContentBytes Read(std::string_view file) const = 0;

protected:
    std::vector<std::string> files;
};

/// Generated files in its subfolder "made" count as if they were in the folder itself.
class ContentFolder : public Content
{
public:
    explicit ContentFolder(std::string folder);
    ContentBytes Read(std::string_view file) const override;

private:
    std::string folder;
};

/// The environment variable CONTENT_FOLDER, else the project's own folder.
std::string ContentFolderPath();
/// Opens the folder from the environment, else the pack beside the program, else the project's folder. Throws if it is damaged or empty.
std::shared_ptr<const Content> OpenContent();
}
