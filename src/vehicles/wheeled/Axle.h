#pragma once

#include "engine/object/Fields.h"
#include "vehicles/Tires.h"

namespace Trevalo
{
class Wheel;

/// One axle's wheels, and how they are set up. Changes reach the wheels with CarDynamics::SetWheelsParams and SetBrakes.
struct Axle
{
    engine::Handle<Wheel> leftWheel;
    engine::Handle<Wheel> rightWheel;
    std::vector<engine::Handle<Wheel>> wheels; ///< the existing ones, left first
    bool powered = false;
    float suspensionTravel = 0.2f;
    float suspensionRate = 20000; ///< N/m
    float bumpRate = 4000;        ///< N·s/m
    float reboundRate = 4000;
    float fastBumpFactor = 0.3f; ///< fraction of the rate above the knee speed
    float fastReboundFactor = 0.3f;
    float antiRollBarRate = 10000;
    float brakeFrictionTorque = 1500; ///< N·m
    float handbrakeFrictionTorque = 0;
    float maxSteeringAngle = 0; ///< degrees
    float forwardGripFactor = 1;
    float sidewaysGripFactor = 1;
    float camber = 0; ///< degrees
    float deltaCamber = 0;
    float oldCamber = 0;
    Tires tires = Tires::competition_front;
    float tiresPressure = 200; ///< kPa
    float optimalTiresPressure = 200;

    static void Describe(engine::Fields<Axle>& fields);
};
}
