#pragma once

#include "CarController.h"

namespace Trevalo
{
/// Driven through the input system's named axes and buttons: by keys or a gamepad.
class AxisCarController : public CarController
{
public:
    std::string throttleAxis = "Throttle";
    std::string brakeAxis = "Brake";
    std::string steerAxis = "Horizontal";
    std::string handbrakeAxis = "Handbrake";
    std::string clutchAxis = "Clutch";
    std::string shiftUpButton = "ShiftUp";
    std::string shiftDownButton = "ShiftDown";
    std::string startEngineButton = "StartEngine";

    static void Describe(engine::Fields<AxisCarController>& fields);

protected:
    void OnCreate() override;
    DriverInput GetInput() override;
};
}
