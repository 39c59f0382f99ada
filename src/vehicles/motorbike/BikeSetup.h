/*
 * Fits the common setup of wheeled vehicles to a bike with two flags and its own body and wheel
 * sections.
 */
#pragma once

#include "vehicles/wheeled/WheeledSetup.h"

namespace Trevalo
{
/// The setup text of a motorbike.
class BikeSetup : public WheeledSetup
{
public:
    BikeSetup()
    {
        hasWheelPairs = false;
        leavesAnchorToJoint = true;
    }

protected:
    void Body(SetupExchange& exchange) override;
    void Wheels(SetupExchange& exchange) override;
};
}
