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

/// The files that come with the program: a folder while we work on them, a pack once they are built.
class Content
{
public:
    virtual ~Content() = default;

    /// Paths with "/" and file ending, in plain order.
    const std::vector<std::string>& Files() const { return files; }
    /// Only for one of Files(). Empty when it can't be read any more.
    virtual ContentBytes Read(std::string_view file) const = 0;

protected:
    std::vector<std::string> files;
};

/// What scripts have written to its folder "made" counts as if it stood in the folder itself.
class ContentFolder : public Content
{
public:
    explicit ContentFolder(std::string folder);
    ContentBytes Read(std::string_view file) const override;

private:
    std::string folder;
};

/// The environment's CONTENT_FOLDER, else the project's own folder.
std::string ContentFolderPath();
/// The folder from the environment, else the pack beside the program, else the project's folder. What is damaged or empty
/// is an exception.
std::shared_ptr<const Content> OpenContent();
}
