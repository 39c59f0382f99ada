#pragma once

#include "engine/physics/TouchedColliders.h"
#include "navigation/Waypoint.h"

namespace Trevalo
{
/// Passengers wait there: the vehicle has to stand, and to be there in time.
class BusStop : public Waypoints::Waypoint
{
public:
    float timeToGetThere = 5;                   ///< seconds from the stop before
    float busOutsideCameraPich = 35;            ///< degrees; how it is looked at while the bus stands there
    float busOutsideCameraYaw = -150;           ///< degrees
    float busOutsideCameraDistance = 25;        ///< metres
    engine::Handle<engine::SceneObject> CamPos; ///< what the camera aims at

    static void Describe(engine::Fields<BusStop>& fields);

    /// The game's time by which the vehicle should be there, from the moment when it is the next one.
    float TargetTime() const { return targetTime; }
    void ResetTargeTime(float gettingOff = 0); ///< seconds that the passengers need at the stop before
    void ActivateNextBusStop() { VisitWaypoint(); }
    bool IsStop() const override { return true; }
    std::string WayIn() const override;
    /// As long as the doors are open.
    bool IsBusy() const override;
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
