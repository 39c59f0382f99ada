#pragma once

#include <array>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine
{
using LayerMask = unsigned;
inline constexpr LayerMask allLayers = ~0u;
constexpr bool Has(LayerMask mask, int layer) { return mask >> layer & 1; }

/// The names of the layers to which scene objects belong, and which layers touch each other.
class Layers
{
public:
    static constexpr int count = 32;

    /// Reads content/layers.json.
    Layers();
    static Layers& Current();

    /// -1 when there is none of this name.
    int Index(std::string_view name) const;
    const std::string& Name(int layer) const { return names.at(layer); }
    void SetName(int layer, std::string name) { names.at(layer) = std::move(name); }
    /// Unknown names are left out.
    LayerMask Mask(std::initializer_list<std::string_view> wanted) const;

    /// Whether colliders on these layers touch each other, triggers included.
    bool Touch(int a, int b) const { return touching[a] >> b & 1; }
    void SetTouch(int a, int b, bool value);
    LayerMask TouchedBy(int layer) const { return touching[layer]; }

private:
    std::array<std::string, count> names;
    std::array<LayerMask, count> touching;
};
}
