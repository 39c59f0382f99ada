#pragma once

#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector4.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine
{
class Texture;

/// ID of a property's name, constant while the program runs. Code that sets a value every frame keeps the ID, to save the lookup.
class PropertyId
{
public:
    PropertyId(std::string_view name);
    PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}

    const std::string& Name() const;
    bool operator==(const PropertyId&) const = default;

private:
    int index;
};

/// Values by name for a shader: those of a material, or of a single renderer (see Renderer::perDraw).
class Properties
{
public:
    using Value = std::variant<float, Color, Vector4, std::shared_ptr<Texture>>;
    struct Entry
    {
        PropertyId id;
        Value value;
        Vector2 offset; ///< of a texture, in parts of its size
        Vector2 scale{1, 1};

        bool operator==(const Entry&) const = default;
    };

    void SetFloat(PropertyId id, float value) { Set(id, value); }
    void SetColor(PropertyId id, const Color& value) { Set(id, value); }
    void SetVector(PropertyId id, const Vector4& value) { Set(id, value); }
    void SetTexture(PropertyId id, std::shared_ptr<Texture> value) { Set(id, std::move(value)); }
    void SetTextureOffset(PropertyId id, Vector2 offset);
    void SetTextureScale(PropertyId id, Vector2 scale);
    void Clear();

    /// Null if it was never set.
    const Entry* Find(PropertyId id) const;
    const std::vector<Entry>& All() const { return entries; }

    /// Grows with every change.
    std::uint32_t Version() const { return version; }

protected:
    void Set(PropertyId id, Value value);

    std::uint32_t version = 1;

private:
    Entry& Make(PropertyId id);

    std::vector<Entry> entries;
};
}
