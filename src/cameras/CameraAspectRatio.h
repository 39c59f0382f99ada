#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Keeps the aspect ratio of its camera's picture, whatever the window's.
class CameraAspectRatio : public engine::Component
{
public:
    float aspectRatio = 1; ///< width to height

    static void Describe(engine::Fields<CameraAspectRatio>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;
};

/// A mark for scenes, without any effect.
class CameraNumeric : public engine::Component
{
};
}
