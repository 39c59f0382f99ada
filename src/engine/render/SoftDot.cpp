#include "SoftDot.h"

#include "Material.h"
#include "Texture.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace engine
{
std::shared_ptr<Texture> SoftDot()
{
    static const std::shared_ptr<Texture> dot = [] {
        constexpr int size = 64;
        auto made = std::make_shared<Texture>(size, size);
        made->name = "soft dot";
        made->wrap = Texture::Wrap::Clamp;
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x)
            {
                const float away = std::hypot(float(x) + 0.5f - size / 2, float(y) + 0.5f - size / 2) / (size / 2 - 1);
                const float left = std::clamp(1 - away, 0.0f, 1.0f);
                made->SetPixel(x, y, {1, 1, 1, left * left * (3 - 2 * left)});
            }
        made->Apply();
        return made;
    }();
    return dot;
}

std::shared_ptr<Material> SoftDotMaterial(const std::string& shader)
{
    static std::map<std::string, std::shared_ptr<Material>> all;
    std::shared_ptr<Material>& material = all[shader];
    if (!material)
    {
        material = std::make_shared<Material>(shader);
        material->SetTexture(SoftDot());
    }
    return material;
}
}
