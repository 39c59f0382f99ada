#pragma once

#include "Waypoint.h"
#include "engine/physics/TouchedColliders.h"
#include "mission/level/GameFinishMonitor.h"

namespace engine
{
class Template;
class TextSprite;
}

namespace Trevalo
{
class CheckPointCounter;
class FrameVisual;
class PlacementOutline;
}

namespace Trevalo::Levels
{
class OnObjectAnimationPlayer;
struct ParkingOffset;
}

namespace Trevalo::Waypoints
{
/// A waypoint in which the vehicle, with all its trailers, has to stand still for a while, well parked.
class Checkpoint : public Waypoint, public Levels::IParkingPoint
{
public:
    engine::Event<Checkpoint&> ParkingStarted;   ///< the vehicle has entered it as the next waypoint
    engine::Event<Checkpoint&> ShowBusIndicator; ///< the countdown began
    engine::Event<Checkpoint&> HideBusIndicator; ///< the countdown was interrupted

    std::shared_ptr<engine::Template> timerObj; ///< a text over the place; may be missing
    std::string goText = "GO!";
    std::string stopText = "WAIT!";
    bool includeAngleInCalculation = false;
    float maxRewardedDistance = 20; ///< metres off at which the precision reaches 0
    float sideCounts = 1;           ///< metres that a metre to the side counts as
    float maxApproachAngle = 20;    ///< degrees off at which the angle hardly adds to the precision any more
    float stoppedSpeed = 2.25f;     ///< metres per second; slower counts as standing

    static void Describe(engine::Fields<Checkpoint>& fields);

    float RequiredPrecision() const override { return requiredPrecision; }
    float ParkingPrecision() const override { return parkingPrecision; }
    bool IsInFinishZone() const override { return isInFinishZone; }

    /// Directions for a vehicle that is in or beside the checkpoint but not well parked; else empty.
    std::string WayIn() const override;

    bool IsVehicleInside() const override { return !vehicleParts.IsEmpty(); }
    bool IsBusy() const override { return isHolding && isInFinishZone; }
    bool KeepsVehicle() const override { return isInFinishZone && (isHolding || isRight); }
    bool IsStop() const override { return true; }
    void SetActive(float visibility) override;
    void VisitWaypoint() override;
    void OnBecameActive() override;
    void ResetObjectState() override;

    /// The countdown's text with `left` of `whole` seconds to go.
    static const char* SetTextBasedOnTime(float left, float whole);

protected:
    void OnStart() override;
    void OnDestroy() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
    void SetupVisual() override;

private:
    void InitTextObject();
    void ShowOnLabel(const std::string& text);
    void HoldStill();
    void EndHold();
    void BreakHold();
    float CalculatePrecisionMultiplayer();
    Levels::ParkingOffset Offset(const PlacementOutline& outline) const;
    std::optional<float> ApproachAngle() const;
    void SetColorOnCheckpointCounter(const std::string& text);
    void SetVehiclePlacementFrameColor(float visibility);
    engine::Routine FadeFrame(float target);
    void ShowWhetherRight();

    bool isStepEnd = false;    ///< the finished wait also ends the level's current step
    float checkpointTime = 10; ///< seconds to stand still
    float requiredPrecision = 0.7f;
    engine::Vector3 textOffset;

    engine::Handle<engine::SceneObject> timerObjectInstance;
    engine::Handle<engine::TextSprite> timer;
    engine::Handle<FrameVisual> frame;
    engine::TouchedColliders vehicleParts; ///< the player's colliders inside the trigger
    float parkingPrecision = 0;
    bool isWrongWayRound = false; ///< only possible with a trailer
    float checkpointTimeLeft = 0;
    float checkpointTimeStart = 0; ///< mission time at which the countdown began
    float frameVisibility = 1;     ///< target of the frame's fade
    bool isWatching = false;       ///< the vehicle came in once since it became visible
    bool isInFinishZone = false;
    bool isHolding = false;
    bool isRight = false; ///< it is green
    bool isStepEnded = false;
};
}
