#pragma once

#include "CarController.h"

namespace Trevalo
{
/// Driven by the engine's named axes and buttons: keys, or a pad.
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
