#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class CarCameras;
class Vehicle;
struct OutsideCameraSetting;

/// Shows the way ahead when its vehicle changes between forward and reverse, unless the player looks from elsewhere.
class VehicleAutomaticCamera : public engine::Component
{
public:
    float switchBuffer = 1.1f;  ///< m/s backwards up to which the view stays
    float forwardBuffer = 1.1f; ///< and forwards, unless the player chooses the gear
    bool isByBrake = false;     ///< it goes backwards by the brake alone; who gives throttle looks ahead, even while it slides back

    static void Describe(engine::Fields<VehicleAutomaticCamera>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    bool HidesObstacle(const OutsideCameraSetting& usual) const;
    void ChoosePitch(float distance, bool mayRise);
    void AimAwayFromWall(CarCameras& rig) const;
    float ClearestPitch(const engine::Vector3& aim, float distance, float least) const;

    engine::Handle<Vehicle> vehicle;
    bool hasChosenForward = false; ///< since it looked ahead last
    float untilLook = 0;           ///< seconds
    float sinceWall = 0;           ///< seconds that it could look less down again
};
}
