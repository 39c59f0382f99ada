/*
 * Builds a stretchable picture as up to nine quads from one picture of the atlas. Build cuts the
 * frame into three parts along each axis in world units, and the picture at its borders in pixels;
 * equal indices in both sets of cuts belong together. The base class calls Build when its mesh is
 * stale, so the setters only need to mark a change.
 */
#include "Frame.h"

#include "Atlas.h"
#include "Quads.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <array>

namespace engine
{
namespace
{
const Registered<Frame> registered;

/// The boundaries of the three parts along one axis. Borders that are too wide for the frame shrink together.
std::array<float, 4> Cuts(float length, float first, float last)
{
    // Length 1 with borders 1 and 3 gives a shrink of 0.25 and the cuts 0, 0.25, 0.25, 1: the
    // middle vanishes and the borders keep their ratio. The lower limit avoids a division by 0
    // when there are no borders.
    const float shrink = std::min(1.0f, length / std::max(first + last, 1e-6f));
    return {0, first * shrink, length - last * shrink, length};
}
}

void Frame::Describe(Fields<Frame>& fields)
{
    fields.Base<SpritePlane>()
        .Add("atlas", &Frame::Atlas, &Frame::SetAtlas)
        .Add("picture", &Frame::PictureName, &Frame::SetPictureName)
        .Add("width", &Frame::Width, &Frame::SetWidth)
        .Add("height", &Frame::Height, &Frame::SetHeight);
}

void Frame::Build(Quads& quads)
{
    const int index = atlas ? atlas->IndexOf(picture) : -1;
    if (index < 0)
        return;
    const std::shared_ptr<engine::Material> material = atlas->MaterialOf(index);
    SetSharedMaterial(material);
    const Picture& part = atlas->Pictures()[index];
    const float unit = atlas->pixelsPerUnit;
    const Vector2 full = size / 10;
    const Vector2 corner = CornerOf(Anchor(), full);
    const std::array<float, 4> x = Cuts(full.x, part.border.x / unit, part.border.y / unit);
    const std::array<float, 4> y = Cuts(full.y, part.border.w / unit, part.border.z / unit);
    const std::array<float, 4> u{part.x, part.x + part.border.x, part.x + part.width - part.border.y, part.x + part.width};
    const float bottom = part.y + part.height;
    // Picture rows count downwards, so these cuts run from the bottom edge up to match those in y.
    const std::array<float, 4> v{bottom, bottom - part.border.w, part.y + part.border.z, part.y};
    const std::shared_ptr<Texture> sheet = material->Texture();
    const float width = sheet ? float(sheet->Width()) : 1;
    const float height = sheet ? float(sheet->Height()) : 1;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            if (x[column + 1] > x[column] && y[row + 1] > y[row])
                quads.Add({corner.x + x[column], corner.y + y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                          {u[column] / width, 1 - v[row] / height, (u[column + 1] - u[column]) / width, (v[row] - v[row + 1]) / height},
                          Color(), Color());
}
}
