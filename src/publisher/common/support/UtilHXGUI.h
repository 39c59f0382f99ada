#pragma once

#include "base/util/Util.h"
#include "engine/math/Rect.h"

#include <memory>

namespace engine
{
class Texture;
}

/// Small helpers of the SDK's overlays, in addition to those of the game.
class UtilHXGUI : public Trevalo::Util
{
public:
    /// Unlike the game, the SDK already counts a big screen as HD.
    static bool IsScreenHD() { return IsScreenBig(); }
    /// Includes the edges. A side with a negative length doesn't limit the rectangle.
    static bool Contains(const engine::Rect& rect, engine::Vector2 point);
    /// 1 or -1.
    static int Sign(float value, int defaultWhenZero = 1);
    /// World position of a pixel, at a z one metre beyond the camera's.
    static engine::Vector3 TranslatePointerPosition(const engine::Camera& camera, engine::Vector2 pixel);

    // Draw debug lines in the world.
    static void DrawBounds(const engine::Bounds& bounds, const engine::Color& color);
    static void DrawRect(const engine::Rect& rect, const engine::Color& color, float depth);

    /// An upright quad, centred on the origin, with a tenth of these measures.
    static std::shared_ptr<engine::Mesh> PrepareMesh(float width, float height);
    /// The result is opaque.
    static std::shared_ptr<engine::Texture> ResizeTexture(const engine::Texture& texture, int width, int height);
};
