#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Defines an area, that of the picture on its object if there is one. It can be drawn while a screen is designed.
class DrawBounds : public engine::Component
{
public:
    engine::Vector3 center; ///< relative to the object
    engine::Vector3 size;
    bool drawOnPlay = false;
    engine::Color gizmoColorBase{1, 1, 1, 0.5f};
    float boundSizeMultiplier = 1.05f;

    static void Describe(engine::Fields<DrawBounds>& fields);

    engine::Bounds Bounds() const { return engine::Bounds::FromSize(center, size); }

protected:
    void OnStart() override;
    void OnLateUpdate() override;
};
}
