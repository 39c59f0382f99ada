#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Button;

enum class CameraDirectionAxis
{
    none = 0, ///< back to the vehicle
    Plus_X_Axis = 1,
    Plus_Y_Axis = 2,
    Plus_Z_Axis = 3,
    Minus_X_Axis = 4,
    Minus_Y_Axis = 5,
    Minus_Z_Axis = 6,
};
void Describe(engine::Names<CameraDirectionAxis>& names);

/// Moves the outside camera's aim point while its button is held. For testers.
class MoveCameraTargetCommand : public engine::Component
{
public:
    engine::Handle<Button> button; ///< if empty, the one on its object
    CameraDirectionAxis ButtonAxis = CameraDirectionAxis::none;

    static void Describe(engine::Fields<MoveCameraTargetCommand>& fields);

protected:
    void OnCreate() override;

private:
    engine::Routine MoveTasklet();
    void PosOffset(CameraDirectionAxis axis) const;
};
}
