#pragma once

#include "SpritePlane.h"

#include <string>

namespace engine
{
class Atlas;

/// A picture whose borders keep their size while the middle is stretched. Its width and height are in tenths of a world unit, at the
/// object's scale 1.
class Frame : public SpritePlane
{
public:
    static void Describe(Fields<Frame>& fields);

    const std::shared_ptr<engine::Atlas>& Atlas() const { return atlas; }
    void SetAtlas(std::shared_ptr<engine::Atlas> value) { Change(atlas, std::move(value)); }
    const std::string& PictureName() const { return picture; }
    void SetPictureName(const std::string& value) { Change(picture, value); }
    float Width() const { return size.x; }
    void SetWidth(float value) { Change(size, Vector2{value, size.y}); }
    float Height() const { return size.y; }
    void SetHeight(float value) { Change(size, Vector2{size.x, value}); }

protected:
    void Build(Quads& quads) override;

private:
    std::shared_ptr<engine::Atlas> atlas;
    std::string picture;
    Vector2 size{10, 10};
};
}
