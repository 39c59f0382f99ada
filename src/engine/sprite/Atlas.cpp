#include "Atlas.h"

#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace engine
{
Atlas::Atlas(std::shared_ptr<Texture> texture, std::vector<Picture> pictures)
    : texture(std::move(texture)), material(std::make_shared<Material>("2D/Sprite")), pictures(std::move(pictures))
{
    material->SetTexture(this->texture);
}

int Atlas::IndexOf(std::string_view picture) const
{
    for (std::size_t i = 0; i < pictures.size(); ++i)
        if (pictures[i].name == picture)
            return int(i);
    return -1;
}
}
