/*
 * Registers the loader that makes templates from .json files through SceneReader, and copies a
 * template by its path.
 */
#include "Template.h"

#include "SceneReader.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"

namespace engine
{
namespace
{
const ResourceLoader<Template> loader({".json"}, [](const ResourceFile& file) -> std::shared_ptr<Template> {
    auto made = std::make_shared<Template>();
    SceneReader reader(file.path + ".json");
    made->tree = reader.Read(std::string_view(reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size()));
    reader.LogErrors();
    // Copying takes the first root, so a file with no root or with several gives no template,
    // though its errors are logged first.
    return made->tree.Roots().size() == 1 ? made : nullptr;
});
}

std::shared_ptr<Template> Template::Nothing()
{
    // Built by the reader as well, so it has the one root that Copy needs.
    auto made = std::make_shared<Template>();
    made->tree = SceneReader("nothing").Read(std::string_view(R"({ "name": "nothing" })"));
    return made;
}

Handle<SceneObject> Template::Copy(std::string_view path, const Placement& placement)
{
    if (const std::shared_ptr<Template> found = Resources().Load<Template>(path))
        return found->Copy(placement);
    Log().Error("There is no template \"" + std::string(path) + "\"");
    return {};
}
}
