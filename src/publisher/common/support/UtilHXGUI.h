#pragma once

#include "base/util/Util.h"
#include "engine/math/Rect.h"

#include <memory>

namespace engine
{
class Texture;
}

/// Small helpers of the SDK's overlays, beside those of the whole game.
class UtilHXGUI : public Trevalo::Util
{
public:
    /// Here the smaller size is enough.
    static bool IsScreenHD() { return IsScreenBig(); }
    /// Its edges belong to it. A side of negative length doesn't limit.
    static bool Contains(const engine::Rect& rect, engine::Vector2 point);
    /// 1 or -1.
    static int Sign(float value, int defaultWhenZero = 1);
    /// Where a pixel lies, one metre further than the camera.
    static engine::Vector3 TranslatePointerPosition(const engine::Camera& camera, engine::Vector2 pixel);

    // Lines in the world, for developers.
    static void DrawBounds(const engine::Bounds& bounds, const engine::Color& color);
    static void DrawRect(const engine::Rect& rect, const engine::Color& color, float depth);

    /// An upright plane around the origin, a tenth of these measures.
    static std::shared_ptr<engine::Mesh> PrepareMesh(float width, float height);
    /// Opaque.
    static std::shared_ptr<engine::Texture> ResizeTexture(const engine::Texture& texture, int width, int height);
};
