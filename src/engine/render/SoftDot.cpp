/*
 * Computes soft-edged white textures and wraps them in shared materials. Soft fills a texture from
 * an opacity function, and Fade provides the falloff. Everything is created on first request and
 * kept in statics.
 */
#include "SoftDot.h"

#include "Material.h"
#include "Texture.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace engine
{
namespace
{
/// A white texture whose opacity `shape` gives for coordinates from −1 to 1.
template <class Shape>
std::shared_ptr<Texture> Soft(const char* name, Shape shape)
{
    constexpr int size = 64;
    auto made = std::make_shared<Texture>(size, size);
    made->name = name;
    made->wrap = Texture::Wrap::Clamp;
    // Measures from pixel centres: 0 gives about −1.016 and 63 gives 1.016, so the outermost
    // pixels are clear and clamping repeats nothing visible.
    const auto place = [](int i) { return (float(i) + 0.5f - size / 2) / (size / 2 - 1); };
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            made->SetPixel(x, y, {1, 1, 1, shape(place(x), place(y))});
    made->Apply();
    return made;
}

/// 0 at the edge and beyond, 1 from `full` inwards.
float Fade(float away, float full)
{
    // `full` must stay below 1, or this divides by zero. Fade(0.75, 0.5) gives 0.5.
    const float left = std::clamp((1 - std::abs(away)) / (1 - full), 0.0f, 1.0f);
    return left * left * (3 - 2 * left);
}
}

std::shared_ptr<Texture> SoftDot()
{
    static const std::shared_ptr<Texture> dot = Soft("soft dot", [](float x, float y) { return Fade(std::hypot(x, y), 0); });
    return dot;
}

std::shared_ptr<Material> SoftBoxMaterial()
{
    static const std::shared_ptr<Material> material = [] {
        auto made = std::make_shared<Material>("Vertex Color");
        made->SetTexture(Soft("soft box", [](float x, float y) { return Fade(x, 0.5f) * Fade(y, 0.75f); }));
        return made;
    }();
    return material;
}

std::shared_ptr<Material> SoftDotMaterial(const std::string& shader)
{
    static std::map<std::string, std::shared_ptr<Material>> all;
    // A new shader name inserts a null pointer, which the reference lets the code below fill in
    // place.
    std::shared_ptr<Material>& material = all[shader];
    if (!material)
    {
        material = std::make_shared<Material>(shader);
        material->SetTexture(SoftDot());
    }
    return material;
}
}
