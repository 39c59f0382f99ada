/*
 * Shows one picture of an atlas as a single quad, or as a grid of cells if the picture lists the
 * covered ones. The picture is kept as an index; a name that is set before the atlas waits in
 * wantedName until Build can look it up.
 */
#include "Sprite.h"

#include "Atlas.h"
#include "Quads.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace engine
{
namespace
{
const Registered<Sprite> registered;
}

void Sprite::Describe(Fields<Sprite>& fields)
{
    fields.Base<SpritePlane>()
        .Add("atlas", &Sprite::Atlas, &Sprite::SetAtlas)
        .Add("picture", &Sprite::PictureName, &Sprite::SetPictureName)
        .Add("pixelSize", &Sprite::PixelSize, &Sprite::SetPixelSize);
}

std::string Sprite::PictureName() const
{
    return atlas && picture >= 0 && picture < int(atlas->Pictures().size()) ? atlas->Pictures()[picture].name : wantedName;
}

void Sprite::SetPictureName(const std::string& name)
{
    // Without an atlas the mesh needn't be marked as stale: setting the atlas will do that.
    wantedName = atlas ? "" : name;
    if (atlas)
        SetPictureIndex(atlas->IndexOf(name));
}

void Sprite::Build(Quads& quads)
{
    if (!atlas)
        return;
    // Assigned directly, since Change would mark the mesh as stale again while it is being built.
    // Emptying the name makes this lookup happen once, so a later index isn't overridden.
    if (!wantedName.empty())
        picture = atlas->IndexOf(std::exchange(wantedName, {}));
    if (picture < 0 || picture >= int(atlas->Pictures().size()))
        return;
    const Picture& part = atlas->Pictures()[picture];
    const std::shared_ptr<engine::Material> material = atlas->MaterialOf(picture);
    SetSharedMaterial(material);
    // Each side falls back to the picture's own by itself. Another size stretches the whole
    // picture.
    const Vector2 pixels{pixelSize.x > 0 ? pixelSize.x : part.width, pixelSize.y > 0 ? pixelSize.y : part.height};
    const Vector2 size = pixels / atlas->pixelsPerUnit;
    const Vector2 corner = CornerOf(Anchor(), size);
    const std::shared_ptr<Texture> sheet = material->Texture();
    const float width = sheet ? float(sheet->Width()) : 1;
    const float height = sheet ? float(sheet->Height()) : 1;
    const Rect at{corner.x, corner.y, size.x, size.y};
    // Pictures count from the top of the sheet: one at y 20 with height 30 on a sheet 100 high
    // starts at 1 − 50/100 = 0.5 from below.
    const Rect texture{part.x / width, 1 - (part.y + part.height) / height, part.width / width, part.height / height};
    if (part.covered.empty())
        quads.Add(at, texture, Color(), Color());
    else
        quads.Add(at, texture, Color(), part.covered);
}
}
