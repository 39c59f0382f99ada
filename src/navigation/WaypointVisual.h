#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Draws a target in the world, and can be stretched, faded and tinted.
class WaypointVisual : public engine::Component
{
public:
    virtual engine::Vector3 Size() const = 0; ///< of the box that it covers
    virtual void SetSize(const engine::Vector3& value) = 0;
    virtual void SetPosition(const engine::Vector3& value) = 0; ///< in the world
    virtual float Visibility() const = 0;                       ///< 0 to 1
    virtual void SetVisibility(float value) = 0;
    virtual engine::Color Color() const = 0;
    virtual void SetColor(const engine::Color& value) = 0;
    virtual engine::Color DefaultColor() const = 0;

    /// Green if the vehicle is well placed, else the default colour.
    void ShowRight(bool isRight)
    {
        if (const engine::Color wanted = isRight ? engine::Color::Hex(0x35E05A) : DefaultColor(); Color() != wanted)
            SetColor(wanted);
    }

    bool IsShown() const { return Object().IsActive(); }
    virtual void Show(bool shown)
    {
        if (IsShown() != shown)
            Object().SetActive(shown);
    }
};
}
