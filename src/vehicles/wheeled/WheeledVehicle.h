#pragma once

#include "vehicles/Vehicle.h"

namespace engine
{
class Animator;
}

namespace Trevalo
{
class Axles;
class Drivetrain;
class SoundController;
class TouchScreenCarController;

/// The player's vehicle, when it has wheels and an engine. Also holds the switches of its dashboard.
class WheeledVehicle : public Vehicle
{
public:
    engine::Handle<engine::Animator> insideWipers; ///< seen from the cabin
    engine::Handle<engine::Animator> outsideWipers;

    bool LeftBlinkers = false;
    bool RightBlinkers = false;
    bool Seatbelts = false;
    int FrontLights = 0; ///< 0: off

    static void Describe(engine::Fields<WheeledVehicle>& fields);

    bool Wipers() const { return wipers; }
    void SetWipers(bool value);

    // Components of its own object.
    engine::Handle<TouchScreenCarController> CarController() const;
    engine::Handle<Trevalo::Drivetrain> Drivetrain() const;
    engine::Handle<Trevalo::Axles> Axles() const;
    engine::Handle<Trevalo::SoundController> SoundController() const;

    void SetCanDrive(bool value) override;
    /// Returns the opposite of what was set: whether the brake drives backwards.
    bool ManualReverse() const override;
    void SetManualReverse(bool value) override;
    bool IsReversing() const override;
    float SteeringSensitivity() const override;
    void SetSteeringSensitivity(float value) override;
    void StopEngine() override;

protected:
    void OnVehicleCollision(const engine::Contact& contact) override;

private:
    bool wipers = false;
};
}
