/*
 * Loads an atlas from .json and hands out the materials for drawing its pictures. Small pictures
 * share one material with the sheet's texture, plain ones share one without a texture, and a
 * picture with its own file gets a material when it is first asked for. Pictures are addressed by
 * their index, which IndexOf finds from a name.
 */
#include "Atlas.h"

#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace engine
{
namespace
{
const ResourceLoader<Atlas> loader({".json"}, [](const ResourceFile& file) -> std::shared_ptr<Atlas> {
    const Json json = Json::Parse({reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size()});
    const std::shared_ptr<Texture> texture = Resources().Load<Texture>(json["texture"].Text());
    if (!texture)
        return nullptr;
    // Keeps filtering at the sheet's edge from mixing in colours of the opposite edge.
    texture->wrap = Texture::Wrap::Clamp;
    std::vector<Picture> pictures;
    for (const Json& picture : json["pictures"].AllItems())
    {
        const Json& border = picture["border"];
        std::vector<std::uint32_t> covered;
        for (const Json& row : picture["covered"].AllItems())
            covered.push_back(std::uint32_t(row.Int()));
        // The grid is square, so 33 rows would also mean 33 cells in each.
        if (covered.size() > 32) // a row has only 32 bits
            covered.clear();
        pictures.push_back({picture["name"].Text(),
                            picture["x"].Float(),
                            picture["y"].Float(),
                            picture["width"].Float(),
                            picture["height"].Float(),
                            {border[0].Float(), border[1].Float(), border[2].Float(), border[3].Float()},
                            picture["plain"].Bool(),
                            std::move(covered),
                            picture["texture"].Text()});
    }
    auto atlas = std::make_shared<Atlas>(texture, std::move(pictures));
    // Without the key the class's default stays.
    atlas->pixelsPerUnit = json["pixelsPerUnit"].Float(atlas->pixelsPerUnit);
    return atlas;
});
}

// The parameters are moved from, so the size of `own` and the texture below are taken from the
// members through `this`. `pictures` must stay declared before `own`, as members are initialised
// in that order.
Atlas::Atlas(std::shared_ptr<Texture> texture, std::vector<Picture> pictures)
    : texture(std::move(texture)), material(std::make_shared<Material>("2D/Sprite")), plain(std::make_shared<Material>("2D/Sprite")),
      pictures(std::move(pictures)), own(this->pictures.size())
{
    material->SetTexture(this->texture);
}

// The index must be that of a picture; the -1 of IndexOf isn't checked here.
std::shared_ptr<Material> Atlas::MaterialOf(int picture) const
{
    const Picture& part = pictures[picture];
    if (part.ownTexture.empty())
        return part.isPlain ? plain : material;
    std::shared_ptr<Material> made = own[picture].lock();
    if (made)
        return made;
    made = std::make_shared<Material>("2D/Sprite");
    if (const std::shared_ptr<Texture> file = Resources().Load<Texture>(part.ownTexture))
    {
        file->wrap = Texture::Wrap::Clamp;
        made->SetTexture(file);
    }
    // Held weakly: users at the same time share one material, and once the last lets go, the next
    // call makes it again.
    own[picture] = made;
    return made;
}

int Atlas::IndexOf(std::string_view picture) const
{
    // The first of several equal names wins.
    for (std::size_t i = 0; i < pictures.size(); ++i)
        if (pictures[i].name == picture)
            return int(i);
    return -1;
}
}
