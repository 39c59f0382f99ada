#pragma once

#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// How a direction pad turns the finger's offset from its centre into axes. Lengths in pixels.
struct DpadRules
{
    float deadZone = 5;
    float outerDeadzone = 10; ///< with useAxesBias, the smaller axis counts only from here on
    float radius = 40;
    bool usePrecision = false;      ///< axes are proportional to the offset, not only its direction
    bool useAbsoluteValues = false; ///< each axis is −1, 0 or 1
    bool useAxesBias = false;       ///< a mostly vertical offset counts as vertical, a mostly horizontal one as horizontal

    engine::Vector2 Axes(const engine::Vector2& way) const;
};

/// A direction pad that appears under the finger, anywhere in its part of the screen. Sizes are in inches if the screen's density is known,
/// otherwise in pixels of a screen `baseScreenHeight` high.
class DynamicDpad : public engine::Component
{
public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    bool displayDebug = true;
    engine::Color displayDebugColour;
    engine::Handle<engine::Camera> guiCamera; ///< if empty, the first orthographic one
    float baseScreenHeight = 768;
    float deadZoneRadiusPixels = 5;
    float deadZoneRadiusInches = 0.08f;
    float radiusPixels = 40;
    float radiusInches = 0.39f;
    engine::Rect inputScreenRect{0, 0, 512, 768}; ///< where a touch may begin
    bool leftHanded = false;                      ///< mirrors inputScreenRect to the other side
    bool allowDraggingCentre = true;              ///< the centre follows a finger that leaves the radius
    bool usePrecision = false;
    bool useAbsoluteValues = false;
    bool useAxesBias = false;

    static void Describe(engine::Fields<DynamicDpad>& fields);

    const Vector2& Axes() const { return axes; }
    float X() const { return axes.x; }
    float Y() const { return axes.y; }
    bool HasTouch() const { return fingerId >= 0; }
    bool HasNonZeroInput() const { return HasTouch() && axes != Vector2(); }
    float Radius() const { return rules.radius; }
    float DeadZone() const { return rules.deadZone; }

    void SetLeftHanded(bool value);
    /// In pixels of this screen.
    void SetInputScreenRect(const engine::Rect& value);
    void Reset();
    void ResetStartX() { startPos.x = touchPos.x; }
    void ResetStartY() { startPos.y = touchPos.y; }

    // Its centre and its knob: in pixels, with y up or down, and in GUI world coordinates.
    const Vector2& GetScreen() const { return startPos; }
    const Vector2& GetKnobScreen() const { return knobPos; }
    Vector2 GetScreenInvertY() const { return FromAbove(startPos); }
    Vector2 GetKnobScreenInvertY() const { return FromAbove(knobPos); }
    Vector3 GetWorld(float z) const { return ToWorld(startPos, z); }
    Vector3 GetKnobWorld(float z) const { return ToWorld(knobPos, z); }

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    static Vector2 FromAbove(const Vector2& pixel);
    Vector3 ToWorld(const Vector2& pixel, float z) const;
    void Measure();
    void Follow(const Vector2& finger);

    DpadRules rules;
    engine::Rect rect; ///< in pixels
    engine::Rect dynamicInputScreenRect;
    bool didSetDynamicRect = false;
    int fingerId = -1;
    Vector2 touchPos;
    Vector2 startPos; ///< the pad's centre
    Vector2 knobPos;
    Vector2 axes;
};
}
