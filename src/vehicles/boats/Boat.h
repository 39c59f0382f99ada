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
    /// At a dock it may lie either way round.
    bool CorrectApproachAngle() const override;

    /// By her crew, in each physics step, unless the player drives on: she has no brakes, and would drift on against the pier or whom
    /// she helps.
    void HoldStill();

protected:
    /// Nor would she stop at the end of a mission, when nobody may drive her any more.
    void OnPhysicsStep() override;

private:
    mutable engine::Handle<Trevalo::BoatController> boatController;
};
}
