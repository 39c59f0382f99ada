#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Vehicle;

/// Shows the way ahead when its vehicle changes between forward and reverse, unless the player looks from elsewhere. Who has only looked
/// around, and drives on, sees it again.
class VehicleAutomaticCamera : public engine::Component
{
public:
    float switchBuffer = 1.1f; ///< m/s up to which the view stays: who brakes, or shifts, may still want to go on as before
    bool isByBrake = false;    ///< it goes backwards by the brake alone; who gives throttle looks ahead, even while it slides back
    float lookingAround = 2;   ///< seconds that he may drive on so

    static void Describe(engine::Fields<VehicleAutomaticCamera>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void EndLookingAround();

    engine::Handle<Vehicle> vehicle;
    float drivenSo = 0; ///< seconds
};
}
