#pragma once

#include "engine/physics/TouchedColliders.h"
#include "navigation/Waypoint.h"

namespace Trevalo
{
/// A stop where passengers get off. The vehicle has to arrive in time and stand still.
class BusStop : public Waypoints::Waypoint
{
public:
    float timeToGetThere = 5;                   ///< seconds from the previous stop
    float busOutsideCameraPich = 35;            ///< degrees; the outside camera's view while the bus stands there
    float busOutsideCameraYaw = -150;           ///< degrees
    float busOutsideCameraDistance = 25;        ///< metres
    engine::Handle<engine::SceneObject> CamPos; ///< what the camera aims at

    static void Describe(engine::Fields<BusStop>& fields);

    /// Mission time by which the vehicle should arrive. Set when this becomes the next stop.
    float TargetTime() const { return targetTime; }
    void ResetTargeTime(float gettingOff = 0); ///< seconds that the passengers need at the previous stop
    void ActivateNextBusStop() { VisitWaypoint(); }
    bool IsStop() const override { return true; }
    std::string WayIn() const override;
    /// After the arrival, as long as the doors are open.
    bool IsBusy() const override;
    /// From the moment it drives in, unless it has run into something there and has to back away.
    bool KeepsVehicle() const override;
    void OnBecameActive() override { ResetTargeTime(); }

protected:
    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerStay(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    float targetTime = 0;
    bool playerInside = false;
    engine::TouchedColliders vehicleParts;
};
}
