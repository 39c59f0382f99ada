#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// A direction pad that appears under the finger, anywhere in its part of the screen. Sizes are pixels of a screen that is
/// `baseScreenHeight` high.
class DynamicDpad : public engine::Component
{
public:
    using Vector2 = engine::Vector2;

    float baseScreenHeight = 768;
    float deadZoneRadiusPixels = 5;
    float radiusPixels = 40;
    engine::Rect inputScreenRect{0, 0, 512, 768}; ///< where a touch may begin
    bool allowDraggingCentre = true; ///< it follows a finger that goes beyond its radius

    static void Describe(engine::Fields<DynamicDpad>& fields);

    /// The direction, of length 1, or nothing.
    const Vector2& Axes() const { return axes; }
    bool HasTouch() const { return fingerId >= 0; }
    bool HasNonZeroInput() const { return HasTouch() && axes != Vector2(); }

protected:
    void OnUpdate() override;

private:
    void Follow(Vector2 finger, float scale);

    int fingerId = -1;
    Vector2 startPos; ///< its centre
    Vector2 axes;
};
}
