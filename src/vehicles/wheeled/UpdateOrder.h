#pragma once

namespace Trevalo
{
/// The order in which the parts of cars do their work, in every phase. FactorySetup comes first, then Axles, which prepares the wheels.
struct UpdateOrder
{
    enum : int
    {
        FactorySetup = 100,
        Axles,
        Controller,
        Drivetrain,
        Dynamics,
        Wheel,
        Aerodynamics,
        Helper,
        FuelTank,
        Follower, ///< components that only show or sound
    };
};
}
