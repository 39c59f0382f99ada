#pragma once

#include "Properties.h"
#include "Shader.h"

#include <map>

namespace engine
{
template <class T>
class Fields;

/// A shader and its values. A change shows on everything that shares the material. Values that the shader doesn't know are kept, in case
/// the shader changes.
class Material : public Properties
{
public:
    std::string name;

    Material() : Material("Standard") {}
    explicit Material(const engine::Shader& shader) : shader(&shader) {}
    /// An unknown name is logged, and gives "Standard".
    explicit Material(std::string_view shaderName, const engine::Color& color = {});

    /// In files: {"shader": "Standard", "colors": {"_Color": "#D8321F"}, "floats": {"_Glossiness": 0.8}}
    static void Describe(Fields<Material>& fields);

    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    const engine::Shader& Shader() const { return *shader; }
    void SetShader(const engine::Shader& value);

    int RenderQueue() const;

    /// The shader has such a property.
    bool HasProperty(PropertyId id) const;

    /// The value that was set, else the shader's default; 0, white or null if neither has one.
    float Float(PropertyId id) const;
    engine::Color Color(PropertyId id = "_Color") const;
    std::shared_ptr<engine::Texture> Texture(PropertyId id = "_MainTex") const;
    Vector2 TextureOffset(PropertyId id = "_MainTex") const;

    using Properties::SetColor;
    void SetColor(const engine::Color& value) { SetColor("_Color", value); }
    using Properties::SetTexture;
    void SetTexture(std::shared_ptr<engine::Texture> value) { SetTexture("_MainTex", std::move(value)); }

private:
    template <class T>
    T Get(PropertyId id) const;
    template <class T>
    std::map<std::string, T> AllOf() const;
    template <class T>
    void SetAllOf(const std::map<std::string, T>& values);
    const std::string& ShaderName() const { return shader->name; }
    void SetShaderName(const std::string& value);

    const engine::Shader* shader;
    int renderQueue = -1;
};
}
