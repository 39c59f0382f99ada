/*
 * Finds the file for a type and a path and turns it into a shared object. ResourceLoader objects
 * enter their endings and their function into one registry when they are constructed; Load goes
 * through that registry, reads the first file that exists and remembers the object by weak
 * pointer, so the store itself keeps nothing alive.
 */
#include "ResourceStore.h"

#include "Log.h"
#include "Unicode.h"

#include <algorithm>

namespace engine
{
namespace
{
struct Kind
{
    std::vector<std::string> endings;
    ResourceStore::Make make;
};

// A local static is built at the first call, so loaders can register during static initialization,
// whatever order the source files are initialized in.
std::multimap<std::type_index, Kind>& Kinds()
{
    static std::multimap<std::type_index, Kind> kinds;
    return kinds;
}

constexpr std::initializer_list<const char*> textEndings = {".txt", ".json", ".xml", ".csv", ".glsl", ".bytes"};

const ResourceLoader<std::string> texts(textEndings, [](const ResourceFile& file) {
    const std::string_view text(reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size());
    return std::make_shared<std::string>(WithoutMark(text));
});

const ResourceLoader<std::vector<std::byte>> plainBytes({".txt", ".json", ".xml", ".csv", ".bytes", ".ttf"}, [](const ResourceFile& file) {
    return std::make_shared<std::vector<std::byte>>(file.bytes.begin(), file.bytes.end());
});
}

void ResourceStore::Register(std::type_index type, std::initializer_list<const char*> endings, Make make)
{
    Kinds().insert({type, {{endings.begin(), endings.end()}, std::move(make)}});
}

std::shared_ptr<void> ResourceStore::Load(std::type_index type, std::string_view path)
{
    std::pair key(type, std::string(path));
    if (const auto known = inUse.find(key); known != inUse.end())
        if (std::shared_ptr<void> found = known->second.lock())
            return found;
    // Kinds of one type are tried in the order of their registration, and their endings as listed.
    // The first file that exists decides: if its loader returns null, no other ending is tried.
    const auto [first, last] = Kinds().equal_range(type);
    for (auto kind = first; kind != last; ++kind)
        for (const std::string& ending : kind->second.endings)
        {
            const std::string file = key.second + ending;
            // Needs Files() to be sorted, as does the lower_bound in Names.
            if (!std::binary_search(content->Files().begin(), content->Files().end(), file))
                continue;
            const ContentBytes read = content->Read(file);
            std::shared_ptr<void> made =
                kind->second.make({key.second, ending, read.bytes, [content = content, file] { return content->Read(file); }});
            // A failure isn't remembered, so the next Load reads the file and logs the error
            // again.
            if (made)
                inUse[std::move(key)] = made;
            else
                Log().Error("The file \"" + file + "\" is damaged.");
            return made;
        }
    return nullptr;
}

std::vector<std::string> ResourceStore::Names(std::string_view folder) const
{
    std::string start(folder);
    if (!start.empty() && !start.ends_with('/'))
        start.push_back('/');
    std::vector<std::string> names;
    const std::vector<std::string>& files = content->Files();
    for (auto file = std::lower_bound(files.begin(), files.end(), start); file != files.end() && file->starts_with(start); ++file)
        if (file->find('/', start.size()) == std::string::npos)
            names.push_back(file->substr(start.size(), file->rfind('.') - start.size()));
    // Files and names sort differently: "a-b.png" comes before "a.png", but "a" before "a-b".
    // Sorting also puts equal names side by side for unique, so "a.png" and "a.txt" give a single
    // "a".
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}
}
