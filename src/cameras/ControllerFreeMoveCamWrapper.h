#pragma once

#include "ui/input/ObserverTouch.h"
#include "ui/input/TouchSurface.h"

#include <optional>

namespace Trevalo
{
/// The right stick of a gamepad drags the surface on its object like a finger: the camera's, or that of the binoculars.
class ControllerFreeMoveCamWrapper : public engine::Component
{
public:
    float camSpeedMultiplier = 0.5f; ///< GUI units a frame, at 60 frames a second

    static void Describe(engine::Fields<ControllerFreeMoveCamWrapper>& fields);

protected:
    void OnUpdate() override;
    void OnDisable() override { Rest(); }

private:
    void Rest();

    std::optional<ObserverTouch> touch;
    bool isMoving = false;
};
}
