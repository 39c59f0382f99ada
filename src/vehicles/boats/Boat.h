#pragma once

#include "vehicles/Vehicle.h"

namespace Trevalo
{
class BoatController;

/// The player's vehicle, when it floats. Its controller does the driving.
class Boat : public Vehicle
{
public:
    engine::Handle<Trevalo::BoatController> BoatController() const;

    void SetCanDrive(bool value) override;
    /// True: the brake drives backwards.
    bool ManualReverse() const override;
    void SetManualReverse(bool value) override;
    void ReverseByBrake() override { SetManualReverse(true); }
    float SteeringSensitivity() const override;
    void SetSteeringSensitivity(float value) override;
    bool SensitivityTurnsFaster() const override { return true; }
    /// At a dock, the boat may face either way.
    bool CorrectApproachAngle() const override;

    /// Slows the boat in a physics step, unless the player drives on. It has no brakes, and would drift against the pier or the person it
    /// is helping.
    void HoldStill();

protected:
    /// Also holds the boat at the end of a mission, when it can no longer be driven.
    void OnPhysicsStep() override;

private:
    mutable engine::Handle<Trevalo::BoatController> boatController;
};
}
