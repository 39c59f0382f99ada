#pragma once

#include "Content.h"

#include <functional>
#include <initializer_list>
#include <map>
#include <typeindex>
#include <utility>

namespace engine
{
/// The file that a loader gets.
struct ResourceFile
{
    std::string path;        ///< as requested, without its ending
    std::string_view ending; ///< ".png"
    std::span<const std::byte> bytes;
    std::function<ContentBytes()> readAgain; ///< for loaders that need the bytes later, or more than once
};

/// Loads objects from the program's files, by path without file ending. Each is shared for as long as something holds it. Texts are
/// std::string, plain bytes std::vector<std::byte>; other classes need a ResourceLoader.
class ResourceStore
{
public:
    explicit ResourceStore(std::shared_ptr<const Content> content) : content(std::move(content)) {}

    /// Null if there is nothing of this type at the path.
    template <class T>
    std::shared_ptr<T> Load(std::string_view path)
    {
        return std::static_pointer_cast<T>(Load(std::type_index(typeid(T)), path));
    }
    /// For a class known only at run time.
    std::shared_ptr<void> Load(std::type_index type, std::string_view path);
    /// The names of all files directly in the folder, sorted and without endings.
    std::vector<std::string> Names(std::string_view folder) const;

    using Make = std::function<std::shared_ptr<void>(const ResourceFile&)>;
    static void Register(std::type_index type, std::initializer_list<const char*> endings, Make make);

private:
    std::shared_ptr<const Content> content;
    std::map<std::pair<std::type_index, std::string>, std::weak_ptr<void>> inUse;
};

/// Makes a class loadable. Goes into its source file:
/// `const ResourceLoader<Texture> loader({".png", ".jpg"}, [](const ResourceFile& file) { return Texture::Decode(file.bytes); });`
template <class T>
struct ResourceLoader
{
    ResourceLoader(std::initializer_list<const char*> endings, std::function<std::shared_ptr<T>(const ResourceFile&)> make)
    {
        ResourceStore::Register(typeid(T), endings, std::move(make));
    }
};

ResourceStore& Resources();
}
