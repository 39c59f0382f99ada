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
/// A place on the route in which the vehicle, with all that it tows, has to stand well for a while.
class Checkpoint : public Waypoint, public Levels::IParkingPoint
{
public:
    engine::Event<Checkpoint&> ParkingStarted;   ///< the vehicle came into it, and it is the next one
    engine::Event<Checkpoint&> ShowBusIndicator; ///< the countdown began
    engine::Event<Checkpoint&> HideBusIndicator; ///< it was broken off

    std::shared_ptr<engine::Template> timerObj; ///< a text over the place; may be missing
    std::string goText = "GO!";
    std::string stopText = "WAIT!";
    bool includeAngleInCalculation = false;
    float maxRewardedDistance = 20; ///< metres off where nothing is left of the precision
    float sideCounts = 1;           ///< a metre beside it as so many before it
    float maxApproachAngle = 20;    ///< degrees off where hardly more than the distance counts
    float stoppedSpeed = 2.25f;     ///< metres per second; slower counts as standing

    static void Describe(engine::Fields<Checkpoint>& fields);

    float RequiredPrecision() const override { return requiredPrecision; }
    float ParkingPrecision() const override { return parkingPrecision; }
    bool IsInFinishZone() const override { return isInFinishZone; }

    /// Which way a vehicle has to go that is in it or beside it, but not well enough; empty for all others.
    std::string WayIn() const override;

    bool IsVehicleInside() const override { return !vehicleParts.IsEmpty(); }
    bool IsBusy() const override { return isHolding && isInFinishZone; }
    bool IsStop() const override { return true; }
    void SetActive(float visibility) override;
    void VisitWaypoint() override;
    void OnBecameActive() override;
    void ResetObjectState() override;

    /// For so many seconds left of the whole time.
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

    bool isStepEnd = false;    ///< the end of the wait goes on with the level's next step
    float checkpointTime = 10; ///< seconds to stand still
    float requiredPrecision = 0.7f;
    engine::Vector3 textOffset;

    engine::Handle<engine::SceneObject> timerObjectInstance;
    engine::Handle<engine::TextSprite> timer;
    engine::Handle<FrameVisual> frame;
    engine::TouchedColliders vehicleParts; ///< inside
    float parkingPrecision = 0;
    bool isWrongWayRound = false; ///< only who tows something can be
    float checkpointTimeLeft = 0;
    float checkpointTimeStart = 0; ///< in the game's time
    float frameVisibility = 1;     ///< that the frame has, or is about to have
    bool isWatching = false;       ///< the vehicle came in once since it became visible
    bool isInFinishZone = false;
    bool isHolding = false;
    bool isRight = false; ///< it is green
    bool isStepEnded = false;
};
}
