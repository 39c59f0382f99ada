/*
 * Lists and reads the files that come with the program. ContentFolder walks its folder once, on
 * construction, and drops the "made/" prefix from names, so Read has to look in both places.
 * OpenContent chooses between folder and pack, and throws for content that can't be used.
 */
#include "Content.h"

#include "File.h"
#include "Pack.h"
#include "Path.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace engine
{
namespace
{
constexpr std::string_view made = "made/";
}

ContentFolder::ContentFolder(std::string folder) : folder(std::move(folder))
{
    // With an error code, a missing folder yields an empty range instead of an exception;
    // OpenContent then reports the empty list.
    std::error_code ignored;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(this->folder, ignored))
        if (entry.is_regular_file(ignored))
        {
            const std::string file = entry.path().lexically_relative(this->folder).generic_string();
            // "made/a.png" is listed as "a.png".
            files.push_back(file.starts_with(made) ? file.substr(made.size()) : file);
        }
    std::sort(files.begin(), files.end());
}

ContentBytes ContentFolder::Read(std::string_view file) const
{
    // The folder itself is tried first, so its file wins over one of the same name in "made".
    std::optional<std::vector<std::byte>> read = ReadBytes(JoinPath(folder, file));
    if (!read)
        read = ReadBytes(JoinPath(folder, std::string(made).append(file)));
    if (!read)
        return {};
    const auto bytes = std::make_shared<const std::vector<std::byte>>(std::move(*read));
    // The span points into the vector, and the shared pointer beside it keeps that vector alive.
    return {*bytes, bytes};
}

std::string ContentFolderPath()
{
    const char* folder = std::getenv("CONTENT_FOLDER");
    return folder ? folder : CONTENT_FOLDER;
}

std::shared_ptr<const Content> OpenContent()
{
    std::error_code ignored;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", ignored);
    const std::string pack = program.parent_path() / "content.pack";
    std::shared_ptr<const Content> content;
    if (!std::getenv("CONTENT_FOLDER") && FileExists(pack))
        content = PackReader::Open(pack);
    else
        content = std::make_shared<ContentFolder>(ContentFolderPath());
    if (!content)
        throw std::runtime_error("its files in \"" + pack + "\" are damaged");
    if (content->Files().empty())
        throw std::runtime_error("its files are missing: there is no \"" + pack + "\"");
    if (std::ranges::any_of(content->Files(), [](const std::string& file) { return file.ends_with(".binary.json"); }))
        throw std::runtime_error("its files in \"" + ContentFolderPath() + "\" have to be packed first: ninja content");
    return content;
}
}
