#pragma once

#include "CarController.h"

namespace Trevalo
{
/// Driven by the mouse: buttons for the pedals, its place on the screen for the steering.
class MouseCarController : public CarController
{
public:
    std::string clutchAxis = "Clutch";
    std::string shiftUpButton = "ShiftUp";
    std::string shiftDownButton = "ShiftDown";
    std::string startEngineButton = "StartEngine";

    static void Describe(engine::Fields<MouseCarController>& fields);

protected:
    void OnCreate() override;
    DriverInput GetInput() override;
};
}
