#pragma once

#include "SpritePlane.h"

#include <string>

namespace engine
{
class Atlas;

/// A picture from an atlas.
class Sprite : public SpritePlane
{
public:
    static void Describe(Fields<Sprite>& fields);

    const std::shared_ptr<engine::Atlas>& Atlas() const { return atlas; }
    void SetAtlas(std::shared_ptr<engine::Atlas> value) { Change(atlas, std::move(value)); }
    /// −1 shows nothing.
    int PictureIndex() const { return picture; }
    void SetPictureIndex(int value) { Change(picture, value); }
    std::string PictureName() const;
    void SetPictureName(const std::string& name);
    /// In pixels of the atlas; 0: the picture's own.
    Vector2 PixelSize() const { return pixelSize; }
    void SetPixelSize(Vector2 value) { Change(pixelSize, value); }
    void SetPixelWidth(float value) { SetPixelSize({value, pixelSize.y}); }

protected:
    void Build(Quads& quads) override;

private:
    std::shared_ptr<engine::Atlas> atlas;
    std::string wantedName; ///< a name that was set before the atlas
    int picture = 0;
    Vector2 pixelSize;
};
}
