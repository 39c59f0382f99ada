#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Turns its object to follow the camera, but ignores small turns.
class SmartRotateToCamera : public engine::Component
{
public:
    float startRotationAngle = 20; ///< degrees
    float rotationDampening = 5;

    static void Describe(engine::Fields<SmartRotateToCamera>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void Snap();
    void RotateCamera();

    float currentAngle = 0; ///< to the camera, degrees
    float lastAngle = 0;
    bool isRotating = false;
};
}
