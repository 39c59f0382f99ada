#pragma once

namespace Trevalo
{
/// The order in which the parts of cars do their work, in every phase. Axles start first: they make the wheels ready.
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
