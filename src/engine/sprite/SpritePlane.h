#pragma once

#include "engine/math/Rect.h"
#include "engine/render/Renderer.h"

#include <memory>

namespace engine
{
class Quads;

/// The point of a sprite that lies at its object's position.
enum class Anchor
{
    LowerLeft,
    LowerCenter,
    LowerRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    UpperLeft,
    UpperCenter,
    UpperRight,
};
void Describe(Names<Anchor>& names);

/// The lower left corner of a sprite of this size, relative to its object.
constexpr Vector2 CornerOf(Anchor anchor, Vector2 size)
{
    return {-size.x * float(int(anchor) % 3) / 2, -size.y * float(int(anchor) / 3) / 2};
}

/// Base of the sprites of the HUD and the menus: pictures, frames, texts. After a change the mesh is only rebuilt when it is asked for, so
/// its bounds are always right.
class SpritePlane : public Renderer
{
public:
    static void Describe(Fields<SpritePlane>& fields);

    const engine::Color& Color() const { return color; }
    void SetColor(const engine::Color& value) { Change(color, value); }
    float Alpha() const { return color.a; }
    void SetAlpha(float value) { SetColor(color.WithAlpha(value)); }
    engine::Anchor Anchor() const { return anchor; }
    void SetAnchor(engine::Anchor value) { Change(anchor, value); }
    Vector2 Scale() const { return scale; }
    void SetScale(Vector2 value) { Change(scale, value); }

    /// The area that it covers, in its object's space.
    Rect LocalRect() const;

    std::shared_ptr<engine::Mesh> DrawnMesh() const override;

protected:
    template <class T, class U>
    void Change(T& member, U&& value)
    {
        if (member == value)
            return;
        member = std::forward<U>(value);
        stale = true;
    }
    void MakeAnew() const { stale = true; }
    /// Adds the sprite's rectangles, at scale 1 and with the anchor applied. May set the materials.
    virtual void Build(Quads& quads) = 0;

private:
    engine::Color color;
    engine::Anchor anchor = engine::Anchor::MiddleCenter;
    Vector2 scale{1, 1};
    mutable std::shared_ptr<engine::Mesh> mesh;
    mutable bool stale = true;
};
}
