#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Vehicle;

/// Shows the direction of travel when its vehicle changes between forward and reverse, unless the player has chosen another view. If the
/// player has only looked around and drives on, the view ahead returns.
class VehicleAutomaticCamera : public engine::Component
{
public:
    float switchBuffer = 1.1f; ///< m/s up to which the view stays, since a player who brakes or shifts may want to go on as before
    bool isByBrake = false;    ///< only the brake drives it backwards; throttle shows the way ahead, even while it slides back
    float lookingAround = 2;   ///< seconds of driving after which looking around ends

    static void Describe(engine::Fields<VehicleAutomaticCamera>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void EndLookingAround();

    engine::Handle<Vehicle> vehicle;
    float drivenSo = 0; ///< seconds that the player has driven while looking around
};
}
