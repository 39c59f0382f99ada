/*
 * Looks up a material's values in two steps: what was set on the material comes first, then the
 * default of its shader. All values live in one list of typed entries, which Describe presents as
 * a separate map for each type. The loader fills a fresh material through these described fields.
 * The shader is a plain pointer that the material doesn't own, so it has to outlive the material.
 */
#include "Material.h"

#include "Texture.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/Fields.h"
#include "engine/scene/ValueReader.h"

#include <algorithm>

namespace engine
{
namespace
{
// The fallback relies on a shader called "Standard" being there.
const Shader& FindOrStandard(std::string_view name)
{
    if (const Shader* shader = Shader::Find(name))
        return *shader;
    Log().Error("There is no shader \"" + std::string(name) + "\"");
    return *Shader::Find("Standard");
}

const ResourceLoader<Material> loader({".json"}, [](const ResourceFile& file) {
    auto made = std::make_shared<Material>();
    made->name = file.path.substr(file.path.rfind('/') + 1);
    ValueReader reader;
    const std::string_view text(reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size());
    reader.ReadFields(FieldsOf<Material>(), made.get(), Json::ParseWithComments(text), file.path);
    // Errors don't discard the material: it is returned with whatever could be read.
    for (const std::string& error : reader.errors)
        Log().Error(error);
    return made;
});
}

void Material::Describe(Fields<Material>& fields)
{
    fields.Add("shader", &Material::ShaderName, &Material::SetShaderName)
        .Add<&Material::renderQueue>()
        .Add("colors", &Material::AllOf<engine::Color>, &Material::SetAllOf<engine::Color>)
        .Add("floats", &Material::AllOf<float>, &Material::SetAllOf<float>)
        .Add("vectors", &Material::AllOf<Vector4>, &Material::SetAllOf<Vector4>)
        .Add("textures", &Material::AllOf<std::shared_ptr<engine::Texture>>, &Material::SetAllOf<std::shared_ptr<engine::Texture>>);
}

template <class T>
std::map<std::string, T> Material::AllOf() const
{
    std::map<std::string, T> values;
    for (const Entry& entry : All())
        if (const T* value = std::get_if<T>(&entry.value))
            values[entry.id.Name()] = *value;
    return values;
}

template <class T>
void Material::SetAllOf(const std::map<std::string, T>& values)
{
    for (const auto& [id, value] : values)
        Set(id, value);
}

void Material::SetShaderName(const std::string& value) { SetShader(FindOrStandard(value)); }

Material::Material(std::string_view shaderName, const engine::Color& color) : shader(&FindOrStandard(shaderName)) { SetColor(color); }

void Material::SetShader(const engine::Shader& value)
{
    shader = &value;
    // Raised by hand, since the shader isn't one of the entries.
    ++version;
}

int Material::RenderQueue() const
{
    // A queue of the material's own wins, even 0; −1 stands for none. After that only "lit"
    // shaders look at "_Mode".
    if (renderQueue >= 0)
        return renderQueue;
    if (shader->program != "lit")
        return shader->renderQueue;
    const auto mode = SurfaceMode(Float("_Mode"));
    return mode == SurfaceMode::Opaque ? shader->renderQueue : mode == SurfaceMode::Cutout ? RenderQueue::cutout : RenderQueue::transparent;
}

bool Material::HasProperty(PropertyId id) const
{
    return std::ranges::find(shader->properties, id, &Entry::id) != shader->properties.end();
}

template <class T>
T Material::Get(PropertyId id) const
{
    // An entry of another type counts as not set, and the search goes on with the shader's
    // default.
    if (const Entry* own = Find(id))
        if (const T* value = std::get_if<T>(&own->value))
            return *value;
    const auto found = std::ranges::find(shader->properties, id, &Entry::id);
    if (found != shader->properties.end())
        if (const T* value = std::get_if<T>(&found->value))
            return *value;
    return {};
}

float Material::Float(PropertyId id) const { return Get<float>(id); }
engine::Color Material::Color(PropertyId id) const { return Get<engine::Color>(id); }
std::shared_ptr<engine::Texture> Material::Texture(PropertyId id) const { return Get<std::shared_ptr<engine::Texture>>(id); }

Vector2 Material::TextureOffset(PropertyId id) const
{
    // Offsets come from the material's own entry alone, without a look at the shader's defaults.
    const Entry* own = Find(id);
    return own ? own->offset : Vector2{};
}
}
